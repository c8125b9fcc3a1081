// The selected row of a table as a list of names and values, with buttons that step through the table.
#pragma once
#include "app/widgets/sidewindow.h"

#include <array>

class TextTable;

class MyGameRecord : public SideWindow {
    Q_OBJECT

public:
    explicit MyGameRecord(QWidget* parent);

    void start(TextTable&);
    // These two mind only the table being shown.
    void follow(TextTable const&); // it closes when nothing is selected
    void leave(TextTable const&);

protected:
    void applyTheme() override;

private:
    TextTable* m_pSource = nullptr;
    TextTable* m_pFields;
    std::vector<std::array<std::wstring, 2>> m_fields; // name and value
    QToolButton *m_pFirst, *m_pPrev, *m_pNext, *m_pLast;
};
