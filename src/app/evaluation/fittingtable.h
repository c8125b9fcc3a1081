// A table that cuts no text. Its first column gets the room that is left over.
#pragma once
#include <QTableView>

class FittingTable : public QTableView {
public:
    explicit FittingTable(QAbstractItemModel&);

    void fitColumns();
    void widenWindow(); // once it is shown: until all columns are seen, as far as the screen allows

protected:
    void resizeEvent(QResizeEvent*) override;
};
