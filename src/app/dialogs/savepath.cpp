#include "app/dialogs/savepath.h"

#include <QFileDialog>
#include <QRegularExpression>

QString nuvik::askSavePath(QWidget* parent, QString const& title, QString const& folder,
                           QStringList const& types, QString const& usualType, QString const& suggestedName) {
    QFileDialog dialog(parent, title, folder);
    dialog.setAcceptMode(QFileDialog::AcceptSave);
    dialog.setNameFilters(types);
    auto const useEnding =
        [&dialog](QString const& type) { // the dialog then asks before it replaces that file
            QRegularExpressionMatch const ending = QRegularExpression(R"(\*\.(\w+)\))").match(type);
            if (ending.hasMatch()) dialog.setDefaultSuffix(ending.captured(1));
        };
    QObject::connect(&dialog, &QFileDialog::filterSelected, useEnding);
    useEnding(usualType);
    dialog.selectNameFilter(usualType);
    // A game's name may hold a slash, which would be a folder.
    if (!suggestedName.isEmpty()) dialog.selectFile(QString(suggestedName).replace('/', '-'));
    return dialog.exec() == QDialog::Accepted ? dialog.selectedFiles().constFirst() : QString();
}
