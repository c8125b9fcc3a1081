// Archives the games of a file in short stretches. Between two of them the person's own game is on the board,
// so the windows can be painted and the program can end. The computer waits, and so do clicks and keys.
#pragma once
#include "core/files/gamefile.h"
#include "core/play/computerpause.h"

#include <QObject>

class GameImport : public QObject {
    Q_OBJECT

public:
    // It runs until it is finished or destroyed. Lists can be read meanwhile, and the program can be left.
    GameImport(nuvik::GameFile const&, QWidget& browser);

    QString progress() const;
    std::wstring summary() const;
    bool isFlawless() const; // every game is in the archive as it stands in the file

signals:
    void advanced();
    void finished();

protected:
    void timerEvent(QTimerEvent*) override;
    bool eventFilter(QObject*, QEvent*) override;

private:
    bool mayGetInput(QObject&) const;
    int total() const { return int(m_file.games.size()); }

    nuvik::GameFile const& m_file;
    QWidget& m_browser;
    ComputerPause const m_pause;
    nuvik::ImportCounts m_counts;
};
