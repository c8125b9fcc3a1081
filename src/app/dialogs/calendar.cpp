#include "app/dialogs/calendar.h"

#include <QCalendarWidget>
#include <QDialogButtonBox>
#include <QVBoxLayout>

calendar::calendar(QWidget* parent)
    : QDialog(parent) {
    setWindowTitle(tr("Calendar"));
    auto* close = new QDialogButtonBox(QDialogButtonBox::Close);
    connect(close, &QDialogButtonBox::rejected, this, &QDialog::close);

    auto* layout = new QVBoxLayout(this);
    layout->addWidget(new QCalendarWidget, 1);
    layout->addWidget(close);
}
