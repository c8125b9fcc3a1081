#include "app/dialogs/input.h"

#include "app/start/look.h"
#include "core/board/board.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QInputDialog>
#include <QLabel>
#include <QLineEdit>
#include <QListWidget>
#include <QPushButton>
#include <QTextEdit>

namespace {

constexpr int LONGEST_NAME = 39;
constexpr int WIDTH_OF_TITLE = 320;

} // namespace

QDialogButtonBox* nuvik::createButtons(QDialog* dialog) {
    auto* const buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    QObject::connect(buttons, &QDialogButtonBox::accepted, dialog, &QDialog::accept);
    QObject::connect(buttons, &QDialogButtonBox::rejected, dialog, &QDialog::reject);
    return buttons;
}

bool nuvik::askPlayerName(QWidget* parent, BaseBoard& board, STONE side) {
    if (board.m_players[side].kind != player_MAN) return false;
    QInputDialog dialog(parent);
    dialog.setWindowTitle(QInputDialog::tr("Enter player's name:"));
    dialog.setLabelText(QInputDialog::tr("Name:"));
    dialog.setTextValue(QString::fromStdWString(board.getPlayerName(side)));
    dialog.resize(WIDTH_OF_TITLE, 0);
    if (dialog.exec() != QDialog::Accepted) return false;
    board.humanName(side) = dialog.textValue().trimmed().left(LONGEST_NAME).toStdWString();
    return true;
}

int nuvik::chooseItem(QWidget* parent, QString const& title, QString const& label,
                      std::vector<std::wstring> const& items, int marked) {
    QDialog dialog(parent);
    dialog.setWindowTitle(title);
    dialog.resize(420, 360);
    auto* const list = new QListWidget;
    for (std::wstring const& item : items) list->addItem(QString::fromStdWString(item));
    list->setCurrentRow(marked);
    QObject::connect(list, &QListWidget::itemDoubleClicked, &dialog, &QDialog::accept);
    auto* const layout = new QVBoxLayout(&dialog);
    if (!label.isEmpty()) {
        auto* const name = new QLabel(label);
        name->setTextFormat(Qt::PlainText);
        layout->addWidget(name);
    }
    layout->addWidget(list);
    layout->addWidget(createButtons(&dialog));
    return dialog.exec() == QDialog::Accepted ? list->currentRow() : -1;
}

MyInput::MyInput(QWidget* parent, QString const& title, std::wstring const& text)
    : QDialog(parent)
    , m_pText(new QTextEdit) {
    setWindowTitle(title);
    resize(475, 184);
    m_pText->setAcceptRichText(false);
    m_pText->setPlainText(QString::fromStdWString(text));
    m_pText->setTabChangesFocus(true);
    QDialogButtonBox* const buttons = nuvik::createButtons(this);
    auto* const layout = new QVBoxLayout(this);
    layout->addWidget(m_pText);
    layout->addWidget(buttons);
    QPushButton* const clear = buttons->addButton(tr("Clear"), QDialogButtonBox::ResetRole);
    clear->setIcon(nuvik::icon("clear"));
    clear->setAutoDefault(false); // Return means OK, also after Tab
    connect(clear, &QPushButton::clicked, m_pText, &QTextEdit::clear);
}

std::wstring MyInput::getText() const { return m_pText->toPlainText().toStdWString(); }

GamePlayers::GamePlayers(QWidget* parent, BaseBoard& board)
    : QDialog(parent)
    , m_board(board) {
    setWindowTitle(tr("Names of human players"));
    auto* const form = new QFormLayout(this);
    for (STONE const side : {STONE_X, STONE_O}) {
        m_names[side] = new QLineEdit(QString::fromStdWString(board.getPlayerName(side)));
        m_names[side]->setMaxLength(LONGEST_NAME);
        m_names[side]->setMinimumWidth(220);
        form->addRow(side == STONE_X ? tr("1st player") : tr("2nd player"), m_names[side]);
    }
    form->addRow(nuvik::createButtons(this));
}

void GamePlayers::accept() {
    for (STONE const side : {STONE_X, STONE_O})
        m_board.humanName(side) = m_names[side]->text().trimmed().toStdWString();
    QDialog::accept();
}
