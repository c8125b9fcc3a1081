// The program's window over a database of its own, and the ways through the browsers.
#pragma once
#include "../dialogs/dialogs.h"
#include "../withdatabase.h"

#include "app/browsers/dbdialog.h"
#include "app/browsers/gamebrowser.h"
#include "app/browsers/texttable.h"
#include "app/reading/readingwindow.h"

#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QMessageBox>
#include <QMetaProperty>

// Game number i of 320 different ones. Every fourth has no event, every fifth no rating.
inline QByteArray pgnGame(int i) {
    char const* const names[] = {"Lasker", "O'Brien <b>(br)", "Ботвинник", "Karpov"};
    char const* const results[] = {"1-0", "0-1", "1/2-1/2"};
    QString game = QString("[White \"%1\"]\r\n[Black \"Player %2\"]\r\n[Date \"1999.%3.17\"]\r\n")
                       .arg(names[i % 4])
                       .arg(i)
                       .arg(1 + i % 12);
    if (i % 4) game += "[Event \"London Open\"]\r\n";
    if (i % 5) game += QString("[WhiteElo \"%1\"]\r\n").arg(900 + 5 * i);
    auto const file = [](int n) { return QChar('a' + n % 8); };
    return (game + QString("\r\n1. %1 %2 2. %3 %4\r\n\r\n")
                       .arg(file(i) + QString("3"), file(i / 8) + QString("6"),
                            file(i + 1 + i / 64) + QString("4"), results[i % 3]))
        .toUtf8();
}

struct Browsing : Dialogs, WithDatabase {
    static constexpr int GAMES = 320;

    // Every question is answered with Yes, or with the answer; what the boxes said is kept.
    Browsing() {
        program.m_showNote = [this](std::wstring const& text, int) { told = QString::fromStdWString(text); };
        QObject::connect(&m_answering, &QTimer::timeout, [this] {
            QWidget* const front = QApplication::activeModalWidget();
            if (auto* const box = qobject_cast<QMessageBox*>(front)) {
                told = box->text();
                usualAnswer = box->defaultButton() ? box->defaultButton()->text() : QString();
                box->buttons().constFirst()->click();
            } else if (auto* const dialog = qobject_cast<QDialog*>(front)) {
                beforeAnswer();
                dialog->findChild<QLineEdit*>()->setText(answer);
                dialog->accept();
            }
        });
        m_answering.start(1);
    }

    template<class Window>
    Window& get() {
        return window->windows().get<Window>();
    }
    QString write(char const* name, QByteArray const& bytes) {
        QFile file(folder.filePath(name));
        REQUIRE(file.open(QFile::WriteOnly));
        file.write(bytes);
        return file.fileName();
    }
    MyGameBrowser& openGames(QByteArray const& more = {}) {
        QByteArray all;
        for (int i = 0; i < GAMES; ++i) all += pgnGame(i);
        window->loadFile(write("games.pgn", all + more));
        return get<MyGameBrowser>();
    }
    void import(MyGameBrowser& browser) {
        button(browser, "Save in database").click();
        waitFor([&] { return !browser.isImporting(); });
    }
    void play(wchar_t const* moves) {
        REQUIRE(base.movesFromString(moves, {}, {}, notation_AN, true));
        window->refresh();
    }
    std::wstring played() const { return base.movesToString(false); }

    static QAbstractButton& button(QWidget& parent, QString const& name) {
        for (auto* const found : parent.findChildren<QAbstractButton*>())
            if (found->toolTip() == name || found->text().remove('&') == name) return *found;
        FAIL("no button ", name.toStdString());
        std::abort();
    }
    static TextTable& table(QWidget& parent) {
        return static_cast<TextTable&>(*parent.findChild<QTableView*>());
    }
    static int rows(QWidget& list) { return table(list).model()->rowCount(); }
    static int column(QWidget& list, QString const& title) {
        QAbstractItemModel const& model = *table(list).model();
        for (int i = 0; i < model.columnCount(); ++i)
            if (model.headerData(i, Qt::Horizontal) == title) return i;
        return -1;
    }
    static std::string at(QWidget& list, int row, QString const& title) {
        return table(list).model()->index(row, column(list, title)).data().toString().toStdString();
    }
    static void sort(QWidget& list, QString const& title) {
        QHeaderView& header = *table(list).horizontalHeader();
        clickAt(*header.viewport(), {header.sectionViewportPosition(column(list, title)) + 12, 8});
    }
    static std::string status(QWidget& list) { return list.findChild<QLabel*>()->text().toStdString(); }

    // The value is still being typed when Apply is pressed.
    void filter(QWidget& list, QString const& title, QString const& oper, QString const& value) {
        button(list, "Filter").click();
        for (QWidget* const editor : get<MyGameFilter>().findChildren<QWidget*>()) {
            if (editor->accessibleName() == title)
                editor->setProperty(editor->metaObject()->userProperty().name(), value);
            if (editor->accessibleName() == title + " Operator") editor->setProperty("currentText", oper);
        }
        button(get<MyGameFilter>(), "Apply").click();
    }
    void clearFilter(QWidget& list) {
        button(list, "Filter").click();
        for (char const* const name : {"Clear", "Apply"}) button(get<MyGameFilter>(), name).click();
    }

    QString told, usualAnswer, answer;
    std::function<void()> beforeAnswer = [] {};

private:
    QTimer m_answering;
};
