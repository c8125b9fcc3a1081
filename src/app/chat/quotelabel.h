// The saying in the status bar. It takes the room that is left, and never makes the window wider.
#pragma once
#include <QLabel>

class BaseGame;

class QuoteLabel : public QLabel {
public:
    explicit QuoteLabel(QWidget* parent);

    void onIdleSecond(BaseGame const&); // every twentieth brings another saying
    void forget();

private:
    void resizeEvent(QResizeEvent*) override;
    void showQuote(BaseGame const&);
    void fit();

    int m_idleSeconds = 0;
    QString m_head, m_words; // the author with a picture, as markup; and plain text
};
