// What a search service suggests for the words in a line, in a list below it.
#pragma once

#include <QTimer>

#include <memory>

class FileDownloader;
class QKeyEvent;
class QLineEdit;
class QListWidget;

class GSuggestCompletion : public QObject {
    Q_OBJECT

public:
    explicit GSuggestCompletion(QLineEdit* editor);
    ~GSuggestCompletion() override;

    void preventSuggest(); // nothing more is asked or shown for what has been typed so far

protected:
    bool eventFilter(QObject*, QEvent*) override;

private:
    void autoSuggest();
    void showCompletion(QStringList const&);
    void doneCompletion();
    bool onKey(QKeyEvent&);
    void hidePopup();

    QLineEdit* const m_pEditor;
    QListWidget* const m_pPopup;
    QTimer m_pause; // in the typing
    std::unique_ptr<FileDownloader> m_pNewest;
};
