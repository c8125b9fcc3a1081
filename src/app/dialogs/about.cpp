#include "app/dialogs/about.h"

#include "app/start/qtappl.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QFrame>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

namespace {

QFrame* frame(int lineWidth) {
    auto* frame = new QFrame;
    frame->setFrameShape(QFrame::StyledPanel);
    frame->setFrameShadow(QFrame::Raised);
    frame->setLineWidth(lineWidth);
    return frame;
}

} // namespace

myabout::myabout(QWidget* parent)
    : QDialog(parent) {
    auto label = [](std::wstring const& text) { return new QLabel(QString::fromStdWString(text)); };

    setWindowTitle(tr("About"));
    setWindowModality(Qt::ApplicationModal);
    if (int const size = program().getDialogFontSize()) setFont(QFont("Arial", size));

    QLabel* name = label(program().m_name);
    name->setAlignment(Qt::AlignCenter);
    QFont large = font();
    large.setBold(true);
    large.setPixelSize(20);
    name->setFont(large);

    QFrame* versions = frame(5);
    auto* rows = new QFormLayout(versions);
    rows->addRow(tr("Version:"), label(program().getVersion()));
    rows->addRow(tr("Released:"), label(program().m_releaseDate));
    rows->addRow(tr("Installed:"), label(program().getInstallDate()));

    QFrame* maker = frame(1);
    auto* icon = new QLabel;
    icon->setPixmap(QPixmap(":/images/nuvik.png"));
    icon->setAlignment(Qt::AlignCenter);
    auto* web = new QPushButton(tr("Application Web Site"));
    web->setToolTip(tr("Open web page"));
    if (program().m_webHome.empty()) web->hide();
    connect(web, &QPushButton::clicked, [] { program().applWebInfo(); });
    auto* grid = new QGridLayout(maker);
    grid->addWidget(new QLabel(tr("Made By")), 0, 0);
    grid->addWidget(label(program().m_author), 1, 0, Qt::AlignTop);
    grid->addWidget(icon, 0, 1, 2, 1);
    grid->addWidget(web, 2, 0, 1, 2);
    grid->setRowStretch(1, 1);

    auto* ok = new QDialogButtonBox(QDialogButtonBox::Ok);
    connect(ok, &QDialogButtonBox::accepted, this, &QDialog::close);

    auto* middle = new QHBoxLayout;
    middle->addWidget(versions);
    middle->addWidget(maker);
    auto* all = new QVBoxLayout(this);
    all->addWidget(name);
    all->addLayout(middle, 1);
    all->addWidget(ok);
    resize(456, 226);
}
