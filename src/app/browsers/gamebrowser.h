// The games of the file opened last.
#pragma once
#include "app/browsers/gameexport.h"
#include "app/browsers/gamelistwindow.h"

#include <memory>

class GameImport;

class MyGameBrowser : public GameListWindow {
    Q_OBJECT

public:
    explicit MyGameBrowser(Windows&);
    ~MyGameBrowser() override;

    void showFile(FileVersion, nuvik::GameFile); // its game becomes the current one
    void forgetFile();
    void start(); // unfiltered

    bool isImporting() const { return bool(m_pImport); }
    void done(int result) override;

protected:
    nuvik::GameList& games() override { return m_games; }
    bool beginsAscending(int column) const override;
    void setControls() override;

private:
    void saveInDataBase();
    std::wstring endImport(); // what came of it
    void viewFile();
    void exportGame(int id);

    FileVersion m_version;
    nuvik::FileGames m_games;
    std::unique_ptr<GameImport> m_pImport;
    QToolButton* m_pSave;
};
