#include "app/web/searchbox.h"

#include "app/start/openweb.h"
#include "app/start/qtappl.h"
#include "app/web/suggestions.h"
#include "app/widgets/lineedit.h"

#include <QStyle>

static constexpr int LETTERS_SHOWN = 44;

SearchBox::SearchBox(QWidget* parent)
    : SideWindow(parent, "search")
    , m_pEditor(new MyLineEdit)
    , m_pCompleter(new GSuggestCompletion(m_pEditor)) {
    setWindowFlag(Qt::WindowStaysOnTopHint);
    QSizePolicy wide = m_pEditor->sizePolicy();
    wide.setHorizontalStretch(1);
    m_pEditor->setSizePolicy(wide);
    m_pEditor->setMinimumWidth(LETTERS_SHOWN * fontMetrics().averageCharWidth());
    addToRow(m_pEditor);
    connect(m_pEditor, &QLineEdit::returnPressed, this, &SearchBox::doSearch);

    auto* const search = new QToolButton;
    search->setIcon(style()->standardIcon(QStyle::SP_DialogOkButton));
    search->setToolTip(tr("Search"));
    addToRow(search);
    connect(search, &QToolButton::clicked, this, &SearchBox::doSearch);
}

void SearchBox::start(QString const& words) {
    m_pCompleter->preventSuggest();
    m_pEditor->setText(words);
    present("Search with Google");
    m_pEditor->setFocus();
}

void SearchBox::applyTheme() { m_theme.apply(m_pEditor); }

void SearchBox::hideEvent(QHideEvent* event) {
    m_pCompleter->preventSuggest();
    SideWindow::hideEvent(event);
}

void SearchBox::doSearch() {
    close(); // first: it would lie on top of a message
    nuvik::openWeb(program().m_addresses.results(m_pEditor->text()));
}
