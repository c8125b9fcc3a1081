// The database over Qt's SQLite driver. This is the one the program uses.
#pragma once
#include <QSqlError>
#include <QString>

#include "store/mydb.h"

namespace mylb {

class QSQLLite : public MyDB {
public:
    QSQLLite() = default;
    ~QSQLLite() override;
    QSQLLite(QSQLLite const&) = delete;
    QSQLLite& operator=(QSQLLite const&) = delete;

    // Qt opens for reading and writing and creates the file, whatever the role. Reads the catalogue the first
    // time.
    bool connectToFile(std::wstring const& path, DBRole role) override;
    void disconnect() override;
    std::unique_ptr<MyRecordset> execute(std::string const& sql, SqlValues const& values = {}) override;

    // The name of Qt's connection: the file's path, unless another connection has it already.
    QString m_connectionName;

    void fail(QSqlError const&); // also when a query breaks off among its rows

private:
    void forget();
};

} // namespace mylb
