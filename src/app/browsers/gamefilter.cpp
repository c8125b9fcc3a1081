#include "app/browsers/gamefilter.h"

#include "app/reading/helppage.h"
#include "app/reading/webbrowser.h"
#include "app/start/qtext.h"
#include "app/window/helpcommands.h"
#include "app/window/mainwindow.h"

#include <QCheckBox>
#include <QComboBox>
#include <QDateEdit>
#include <QGridLayout>
#include <QKeyEvent>
#include <QLabel>
#include <QLineEdit>

using nuvik::MyProperty;

namespace {

constexpr int LONGEST_VALUE = 4000; // the database takes no longer pattern
enum { NAME_COLUMN, OPERATOR_COLUMN, VALUE_COLUMN };

QWidget* operatorEditor(MyProperty& condition) {
    auto* const box = new QComboBox;
    for (auto const& [oper, name] : condition.operators()) box->addItem(text(name), oper);
    box->setCurrentIndex(box->findData(condition.m_oper));
    box->setEnabled(box->count() > 1);
    QObject::connect(box, &QComboBox::currentTextChanged,
                     [box, &condition] { condition.m_oper = nuvik::Oper(box->currentData().toInt()); });
    return box;
}

// A date editor can't be empty: the tick says whether its day counts.
QWidget* dateEditor(MyProperty& condition) {
    auto* const both = new QWidget;
    auto* const tick = new QCheckBox(both);
    auto* const day = new QDateEdit(both);
    day->setCalendarPopup(true);
    day->setDisplayFormat("yyyy.MM.dd");
    day->setDate(condition.isSet() ? QDate::fromString(text(condition.value()), Qt::ISODate)
                                   : QDate::currentDate());
    tick->setChecked(condition.isSet());
    auto const write = [tick, day, &condition] {
        condition.setValue(tick->isChecked() ? day->date().toString(Qt::ISODate).toStdWString() : L"");
    };
    QObject::connect(tick, &QCheckBox::toggled, write);
    QObject::connect(day, &QDateEdit::dateChanged, [tick, write] {
        tick->setChecked(true);
        write();
    });
    auto* const layout = new QHBoxLayout(both);
    layout->setContentsMargins({});
    layout->addWidget(tick);
    layout->addWidget(day, 1);
    return both;
}

QWidget* valueEditor(MyProperty& condition) {
    if (condition.m_column.type == nuvik::property_DATE) return dateEditor(condition);
    auto const write = [&condition](QString const& value) { condition.setValue(value.toStdWString()); };
    if (condition.m_column.choices.empty()) {
        auto* const line = new QLineEdit(text(condition.value()));
        line->setMaxLength(LONGEST_VALUE);
        QObject::connect(line, &QLineEdit::textChanged, write);
        return line;
    }
    auto* const box = new QComboBox;
    for (std::wstring const& choice : condition.m_column.choices) box->addItem(text(choice));
    box->setCurrentText(text(condition.value()));
    QObject::connect(box, &QComboBox::currentTextChanged, write);
    return box;
}

} // namespace

MyGameFilter::MyGameFilter(Windows& windows)
    : SideWindow(windows.mainWindow(), "propertyFilter") {
    closeButton().setToolTip(tr("Cancel"));
    addButton("clear", "Clear", [this] { clearValues(); });
    addButton("yes", "Apply", [this] { apply(); });
    addButton("help", "Help", [&windows] {
        showHelp(static_cast<MainWindow&>(*windows.mainWindow()), HelpPage::addressOf(L"filter"));
        windows.get<MyWebBrowser>().setWindowTitle(tr("Operators Reference"));
    });
    resize(460, 0);
}

void MyGameFilter::start(DialogWithFilter& owner) {
    m_pOwner = &owner;
    makeRows();
    present(tr("Filter"));
}

void MyGameFilter::leave(DialogWithFilter const& owner) {
    if (m_pOwner != &owner) return;
    close();
    delete std::exchange(m_pRows, nullptr);
    m_pOwner = nullptr;
}

void MyGameFilter::makeRows() {
    delete m_pRows;
    m_pRows = new QWidget;
    body().addWidget(m_pRows);
    auto* const grid = new QGridLayout(m_pRows);
    grid->setHorizontalSpacing(fontMetrics().height());
    grid->setContentsMargins({});
    grid->setColumnStretch(VALUE_COLUMN, 1);
    int column = NAME_COLUMN;
    for (QString const& title : {tr("Property"), tr("Operator"), tr("Value")})
        grid->addWidget(new QLabel("<b>" + title + "</b>"), 0, column++);
    for (MyProperty& condition : m_pOwner->m_conditions) {
        int const row = grid->rowCount();
        QString const title = text(condition.m_column.title);
        QWidget *const oper = operatorEditor(condition), *const value = valueEditor(condition);
        oper->setAccessibleName(title + ' ' + tr("Operator"));
        value->setAccessibleName(title);
        grid->addWidget(new QLabel(title), row, NAME_COLUMN);
        grid->addWidget(oper, row, OPERATOR_COLUMN);
        grid->addWidget(value, row, VALUE_COLUMN);
        if (row == 1) value->setFocus();
    }
    grid->setRowStretch(grid->rowCount(), 1);
    applyTheme();
}

void MyGameFilter::applyTheme() {
    if (!m_pRows) return;
    QPalette cells;
    cells.setColor(QPalette::Base, m_theme.getGridBackground());
    cells.setColor(QPalette::Text, m_theme.getGridForeground());
    for (QLineEdit* const line : m_pRows->findChildren<QLineEdit*>()) line->setPalette(cells);
}

void MyGameFilter::keyPressEvent(QKeyEvent* event) {
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) return apply();
    SideWindow::keyPressEvent(event);
}

void MyGameFilter::apply() {
    close();
    m_pOwner->applyFilter();
}

void MyGameFilter::clearValues() {
    for (MyProperty& condition : m_pOwner->m_conditions) condition.clear();
    makeRows();
}
