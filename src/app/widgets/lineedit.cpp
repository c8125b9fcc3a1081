#include "app/widgets/lineedit.h"

#include <QInputDialog>
#include <QKeyEvent>

static constexpr int LINES_KEPT = 10;

std::wstring MyLineEdit::getLastItem() const {
    return m_history.isEmpty() ? std::wstring() : m_history.last().toStdWString();
}

void MyLineEdit::showHistory() {
    if (m_history.isEmpty()) return;
    auto* const picker = new QInputDialog(this);
    picker->setAttribute(Qt::WA_DeleteOnClose);
    picker->setWindowTitle(tr("History"));
    picker->setLabelText({});
    picker->setOption(QInputDialog::UseListViewForComboBoxItems);
    picker->setComboBoxItems(m_history);
    picker->setTextValue(m_history.first());
    connect(picker, &QDialog::accepted, this, [this, picker] { setText(picker->textValue()); });
    picker->open();
}

void MyLineEdit::keyPressEvent(QKeyEvent* event) {
    int const key = event->key() == Qt::Key_Enter ? Qt::Key_Return : event->key();
    if (key == Qt::Key_Return) remember();
    if (key == Qt::Key_Up || key == Qt::Key_Down) {
        if (m_history.isEmpty()) return;
        recall(key == Qt::Key_Up ? m_position - 1 : m_position + 1);
    }
    QLineEdit::keyPressEvent(event);
    if (m_pHost) m_pHost->onKey(key);
}

void MyLineEdit::remember() {
    m_history.append(text().trimmed());
    if (m_history.size() > LINES_KEPT) m_history.removeFirst();
    m_position = m_history.size();
}

void MyLineEdit::recall(int position) {
    if (position < 0 || position >= m_history.size()) return;
    m_position = position;
    setText(m_history[position]);
}
