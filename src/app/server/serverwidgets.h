// The small parts that the chess server's windows are made of.
#pragma once
#include "online/records.h"

#include <QFrame>
#include <QTimer>
#include <functional>

class QLabel;
class QPushButton;

namespace online {

QLabel* plainLabel(QString const& text = {}); // shows it as written, and takes the width that there is
QPushButton* button(QString const& text, std::function<void()> const& onClick); // Return doesn't press it

QString timeText(Terms const&); // "5 min + 2 s"
QString ratedText(Terms const&);
QString colourText(STONE);
QString challengeText(Challenge const&);
QString shortened(QString const& words); // the console has the rest

// A question with Accept and Decline that stops nothing.
class QuestionBar : public QFrame {
public:
    QuestionBar(std::function<void()> const& accept, std::function<void()> const& decline);
    void ask(QString const& question); // empty: there is none

private:
    QLabel* const m_pText;
    QWidget* const m_pAnswers;
    QTimer m_reading;
};

} // namespace online
