// A note over the board that goes by itself after some seconds, or by a click.
#pragma once
#include "app/widgets/clickablelabel.h"

#include <string>

class QTimer;

class MyNote : public ClickableLabel {
    Q_OBJECT

public:
    explicit MyNote(QWidget* board);

    void start(std::wstring const& text, int seconds); // an empty text closes it

private:
    void refresh();
    void onSecond();

    QTimer* m_pTimer;
    QString m_text;
    int m_secondsLeft = 0;
};
