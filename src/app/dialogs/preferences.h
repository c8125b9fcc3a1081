// Voice, sound, animation, colours and the column beside the board. Nothing changes before "Apply" or "OK".
// It may be open while the computer thinks, so it never touches the game or the board.
#pragma once
#include <QDialog>
#include <functional>
#include <vector>

class QAbstractButton;
class QCheckBox;
class QTabWidget;
class QVBoxLayout;
class SchemeList;
class Speech;
class VoicePage;
struct ViewSettings;

class Preferences : public QDialog {
    Q_OBJECT

public:
    explicit Preferences(QWidget* parent);

    void start(Speech&, ViewSettings&);
    void accept() override;

signals:
    void applied();

private:
    using Setting = std::function<bool&()>;
    struct Switch {
        QAbstractButton *on, *off; // a check box has no off
        Setting setting;
    };

    QVBoxLayout& addTab(char const* title);
    QCheckBox* addCheckBox(QVBoxLayout&, char const* name, char const* text, Setting);
    void addQuestionTab(struct Question const&);
    void addControlsTab();
    void addButtons(QVBoxLayout&);
    void apply();

    QTabWidget* m_pTabs;
    VoicePage* m_pVoice;
    SchemeList* m_pSchemes;
    std::vector<Switch> m_switches;
    ViewSettings* m_pView = nullptr;
};
