// One SQLite file behind an interface with two implementations. SQL text is UTF-8 and never holds a value:
// values are bound to its "?" in order.
#pragma once
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "store/databasetable.h"
#include "store/sqlmanager.h"

namespace mylb {

enum DBRole { role_READ, role_WRITE, role_CREATE };

// The rows of one query. The first row is current from the start.
class MyRecordset {
public:
    virtual ~MyRecordset() = default;

    virtual bool moveNext() = 0;
    virtual bool eof() const = 0;

    virtual int getFieldCount() const = 0;
    virtual std::wstring getFieldName(int column) const = 0;
    virtual char getFieldType(int column) const = 0; // I integer, R real, B blob, T text and NULL

    // NULL reads as 0 and as an empty text.
    virtual int getIntValue(int column) const = 0;
    virtual double getDoubleValue(int column) const = 0;
    virtual std::wstring getStrWValue(int column) const = 0;

    // By name, in any case; a column that isn't there reads like NULL.
    int getFieldIndex(std::wstring const& name) const;
    int getIntValue(std::wstring const& name) const;
    double getDoubleValue(std::wstring const& name) const;
    std::wstring getStrWValue(std::wstring const& name) const;
};

// A connection, for the thread that made it.
class MyDB {
public:
    virtual ~MyDB() = default;

    // An open connection keeps its file.
    virtual bool connectToFile(std::wstring const& path, DBRole role) = 0;
    virtual void disconnect() = 0;
    // Null when the statement fails; m_error and m_errorCode then say why.
    virtual std::unique_ptr<MyRecordset> execute(std::string const& sql, SqlValues const& values = {}) = 0;

    // A statement without rows. A failure is logged.
    bool action(std::string const& sql, SqlValues const& values = {});

    // The id of the new row, 0 when it wasn't inserted. Tables whose key is an integer number their rows
    // themselves: the largest id and 1.
    int insert(std::string const& sql, SqlValues const& values = {});

    // The first column of the first row.
    int getOneIntField(std::string const& sql, SqlValues const& values = {}, int defaultValue = 0);
    std::optional<std::wstring> getOneStrField(std::string const& sql, SqlValues const& values = {});
    bool isData(std::string const& sql, SqlValues const& values = {});
    int coundRecords(std::string const& table);

    // Statements of the catalogue. actionByCode runs the whole chain, up to the first that fails.
    bool actionByCode(std::string const& name, SqlParams const& params = {});
    std::unique_ptr<MyRecordset> executeByCode(std::string const& name, SqlParams const& params = {});
    int getOneIntFieldByCode(std::string const& name, SqlParams const& params = {}, int defaultValue = 0);
    bool doEdit(std::string const& name, SqlParams const& params);

    // Transactions nest: an inner one can be taken back without the outer one. The outermost takes the file's
    // lock for all of them.
    void beginTransaction();
    bool commitTransaction();
    void rollbackTransaction();

    bool dropView(std::string const& name) { return action("drop view " + name); }
    bool dropTable(std::string const& name) { return action("drop table " + name); }
    bool compact() { return action("VACUUM"); }
    static constexpr wchar_t getQuoteChar() { return L'\''; }
    std::vector<DatabaseTable> getAllTable();
    void getFields(DatabaseTable& table);

    void logLastError(std::wstring const& context) const;

    SQLManager m_sqlManager;
    int m_logLevel = 5; // from this level of the logger on, the catalogue's messages are logged
    bool m_opened = false;
    std::wstring m_fileName;
    std::wstring m_error;     // of the last statement or connect that failed
    int m_errorCode = 0;      // SQLite's, 0 after a statement that worked
    bool m_isDamaged = false; // a statement has met a torn page, or no database at all

protected:
    bool succeed();
    bool fail(int code, std::wstring const& text);

private:
    int m_transactions = 0; // open ones
};

// Everything between its construction and commit() is written, or nothing of it.
class Transaction {
public:
    explicit Transaction(MyDB& db)
        : m_db(db) {
        db.beginTransaction();
    }
    ~Transaction() {
        if (!m_done) m_db.rollbackTransaction();
    }
    Transaction(Transaction const&) = delete;
    Transaction& operator=(Transaction const&) = delete;
    bool commit() { return m_done = m_db.commitTransaction(); }

private:
    MyDB& m_db;
    bool m_done = false;
};

} // namespace mylb
