#include "store/qsqllite.h"

#include <algorithm>
#include <climits>

#include <sqlite3.h>

#include <QCoreApplication>
#include <QSqlDatabase>
#include <QSqlError>
#include <QSqlField>
#include <QSqlQuery>
#include <QSqlRecord>
#include <QVariant>

#include "base/logger.h"

namespace mylb {

namespace {

class Rows : public MyRecordset {
public:
    Rows(QSQLLite& database, QSqlQuery query)
        : m_database(database)
        , m_query(std::move(query)) {
        moveNext();
    }

    bool moveNext() override {
        m_eof = !m_query.next();
        if (m_eof && m_query.lastError().isValid()) m_database.fail(m_query.lastError());
        return !m_eof;
    }
    bool eof() const override { return m_eof; }
    int getFieldCount() const override { return m_query.record().count(); }
    std::wstring getFieldName(int column) const override {
        return m_query.record().fieldName(column).toStdWString();
    }
    char getFieldType(int column) const override {
        switch (m_query.value(column).type()) {
        case QVariant::Int:
        case QVariant::LongLong: return 'I';
        case QVariant::Double: return 'R';
        case QVariant::ByteArray: return 'B';
        default: return 'T';
        }
    }
    int getIntValue(int column) const override {
        QVariant const value = m_query.value(column);
        if (value.type() != QVariant::Double) return static_cast<int>(value.toLongLong());
        return static_cast<int>(std::clamp<double>(value.toDouble(), INT_MIN, INT_MAX));
    }
    double getDoubleValue(int column) const override { return m_query.value(column).toDouble(); }
    std::wstring getStrWValue(int column) const override {
        return m_query.value(column).toString().toStdWString();
    }

private:
    QSQLLite& m_database;
    QSqlQuery m_query;
    bool m_eof = false;
};

QVariant toVariant(SqlValue const& value) {
    if (auto const* number = std::get_if<int64_t>(&value)) return static_cast<qlonglong>(*number);
    if (auto const* real = std::get_if<double>(&value)) return *real;
    if (auto const* text = std::get_if<std::wstring>(&value))
        return text->empty() ? QString("") : QString::fromStdWString(*text); // a null QString would be NULL
    return {};
}

} // namespace

QSQLLite::~QSQLLite() {
    // Qt closes all connections itself when the application object ends.
    if (QCoreApplication::instance()) forget();
}

void QSQLLite::forget() {
    disconnect();
    if (!m_connectionName.isEmpty()) QSqlDatabase::removeDatabase(m_connectionName);
    m_connectionName.clear();
}

bool QSQLLite::connectToFile(std::wstring const& path, DBRole) {
    if (m_opened) return true;
    if (path.empty()) return MyDB::fail(0, L"No database file");
    m_fileName = path;
    QString const file = QString::fromStdWString(path);
    if (m_connectionName.isEmpty() ||
        QSqlDatabase::database(m_connectionName, false).databaseName() != file) {
        forget();
        m_connectionName = file;
        for (int i = 2; QSqlDatabase::contains(m_connectionName); i++)
            m_connectionName = file + QString(" (%1)").arg(i);
        QSqlDatabase::addDatabase("QSQLITE", m_connectionName).setDatabaseName(file);
        m_sqlManager.load();
    }
    QSqlDatabase database = QSqlDatabase::database(m_connectionName, false);
    m_opened = database.open();
    if (m_opened) return succeed();
    database.isValid() ? fail(database.lastError()) : void(MyDB::fail(0, L"SQLLite driver not available"));
    logLastError(L"Connection to " + path + L" fail.");
    return false;
}

void QSQLLite::disconnect() {
    if (m_opened) QSqlDatabase::database(m_connectionName, false).close();
    m_opened = false;
}

std::unique_ptr<MyRecordset> QSQLLite::execute(std::string const& sql, SqlValues const& values) {
    if (!m_opened || sql.empty()) {
        MyDB::fail(SQLITE_MISUSE, sql.empty() ? L"No SQL" : L"Not connected");
        return nullptr;
    }
    QSqlQuery query(QSqlDatabase::database(m_connectionName, false));
    query.setForwardOnly(true);
    if (query.prepare(QString::fromStdString(sql))) {
        for (SqlValue const& value : values) query.addBindValue(toVariant(value));
        if (query.exec()) {
            succeed();
            return std::make_unique<Rows>(*this, std::move(query));
        }
    }
    fail(query.lastError());
    return nullptr;
}

void QSQLLite::fail(QSqlError const& error) {
    MyDB::fail(error.nativeErrorCode().toInt(), error.text().toStdWString());
}

} // namespace mylb
