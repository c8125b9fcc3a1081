// What the search of the current game uses and leaves behind, until the program ends.
#pragma once
#include "app/widgets/windows.h"

#include <QDialog>

class QCheckBox;

class SearchOptions : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    explicit SearchOptions(QWidget* parent);

    void start();
    void accept() override;
    void onNewGame() override { reject(); } // its boxes are of the game before

private:
    QCheckBox *m_pTable, *m_pStatistics;
};

namespace nuvik {
// Switches the trace of the computer's searches on or off, and says which.
void switchSearchTrace();
} // namespace nuvik
