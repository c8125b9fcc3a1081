// Where to save, and as what.
#pragma once
#include <QStringList>

class QWidget;

namespace nuvik {

// types are such as "HTML (*.html)". A name without an ending gets that of the type that is chosen. Empty:
// the person has cancelled.
QString askSavePath(QWidget* parent, QString const& title, QString const& folder, QStringList const& types,
                    QString const& usualType, QString const& suggestedName = {});

} // namespace nuvik
