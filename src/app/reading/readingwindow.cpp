#include "app/reading/readingwindow.h"

#include "app/sound/speech.h"
#include "app/widgets/zoomselector.h"
#include "base/lines.h"
#include "core/play/env.h"
#include "core/play/shownote.h"
#include "paint/pages/xtext.h"
#include "paint/surface/qtgraphics.h"

#include <QApplication>
#include <QClipboard>
#include <QComboBox>
#include <QFontDatabase>
#include <QPainter>
#include <QPlainTextEdit>
#include <QScrollArea>
#include <QSettings>
#include <QVBoxLayout>

namespace {

constexpr int SMALLEST_ZOOM = 50, FIRST_ZOOM = 2; // per cent; the row of 100 %

} // namespace

ReadingWindow::ReadingWindow(QWidget* parent, char const* settingsGroup)
    : SideWindow(parent, settingsGroup)
    , m_pZoom(createZoomSelector(SMALLEST_ZOOM)) {
    m_pZoom->setCurrentIndex(FIRST_ZOOM);
    connect(m_pZoom, qOverload<int>(&QComboBox::currentIndexChanged), this, [this] { refresh(); });
    addToRow(m_pZoom);
}

void ReadingWindow::setText(QWidget* text) {
    text->setMinimumSize(400, 350);
    body().addWidget(text);
}

int ReadingWindow::getPoints() const { return 3 * (m_pZoom->currentIndex() + 2); }

void ReadingWindow::readOwnSettings(QSettings& settings) {
    int const zoom = settings.value("zoom", FIRST_ZOOM).toInt();
    m_pZoom->setCurrentIndex(zoom >= 0 && zoom < m_pZoom->count() ? zoom : FIRST_ZOOM);
}

void ReadingWindow::writeOwnSettings(QSettings& settings) const {
    settings.setValue("zoom", m_pZoom->currentIndex());
}

// ----- pages

class TextPanel : public QWidget {
public:
    TextPanel() {
        QSizePolicy policy(QSizePolicy::Preferred, QSizePolicy::Preferred);
        policy.setHeightForWidth(true);
        setSizePolicy(policy);
    }

    int heightForWidth(int width) const override {
        MyQTGraphics surface;
        mylb::MyXText page;
        prepare(page, surface, width);
        return page.layout(m_text).bottom + page.m_top / 2;
    }

    std::wstring m_text;
    mylb::BaseRGB m_color;
    int m_points = 12;

protected:
    void paintEvent(QPaintEvent*) override {
        QPainter painter(this);
        painter.setRenderHint(QPainter::Antialiasing);
        MyQTGraphics surface(&painter);
        mylb::MyXText page;
        prepare(page, surface, width());
        page.drawText(m_text);
    }

private:
    void prepare(mylb::MyXText& page, mylb::MyGraphics& surface, int width) const {
        constexpr int POINTS_PER_INCH = 72;
        page.m_pGraphics = &surface;
        page.setSize(width, height());
        page.m_defaultTextHeight = m_points * logicalDpiY() / POINTS_PER_INCH;
        page.m_top = 2 * page.m_defaultTextHeight;
        page.m_leftMargin = page.m_defaultTextHeight;
        page.m_textColor = m_color;
        if (m_color.green) page.m_linkColor = {0, 255, 255}; // on a dark ground
    }
};

MyTextWindow::MyTextWindow(QWidget* parent)
    : ReadingWindow(parent, "textwindow")
    , m_pPanel(new TextPanel)
    , m_pArea(new QScrollArea) {
    addButton("copy", "Copy", [this] { copyText(); });
    addButton("speak", "Speak", [this] {
        if (MyEnv::pMe) MyEnv::pMe->say(m_pPanel->m_text, true);
    });
    m_pArea->setWidget(m_pPanel);
    m_pArea->setWidgetResizable(true);
    setText(m_pArea);
}

void MyTextWindow::start(std::wstring const& text, std::wstring const& title) {
    m_pPanel->m_text = text;
    standBesideMainWindow();
    present(QString::fromStdWString(title));
}

void MyTextWindow::refresh() {
    m_theme.apply(m_pPanel);
    m_pPanel->m_color = m_theme.getTextColor();
    m_pPanel->m_points = getPoints();
    m_pPanel->updateGeometry();
    m_pPanel->update();
}

void MyTextWindow::copyText() {
    QApplication::clipboard()->setText(nuvik::textOnly(QString::fromStdWString(m_pPanel->m_text)));
    nuvik::showNote(L"Copied to clipboard");
}

// ----- files

MyTextViewer::MyTextViewer(QWidget* parent)
    : ReadingWindow(parent, "ENGINE")
    , m_pText(new QPlainTextEdit) {
    m_pText->setReadOnly(true);
    setText(m_pText);
}

bool MyTextViewer::showFile(std::wstring const& path, std::wstring const& title) {
    constexpr int MOST_LETTERS = 2'000'000; // the window stands still while they are laid out
    mylb::TextLines lines;
    if (!lines.open(path)) return false;
    QStringList shown;
    std::wstring line;
    while (lines.position() < MOST_LETTERS && lines.next(line))
        shown << QString::fromStdWString(line).left(MOST_LETTERS);
    if (line.size() > MOST_LETTERS || lines.next(line)) shown << tr("(The rest of the file is not shown)");
    m_pText->setFont(font());
    m_pText->setPlainText(shown.join('\n'));
    present(QString::fromStdWString(title));
    return true;
}

void MyTextViewer::showFixedPitch(std::wstring const& text, std::wstring const& title) {
    m_pText->setFont(QFontDatabase::systemFont(QFontDatabase::FixedFont));
    m_pText->setPlainText(QString::fromStdWString(text));
    present(QString::fromStdWString(title));
}

void MyTextViewer::refresh() {
    m_theme.apply(m_pText);
    QFont font = m_pText->font();
    font.setPointSize(getPoints());
    m_pText->setFont(font);
}
