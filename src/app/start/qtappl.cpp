#include "app/start/qtappl.h"

#include "app/start/look.h"
#include "app/start/openweb.h"
#include "app/start/qtext.h"
#include "base/files.h"
#include "base/text.h"
#include "core/play/xbase.h"

#include <QApplication>
#include <QInputDialog>
#include <QLocale>
#include <QMessageBox>
#include <QPushButton>
#include <QScreen>
#include <QStandardPaths>
#include <QUrl>

namespace mylb {

namespace {

constexpr double MANY_DOTS_PER_INCH = 192;

// Questions stay in front of it; behind the main window they would only block it.
QWidget* frontWindow() {
    if (QWidget* const window = QApplication::activeWindow()) return window;
    for (QWidget* const window : QApplication::topLevelWidgets())
        if (window->isVisible()) return window;
    return nullptr;
}

QString titled(QString const& title) { return title.isEmpty() ? "Nuvik" : title; }

void show(QMessageBox::Icon icon, std::wstring const& message, std::wstring const& title) {
    QMessageBox box(icon, titled(text(title)), text(message), QMessageBox::Ok, frontWindow());
    box.setTextFormat(Qt::PlainText); // names from outside stand in it
    box.exec();
}

struct Question : QMessageBox {
    Question(QString const& text, QString const& title, QString const& firstButton,
             QString const& secondButton)
        : QMessageBox(QMessageBox::Question, titled(title), text, NoButton, frontWindow())
        , first(addButton(firstButton, AcceptRole))
        , second(addButton(secondButton, RejectRole)) {
        setTextFormat(Qt::PlainText);
        first->setIcon(nuvik::icon("yes"));
        second->setIcon(nuvik::icon("cancel"));
        setDefaultButton(first);
    }
    bool isFirstChosen() {
        exec();
        return clickedButton() == first;
    }

    QPushButton *const first, *const second;
};

void openPage(std::wstring const& address) { nuvik::openWeb(text(address)); }

} // namespace

bool ask(QString const& text, QString const& title, QString const& firstButton, QString const& secondButton) {
    return Question(text, title, firstButton, secondButton).isFirstChosen();
}

bool askBeforeLoss(std::wstring const& words) {
    Question question(text(words), {}, QMessageBox::tr("Yes"), QMessageBox::tr("No"));
    question.setDefaultButton(question.second);
    return question.isFirstChosen();
}

bool askToDelete(std::wstring const& what) {
    return askBeforeLoss(L"Delete " + (what.empty() ? what : what + L' ') + L'?');
}

MyQTAppl::MyQTAppl() {
    m_pMyQtAppl = this;
    m_name = m_shortName = L"Nuvik";
    m_iniName = L"Nuvik.ini";
    m_dbVersion = 6;
    m_country = QLocale::countryToString(QLocale().country()).toStdWString();
    auto folder = [](auto place) { return QStandardPaths::writableLocation(place).toStdWString(); };
    m_userHome = folder(QStandardPaths::HomeLocation);
    m_base = getPathForFolderName(folder(QStandardPaths::GenericDataLocation), m_name);
}

MyQTAppl::~MyQTAppl() { m_pMyQtAppl = nullptr; }

void MyQTAppl::warning(std::wstring const& text, std::wstring const& title) const {
    show(QMessageBox::Warning, text, title);
}

void MyQTAppl::message(std::wstring const& text, std::wstring const& title) const {
    show(QMessageBox::Information, text, title);
}

bool MyQTAppl::ask(std::wstring const& question, std::wstring const& title) const {
    return mylb::ask(text(question), text(title), QMessageBox::tr("Yes"), QMessageBox::tr("No"));
}

bool MyQTAppl::confirm(std::wstring const& question, std::wstring const& title) const {
    return mylb::ask(text(question), text(title), QMessageBox::tr("Continue"), QMessageBox::tr("Cancel"));
}

bool MyQTAppl::inputBox(std::wstring& value, std::wstring const& title, std::wstring const& label,
                        int width) const {
    QInputDialog dialog(frontWindow());
    dialog.setMinimumWidth(width);
    dialog.setWindowTitle(text(title));
    dialog.setLabelText(label.empty() ? QInputDialog::tr("Value:") : text(label));
    dialog.setTextValue(text(value));
    if (dialog.exec() != QDialog::Accepted || dialog.textValue().isEmpty()) return false;
    value = dialog.textValue().toStdWString();
    return true;
}

double MyQTAppl::calculateDotsPerInch() {
    return QGuiApplication::screens().constFirst()->logicalDotsPerInch();
}

void MyQTAppl::note(std::wstring const& text, int seconds) const {
    if (m_showNote) m_showNote(text, seconds);
}

void MyQTAppl::note(std::string const& utf8, int seconds) const {
    note(QString::fromStdString(utf8).toStdWString(), seconds);
}

int MyQTAppl::getDialogFontSize() const { return calculateDotsPerInch() >= MANY_DOTS_PER_INCH ? 6 : 0; }

int MyQTAppl::getTotalDesktops() { return QGuiApplication::screens().size(); }

bool MyQTAppl::isGoodPositionOnDesktop(int x) {
    return getTotalDesktops() > 1 || (x >= 0 && x < QGuiApplication::screens().constFirst()->size().width());
}

void MyQTAppl::applWebInfo() const { openPage(nuvik::urlForAppl()); }

void MyQTAppl::applGameInfo() const { openPage(nuvik::urlForGameInfo()); }

void MyQTAppl::forAndroid() const { nuvik::openWeb(m_addresses.android); }

void MyQTAppl::onDecode(std::wstring& text) const {
    replace(text, L"$totalGames", std::to_wstring(BaseGame::m_totalGames), 100);
}

} // namespace mylb
