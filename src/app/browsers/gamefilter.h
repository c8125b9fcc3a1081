// Edits the conditions of a list of games, one for each column. Every edit goes straight into its condition.
#pragma once
#include "app/widgets/sidewindow.h"
#include "core/files/property.h"

class DialogWithFilter {
public:
    virtual void applyFilter() = 0;

    std::vector<nuvik::MyProperty> m_conditions; // whoever replaces them closes the filter first

protected:
    ~DialogWithFilter() = default;
};

class MyGameFilter : public SideWindow {
    Q_OBJECT

public:
    explicit MyGameFilter(Windows&);

    void start(DialogWithFilter&);
    void leave(DialogWithFilter const&); // if it is the one being served

protected:
    void applyTheme() override;
    void keyPressEvent(QKeyEvent*) override;

private:
    void apply();
    void clearValues();
    void makeRows();

    DialogWithFilter* m_pOwner = nullptr;
    QWidget* m_pRows = nullptr;
};
