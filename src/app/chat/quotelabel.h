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
    void showQuote(BaseGame const&);

    int m_idleSeconds = 0;
};
