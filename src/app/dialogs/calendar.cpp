#include "app/dialogs/calendar.h"

#include <QCalendarWidget>
#include <QHBoxLayout>
#include <QPushButton>

calendar::calendar(QWidget* parent)
    : QDialog(parent) {
    setWindowTitle(tr("Calendar"));
    auto* close = new QPushButton(tr("Close"));
    close->setMinimumSize(131, 51);
    connect(close, &QPushButton::clicked, this, &QDialog::close);

    auto* layout = new QHBoxLayout(this);
    layout->addWidget(new QCalendarWidget, 1);
    layout->addWidget(close, 0, Qt::AlignTop);
    resize(556, 300);
}
