// What the person is to do next, or why a click was refused: right under the board.
#pragma once
#include <QWidget>

class PromptLabel : public QWidget {
    Q_OBJECT

public:
    enum Kind { HINT, REFUSAL };

    using QWidget::QWidget;

    void setPrompt(QString const& text, Kind);
    QString const& text() const { return m_text; }
    Kind kind() const { return m_kind; }
    int rowHeight() const; // that the board leaves free for it

protected:
    void paintEvent(QPaintEvent*) override;

private:
    QString m_text;
    Kind m_kind = HINT;
};
