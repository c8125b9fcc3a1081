// The database over the SQLite library itself, without Qt.
#pragma once
#include "store/mydb.h"

struct sqlite3;

namespace mylb {

class SQLLite : public MyDB {
public:
    SQLLite() = default;
    ~SQLLite() override { disconnect(); }
    SQLLite(SQLLite const&) = delete;
    SQLLite& operator=(SQLLite const&) = delete;

    bool connectToFile(std::wstring const& path, DBRole role) override;
    void disconnect() override;
    std::unique_ptr<MyRecordset> execute(std::string const& sql, SqlValues const& values = {}) override;

private:
    sqlite3* m_pSQLite = nullptr;
};

} // namespace mylb
