// A line to search the web with. The results open in the system's browser.
#pragma once
#include "app/widgets/sidewindow.h"

class GSuggestCompletion;
class QLineEdit;

class SearchBox : public SideWindow {
    Q_OBJECT

public:
    explicit SearchBox(QWidget* parent);

    void start(QString const& words);

protected:
    void applyTheme() override;
    void hideEvent(QHideEvent*) override;

private:
    void doSearch();

    QLineEdit* const m_pEditor;
    GSuggestCompletion* const m_pCompleter;
};
