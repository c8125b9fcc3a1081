#include "app/server/serverlist.h"

#include "app/server/serverwidgets.h"
#include "app/widgets/tablelook.h"

#include <QHeaderView>
#include <QKeyEvent>
#include <QScrollBar>

#include <algorithm>
#include <optional>

using namespace online;

namespace {

using Rows = std::vector<ServerList::Row>;

QString doingText(QChar sign) {
    switch (sign.toLatin1()) {
    case ' ': return QObject::tr("free");
    case '^': return QObject::tr("playing");
    case ':': return QObject::tr("not open for games");
    case '.': return QObject::tr("idle");
    case '#': return QObject::tr("examining");
    default: return QObject::tr("busy");
    }
}

Rows seekRows(Lobby const& lobby) {
    Rows rows;
    for (Seek const& seek : lobby.seeks())
        rows.push_back({seek.number,
                        seek.seeker.name,
                        {seek.seeker.name + seek.seeker.marks, seek.seeker.rating, timeText(seek.terms),
                         ratedText(seek.terms) + ' ' + seek.kind, colourText(seek.terms.colour)}});
    return rows;
}

Rows gameRows(Lobby const& lobby) {
    Rows rows;
    auto const player = [](Person const& person) { return person.name + " (" + person.rating + ')'; };
    for (ListedGame const& game : lobby.games())
        rows.push_back({game.number,
                        {},
                        {player(game.players[0]), player(game.players[1]), timeText(game.terms),
                         ratedText(game.terms), QString::number(game.moveNumber)}});
    return rows;
}

Rows playerRows(Lobby const& lobby) {
    Rows rows;
    for (auto const& [person, sign] : lobby.players())
        rows.push_back({0, person.name, {person.name + person.marks, person.rating, doingText(sign)}});
    return rows;
}

struct Kind {
    std::vector<wchar_t const*> titles;
    Rows (*rows)(Lobby const&);
};
Kind const KINDS[] = {
    // by List
    {{L"Player", L"Rating", L"Time", L"Game", L"Plays"}, seekRows},
    {{L"White", L"Black", L"Time", L"Game", L"Move"}, gameRows},
    {{L"Player", L"Rating", L"State"}, playerRows},
};

} // namespace

ServerList::ServerList(Lobby& lobby, List list, MyThemeManager const& theme)
    : m_lobby(lobby)
    , m_list(list)
    , m_model(&m_grid, &theme) {
    for (wchar_t const* const title : KINDS[int(list)].titles)
        m_grid.m_columns.emplace_back().m_title = title;
    setModel(&m_model);
    giveListLook(*this);
    horizontalHeader()->setSectionResizeMode(QHeaderView::Stretch);
    connect(this, &QTableView::doubleClicked, this, &ServerList::rowTaken);
    connect(&lobby, &Lobby::listChanged, this, [this](List changed) {
        if (changed == m_list) refresh();
    });
}

// The chosen row stays chosen wherever it stands now.
void ServerList::refresh() {
    Rows rows = KINDS[int(m_list)].rows(m_lobby);
    if (rows == m_grid.rows) return;
    std::optional<Row> const before = chosen() ? std::optional(*chosen()) : std::nullopt;
    int const scrolled = verticalScrollBar()->value();
    m_grid.rows = std::move(rows);
    m_model.refresh();
    verticalScrollBar()->setValue(scrolled);
    auto const same = std::ranges::find_if(m_grid.rows, [&](Row const& row) {
        return before && row.number == before->number && row.name == before->name;
    });
    if (same != m_grid.rows.end()) selectRow(int(same - m_grid.rows.begin()));
}

ServerList::Row const* ServerList::chosen() const {
    QModelIndexList const rows = selectionModel()->selectedRows();
    return rows.isEmpty() ? nullptr : &m_grid.rows[rows.first().row()];
}

void ServerList::keyPressEvent(QKeyEvent* event) {
    if (event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter) return emit rowTaken();
    QTableView::keyPressEvent(event);
}

std::wstring ServerList::Grid::getData(int row, int col) const {
    return row >= 0 && row < int(rows.size()) ? rows[row].cells.value(col).toStdWString() : std::wstring();
}
