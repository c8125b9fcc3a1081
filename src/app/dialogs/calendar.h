#pragma once
#include <QDialog>

// A month calendar to look at.
class calendar : public QDialog {
    Q_OBJECT

public:
    explicit calendar(QWidget* parent = nullptr);
};
