// The colour schemes, each with a patch of its board.
#pragma once
#include <QListWidget>

class SchemeList : public QListWidget {
public:
    SchemeList();

    void load();  // selects the scheme in use
    void apply(); // puts the selected one to use
};
