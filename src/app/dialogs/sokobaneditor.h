// The form for the name, address, author and comment of a person's own level set.
#pragma once
#include "games/sokoban/levelsets.h"

#include <QDialog>

class QLineEdit;
class QPlainTextEdit;

class SokobanLevelEditor : public QDialog {
    Q_OBJECT

public:
    SokobanLevelEditor(sokoban::LevelSets&, QWidget* parent);

    // Both show the form. It is accepted once the set is stored.
    void forFile(std::wstring const& path);
    void forEdit(int set);

    void accept() override;

private:
    std::wstring save(); // what is wrong; empty: it is stored
    void present();

    sokoban::LevelSets& m_sets;
    std::optional<int> m_edited; // nothing: a new set, from m_path
    std::wstring m_path;
    QLineEdit *m_pName, *m_pUrl, *m_pAuthor;
    QPlainTextEdit* m_pComment;
};
