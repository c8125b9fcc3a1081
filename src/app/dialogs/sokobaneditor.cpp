#include "app/dialogs/sokobaneditor.h"

#include "app/dialogs/input.h"
#include "app/start/qtappl.h"
#include "app/start/qtext.h"
#include "games/sokoban/levelfile.h"

#include <QDialogButtonBox>
#include <QFormLayout>
#include <QLineEdit>
#include <QPlainTextEdit>

SokobanLevelEditor::SokobanLevelEditor(sokoban::LevelSets& sets, QWidget* parent)
    : QDialog(parent)
    , m_sets(sets)
    , m_pName(new QLineEdit)
    , m_pUrl(new QLineEdit)
    , m_pAuthor(new QLineEdit)
    , m_pComment(new QPlainTextEdit) {
    setWindowTitle(tr("Level Editor"));
    setModal(true);
    resize(400, 365);
    m_pComment->setTabChangesFocus(true);

    auto* const form = new QFormLayout(this);
    form->addRow(tr("Name:"), m_pName);
    form->addRow(tr("URL:"), m_pUrl);
    form->addRow(tr("Author:"), m_pAuthor);
    form->addRow(tr("Comment:"), m_pComment);
    form->addRow(nuvik::createButtons(this));
}

// The fields stay as they were: sets that are added one after the other often have the same author.
void SokobanLevelEditor::forFile(std::wstring const& path) {
    m_edited.reset();
    m_path = path;
    present();
}

void SokobanLevelEditor::forEdit(int set) {
    m_edited = set;
    m_pName->setText(text(m_sets[set].name));
    m_pUrl->setText(text(m_sets[set].url));
    m_pAuthor->setText(text(m_sets[set].author));
    m_pComment->setPlainText(text(m_sets[set].comments));
    present();
}

void SokobanLevelEditor::present() {
    m_pName->setFocus();
    m_pName->selectAll();
    show();
}

void SokobanLevelEditor::accept() {
    std::wstring const problem = save();
    if (problem.empty()) return QDialog::accept();
    program().message(problem, L"Warning");
}

std::wstring SokobanLevelEditor::save() {
    constexpr size_t SHORTEST_NAME = 3;
    constexpr wchar_t const* NOT_STORED = L"The levels can't be stored in the database";
    SokobanGroup set = m_edited ? m_sets[*m_edited] : SokobanGroup();
    set.name = m_pName->text().trimmed().toStdWString();
    set.url = m_pUrl->text().toStdWString();
    set.author = m_pAuthor->text().toStdWString();
    set.comments = m_pComment->toPlainText().toStdWString();
    if (set.name.empty()) return L"Enter Name";
    if (set.name.size() < SHORTEST_NAME) return L"Name too short";
    if (m_edited) return m_sets.update(*m_edited, std::move(set)) ? L"" : NOT_STORED;

    sokoban::loadFromFile(set, m_path);
    set.createdByUser = true;
    if (set.levels.empty()) return L"Invalid file";
    return m_sets.add(std::move(set)) ? L"" : NOT_STORED;
}
