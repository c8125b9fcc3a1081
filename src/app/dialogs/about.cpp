#include "app/dialogs/about.h"

#include "app/start/qtappl.h"

#include <QFormLayout>
#include <QFrame>
#include <QGridLayout>
#include <QIcon>
#include <QLabel>
#include <QPushButton>
#include <QVBoxLayout>

namespace {

constexpr char const* OK_STYLE = R"(QPushButton {
    color: white;
    background-color: QLinearGradient(x1: 0, y1: 0, x2: 0, y2: 1,
        stop: 0 #88d, stop: 0.1 #99e, stop: 0.49 #77c, stop: 0.5 #66b, stop: 1 #77c);
    border: 1px solid #339; border-radius: 7px;
    padding: 3px 5px;
    font-size: 12px;
    min-width: 60px; max-width: 60px;
    min-height: 16px; max-height: 16px;
})";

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
    mylb::MyQTAppl const& program = *mylb::MyQTAppl::m_pMyQtAppl;
    auto label = [](std::wstring const& text) { return new QLabel(QString::fromStdWString(text)); };

    setWindowTitle(tr("About"));
    setWindowModality(Qt::ApplicationModal);
    setWindowFlag(Qt::WindowContextHelpButtonHint, false);
    if (int const size = program.getDialogFontSize()) setFont(QFont("Arial", size));

    QLabel* name = label(program.m_name);
    name->setAlignment(Qt::AlignCenter);
    QFont large = font();
    large.setBold(true);
    large.setPixelSize(20);
    name->setFont(large);

    QFrame* versions = frame(5);
    auto* rows = new QFormLayout(versions);
    rows->addRow(tr("Version:"), label(program.getVersion()));
    rows->addRow(tr("Released:"), label(program.m_releaseDate));
    rows->addRow(tr("Installed:"), label(program.getInstallDate()));

    QFrame* maker = frame(1);
    auto* icon = new QLabel;
    icon->setPixmap(QPixmap(":/images/nuvik.png"));
    icon->setAlignment(Qt::AlignCenter);
    auto* web = new QPushButton(tr("Application Web Site"));
    web->setToolTip(tr("Open web page"));
    if (program.m_webHome.empty()) web->hide();
    connect(web, &QPushButton::clicked, [&program] { program.applWebInfo(); });
    auto* grid = new QGridLayout(maker);
    grid->addWidget(new QLabel(tr("Made By")), 0, 0);
    grid->addWidget(label(program.m_author), 1, 0, Qt::AlignTop);
    grid->addWidget(icon, 0, 1, 2, 1);
    grid->addWidget(web, 2, 0, 1, 2);
    grid->setRowStretch(1, 1);

    auto* ok = new QPushButton(QIcon(":/images/yes.png"), tr("OK"));
    ok->setStyleSheet(OK_STYLE);
    ok->setDefault(true);
    connect(ok, &QPushButton::clicked, this, &QDialog::close);

    auto* middle = new QHBoxLayout;
    middle->addWidget(versions);
    middle->addWidget(maker);
    auto* all = new QVBoxLayout(this);
    all->addWidget(name);
    all->addLayout(middle, 1);
    all->addWidget(ok, 0, Qt::AlignCenter);
    resize(456, 226);
}
