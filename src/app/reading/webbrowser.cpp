#include "app/reading/webbrowser.h"

#include "app/start/openweb.h"
#include "app/widgets/zoomselector.h"

#include <QComboBox>
#include <QScreen>
#include <QScrollBar>
#include <QVBoxLayout>

#include <chrono>

using namespace std::chrono_literals;

namespace {

constexpr QSize FIRST_SIZE(760, 760), SMALLEST_VIEW(360, 240);
constexpr double TEXT_TO_FONT = 1.5; // the 8 points of "100%" are too small to read a page in
constexpr double POINTS_PER_INCH = 72;

} // namespace

// ----- the view

HelpView::HelpView() {
    setOpenLinks(false);
    setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn); // else the width would follow the page
    setMinimumSize(SMALLEST_VIEW);
    m_refill.setSingleShot(true);
    m_refill.setInterval(150ms);
    connect(&m_refill, &QTimer::timeout, this, [this] {
        if (sheet() != m_filledFor) refill();
    });
}

HelpPage::Sheet HelpView::sheet() const {
    return {qRound(font().pointSize() * TEXT_TO_FONT * logicalDpiY() / POINTS_PER_INCH), viewport()->width(),
            devicePixelRatioF()};
}

QVariant HelpView::loadResource(int type, QUrl const& name) {
    if (type == QTextDocument::ImageResource) return m_page.m_pictures.value(name.toString());
    m_filledFor = sheet();
    m_page = HelpPage(name, m_filledFor, m_commands);
    return m_page.m_html;
}

void HelpView::refill() {
    if (source().isEmpty()) return;
    int const firstLetter = cursorForPosition({0, 0}).position();
    bool const isAtTop = verticalScrollBar()->value() == 0;
    setHtml(loadResource(QTextDocument::HtmlResource, source()).toString());
    if (isAtTop) return;
    QTextCursor place(document());
    place.setPosition(std::min(firstLetter, document()->characterCount() - 1));
    document()->size(); // lays all of it out, so that the scroll bar reaches there
    verticalScrollBar()->setValue(verticalScrollBar()->value() + cursorRect(place).top());
}

void HelpView::resizeEvent(QResizeEvent* event) {
    QTextBrowser::resizeEvent(event);
    m_refill.start();
}

void HelpView::paintEvent(QPaintEvent* event) {
    QTextBrowser::paintEvent(event);
    if (devicePixelRatioF() != m_filledFor.pixelRatio) m_refill.start(); // on another screen
}

// ----- the window

// Without a parent, so that the board can come in front of it.
MyWebBrowser::MyWebBrowser(QWidget*)
    : SideWindow(nullptr, "webbrowser")
    , m_pView(new HelpView) {
    m_pBack = addButton("back", "Back", [this] { m_pView->backward(); });
    m_pHome = addButton("home", "Home", [this] { m_pView->setSource(m_home); });
    showWayBack(false);
    hideThemeButton(); // the pages have the colours of the board

    auto* const zooms = createZoomSelector(100);
    zoom(m_zoomValue >= 0 && m_zoomValue < ZOOMS ? m_zoomValue : 0);
    zooms->setCurrentIndex(m_zoomValue);
    connect(zooms, qOverload<int>(&QComboBox::currentIndexChanged), this, &MyWebBrowser::zoom);
    addToRow(zooms);

    body().addWidget(m_pView);
    connect(m_pView, &QTextBrowser::anchorClicked, this, &MyWebBrowser::onNewURL);
    connect(m_pView, &QTextBrowser::sourceChanged, this, // also by a key or a button of the mouse
            [this] { setWindowTitle(m_pView->documentTitle()); });
    resize(FIRST_SIZE.boundedTo(screen()->availableSize() * 0.9));
}

void MyWebBrowser::start(QString const& address, QString const& title) {
    present(title); // first, since the page is made for its width
    setURL(address);
    m_pView->setFocus();
}

void MyWebBrowser::setURL(QString const& address) {
    showWayBack(false);
    m_home = address;
    // The scheme or the game's options may be others than when it was filled.
    bool const isShown = m_pView->source().matches(m_home, QUrl::RemoveFragment);
    m_pView->setSource(m_home);
    if (isShown) m_pView->refill();
    m_pView->clearHistory();
}

void MyWebBrowser::onNewURL(QUrl const& link) {
    if (nuvik::isWebLink(link)) return nuvik::openWeb(link);
    QUrl const target = m_pView->source().resolved(link);
    m_pView->setSource(target);
    showWayBack(target != m_home);
}

void MyWebBrowser::showWayBack(bool on) {
    m_pBack->setVisible(on);
    m_pHome->setVisible(on);
}

void MyWebBrowser::zoom(int row) {
    m_zoomValue = row;
    QFont letters = m_pView->font();
    letters.setPointSize(8 + 2 * row);
    m_pView->setFont(letters);
    m_pView->refill();
}

void MyWebBrowser::addURLBar() {
    m_pAddress = new MyLineEdit(this);
    addToRow(m_pAddress);
}

void MyWebBrowser::onKey(int key) {
    if (key != Qt::Key_Return) return;
    QString const typed = QString::fromStdWString(m_pAddress->getLastItem());
    if (!typed.isEmpty()) onNewURL(nuvik::isWebLink(typed) ? typed : "http://" + typed);
}
