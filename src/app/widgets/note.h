// A note under the board that goes by itself after some seconds, or by a click.
#pragma once
#include "app/widgets/clickablelabel.h"

#include <string>

class QTimer;
class WidgetBoard;

class MyNote : public ClickableLabel {
    Q_OBJECT

public:
    MyNote(QWidget* window, WidgetBoard* board);

    void start(std::wstring const& text, int seconds); // an empty text closes it
    void warn(std::wstring const& text);               // stays long, and gives way only to another warning

protected:
    bool eventFilter(QObject*, QEvent*) override;

private:
    void dismiss();
    void refresh();
    void fitInto(QRect const& area);
    void onSecond();

    WidgetBoard* const m_pBoard;
    QTimer* m_pTimer;
    QString m_text;
    int m_secondsLeft = 0;
    bool m_isWarning = false;
};
