#include "app/dialogs/calendar.h"

#include <QCalendarWidget>
#include <QDialogButtonBox>
#include <QTextCharFormat>
#include <QVBoxLayout>

calendar::calendar(QWidget* parent)
    : QDialog(parent) {
    setWindowTitle(tr("Calendar"));
    auto* close = new QDialogButtonBox(QDialogButtonBox::Close);
    connect(close, &QDialogButtonBox::rejected, this, &QDialog::close);

    auto* const month = new QCalendarWidget;
    QTextCharFormat weekend;
    weekend.setForeground(QColor(230, 80, 80)); // Qt's red can't be read at night
    for (auto const day : {Qt::Saturday, Qt::Sunday}) month->setWeekdayTextFormat(day, weekend);

    auto* layout = new QVBoxLayout(this);
    layout->addWidget(month, 1);
    layout->addWidget(close);
}
