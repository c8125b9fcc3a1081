// Several copies of the program may run side by side. The first has "run.txt" and "mv.txt" in the log folder,
// the second "run2.txt" and so on. A "run" file that outlives its copy tells the next start to offer that
// copy's game.
#pragma once
#include <QLockFile>
#include <QString>
#include <memory>
#include <string>

class RunningCopy {
public:
    ~RunningCopy();

    bool start(); // true: gamePath() holds the game of a copy that died
    void offerGameNextTime(bool offer) { m_leavesMark = offer; }

    std::wstring gamePath() const { return path("mv", m_number).toStdWString(); }

private:
    static QString path(char const* name, int number);
    std::unique_ptr<QLockFile> lock(int number) const; // null: that copy runs
    bool adoptGame(int number);

    int m_number = 1;
    std::unique_ptr<QLockFile> m_lock;
    bool m_leavesMark = false;
};
