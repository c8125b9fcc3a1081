// Beside the board during a chess server's game: what is going on, and what the person can do about it. And
// whoever asks the person for a game.
#pragma once
#include <QGroupBox>

class QLabel;
class QPushButton;

namespace online {
class Lobby;
class QuestionBar;
class Table;
} // namespace online

class NetworkBox : public QGroupBox {
    Q_OBJECT

public:
    explicit NetworkBox(QWidget* parent);
    void follow(online::Table&, online::Lobby&);
    bool isWanted() const;

signals:
    void serverWindowWanted();

private:
    void refresh();
    QString state() const;
    void resign();
    void answer(bool accepts);

    online::Table* m_pTable = nullptr;
    online::Lobby* m_pLobby = nullptr;
    QLabel *m_pState, *m_pWords;
    online::QuestionBar* m_pOffer;
    QWidget* m_pPlaying;
    QPushButton *m_pSolution, *m_pLeave;
};
