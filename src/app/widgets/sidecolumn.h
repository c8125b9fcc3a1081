// A column beside the board, as wide as its content, and hidden with it. On a low screen it can be scrolled,
// so that the window never has to be higher than the screen.
#pragma once
#include <QScrollArea>

class SideColumn : public QScrollArea {
public:
    explicit SideColumn(QWidget* content);

    QSize sizeHint() const override;
    QSize minimumSizeHint() const override;

protected:
    bool eventFilter(QObject* object, QEvent* event) override;
    void resizeEvent(QResizeEvent* event) override;
};
