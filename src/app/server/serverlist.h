// One of the chess server's three lists, as a table.
#pragma once
#include "app/widgets/gridmodel.h"
#include "online/lobby.h"

#include <QTableView>

class ServerList : public QTableView {
    Q_OBJECT

public:
    struct Row {
        int number = 0; // of the seek or the game
        QString name;   // of the seeker or the player
        QStringList cells;
        bool operator==(Row const&) const = default;
    };

    ServerList(online::Lobby&, online::List, MyThemeManager const&);

    void refresh();
    Row const* chosen() const; // null: no row is

signals:
    void rowTaken(); // by a double click or Return

protected:
    void keyPressEvent(QKeyEvent*) override;

private:
    struct Grid : mylb::MyGridBase {
        std::wstring getData(int row, int col) const override;
        void redraw() override { m_rowCount = int(rows.size()); }

        std::vector<Row> rows;
    };

    online::Lobby const& m_lobby;
    online::List const m_list;
    Grid m_grid;
    MyGridModel m_model;
};
