#include "app/browsers/gamerecordview.h"

#include "app/browsers/texttable.h"

#include <QVBoxLayout>

MyGameRecord::MyGameRecord(QWidget* parent)
    : SideWindow(parent, "property")
    , m_pFields(new TextTable(m_theme, [this](int row, int column) { return m_fields[row][column]; })) {
    closeButton().setToolTip(tr("Cancel"));
    m_pFirst = addButton("first", "First", [this] { m_pSource->selectRow(0); });
    m_pPrev = addButton("prev", "Prev", [this] { m_pSource->selectRow(m_pSource->selectedRow() - 1); });
    m_pNext = addButton("next", "Next", [this] { m_pSource->selectRow(m_pSource->selectedRow() + 1); });
    m_pLast = addButton("last", "Last", [this] { m_pSource->selectRow(m_pSource->model()->rowCount() - 1); });
    m_pFields->setWordWrap(true);
    body().addWidget(m_pFields);
    resize(420, 360);
}

void MyGameRecord::start(TextTable& source) {
    m_pSource = &source;
    follow(source);
    present(windowTitle());
}

void MyGameRecord::follow(TextTable const& source) {
    if (m_pSource != &source) return;
    int const row = source.selectedRow();
    if (row < 0) return leave(source);
    QAbstractItemModel const& model = *source.model();
    m_fields.clear();
    for (int column = 0; column < model.columnCount(); ++column)
        m_fields.push_back({model.headerData(column, Qt::Horizontal).toString().toStdWString(),
                            model.index(row, column).data().toString().toStdWString()});
    m_pFields->fill({{L"Property", {}}, {L"Value", {}}}, int(m_fields.size()));
    m_pFields->resizeRowsToContents();
    for (QToolButton* const back : {m_pFirst, m_pPrev}) back->setEnabled(row > 0);
    for (QToolButton* const on : {m_pNext, m_pLast}) on->setEnabled(row < model.rowCount() - 1);
    setWindowTitle(tr("Record:%1").arg(row + 1));
}

void MyGameRecord::leave(TextTable const& source) {
    if (m_pSource != &source) return;
    m_pSource = nullptr;
    close();
}

void MyGameRecord::applyTheme() { m_pFields->applyTheme(); }
