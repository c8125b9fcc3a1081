#pragma once
#include <QDialog>

class myabout : public QDialog {
    Q_OBJECT

public:
    explicit myabout(QWidget* parent = nullptr);
    void start() { show(); }
};
