// Archives the games of a file in short stretches, beside the game on the board, which goes on.
#pragma once
#include "core/files/gamefile.h"

#include <QObject>

class GameImport : public QObject {
    Q_OBJECT

public:
    explicit GameImport(nuvik::GameFile const&); // it runs until it is finished or destroyed

    QString progress() const;
    std::wstring summary() const;
    bool isFlawless() const; // every game is in the archive as it stands in the file

signals:
    void advanced();
    void finished();

protected:
    void timerEvent(QTimerEvent*) override;

private:
    int total() const { return int(m_file.games.size()); }

    nuvik::GameFile const& m_file;
    nuvik::ImportCounts m_counts;
    int m_failures = 0; // in a row
};
