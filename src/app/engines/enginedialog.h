// Asks for an engine of the person's own, a new one or one to be changed. It is taken only when its program
// has answered the greeting.
#pragma once
#include "app/widgets/windows.h"
#include "core/game/externalengine.h"

#include <QDialog>
#include <memory>
#include <vector>

class EngineSession;
class QCheckBox;
class QComboBox;
class QFormLayout;
class QLabel;
class QLineEdit;
class QPushButton;

class MyExternalEngine : public QDialog, public HeldWindow {
    Q_OBJECT

public:
    explicit MyExternalEngine(QWidget* parent);
    ~MyExternalEngine() override;

    void start(ExternalEngine* edited = nullptr); // for the game on the board
    void accept() override;
    void done(int result) override;

    void onNewGame() override;
    bool sharesMainSettings() const override { return true; }
    void readSettings(QSettings&) override;
    void writeSettings(QSettings&) const override;

private:
    QLineEdit* addLine(QString const& label, char const* name, QWidget* beside = nullptr);
    void offerSizes(ExternalEngine const&);
    void selectProgram();

    ExternalEngine entered() const;
    QString fault(ExternalEngine const&) const; // empty: none
    void keep(ExternalEngine const&);
    void tell(QString const&);
    void setWaiting(bool);

    BaseGame* m_pGame = nullptr;
    ExternalEngine* m_pEdited = nullptr;
    std::unique_ptr<EngineSession> m_greeting;
    QString m_lastProgram; // that was selected

    QWidget* m_pFields;
    QFormLayout* m_pForm;
    QLineEdit *m_pName, *m_pProgram, *m_pArguments, *m_pAddress, *m_pNote;
    QComboBox* m_pProtocol;
    QWidget* m_pSizes;
    std::vector<QCheckBox*> m_sizes; // as the game lists them
    QLabel* m_pStatus;
    QPushButton* m_pOk;
};
