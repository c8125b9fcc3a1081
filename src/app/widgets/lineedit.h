// A line to type in that remembers what was entered: Up and Down bring it back.
#pragma once
#include <QLineEdit>
#include <QStringList>
#include <string>

// The window around the line, if it wants to hear every key.
class MyLineEditContainer {
public:
    virtual ~MyLineEditContainer() = default;
    virtual void onKey(int key) = 0; // after the line has handled it; the keypad's Enter comes as Return
};

class MyLineEdit : public QLineEdit {
    Q_OBJECT

public:
    explicit MyLineEdit(MyLineEditContainer* host = nullptr)
        : m_pHost(host) {}

    std::wstring getLastItem() const; // entered last, without blanks at its ends; empty if there is none
    void showHistory();               // a list to pick an earlier line from

protected:
    void keyPressEvent(QKeyEvent*) override;

private:
    void remember();
    void recall(int position);

    MyLineEditContainer* const m_pHost;
    QStringList m_history; // the oldest first
    int m_position = 0;    // of the line recalled; behind the last one after Return
};
