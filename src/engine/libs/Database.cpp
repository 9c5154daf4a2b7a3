/*
 * Wraps an SQLite connection so that failures become SqlError and handles are released by
 * destructors. The private Statement does the work: it prepares one statement, binds values, steps
 * through the rows and reads their cells. query() drives it in that order and copies the answer
 * into Rows, so nothing in the answer depends on the statement later. run() goes through query(),
 * and transaction() through run(), while runAll() steps statements itself and drops their rows.
 */
#include "engine/libs/Database.h"

#include "engine/base/Bytes.h"
#include "engine/libs/SqlError.h"

#include <sqlite3.h>

namespace engine {

namespace {

void check(int code, sqlite3* db) {
    if (code != SQLITE_OK) throw SqlError(code, sqlite3_errmsg(db));
}

}

class Database::Statement {
public:
    // Takes the first statement of the text off it.
    Statement(sqlite3* db, std::string_view& sql) : db_(db) {
        const char* rest = nullptr;
        check(sqlite3_prepare_v2(db, sql.data(), static_cast<int>(sql.size()), &statement_, &rest), db);
        // Of "delete from a; select 1" this leaves " select 1", which is how runAll() moves on and
        // how query() finds a second statement.
        sql.remove_prefix(rest - sql.data());
    }
    Statement(const Statement&) = delete;
    ~Statement() { sqlite3_finalize(statement_); }

    explicit operator bool() const { return statement_; } // false for mere blanks and comments

    void bind(const std::vector<Value>& args) {
        int wanted = sqlite3_bind_parameter_count(statement_);
        // SQLite would quietly take NULL for a place without a value, so the count has to match.
        // Places count from 1, args from 0.
        if (wanted != static_cast<int>(args.size())) {
            throw SqlError(SQLITE_RANGE, "the statement takes " + std::to_string(wanted) + " values, not " +
                                             std::to_string(args.size()));
        }
        for (int i = 0; i < wanted; ++i) check(bind(i + 1, args[i]), db_);
    }

    // False when there are no more rows.
    bool step() {
        int code = sqlite3_step(statement_);
        if (code == SQLITE_ROW) return true;
        if (code != SQLITE_DONE) throw SqlError(code, sqlite3_errmsg(db_));
        return false;
    }

    // Copies the names, since SQLite's own pointers end with the statement. The rows of an answer
    // share this one list.
    std::shared_ptr<const Row::Columns> columns() const {
        auto columns = std::make_shared<Row::Columns>();
        for (int i = 0; i < sqlite3_column_count(statement_); ++i)
            columns->emplace_back(sqlite3_column_name(statement_, i));
        return columns;
    }

    Value cell(int column) const {
        switch (sqlite3_column_type(statement_, column)) {
        case SQLITE_INTEGER:
            return static_cast<int64_t>(sqlite3_column_int64(statement_, column));
        case SQLITE_FLOAT:
            return sqlite3_column_double(statement_, column);
        case SQLITE_NULL:
            return {};
        }
        auto* data = static_cast<const char*>(sqlite3_column_blob(statement_, column));
        // Asked after the pointer, as SQLite wants it. For an empty blob the pointer is null and
        // the size 0, which gives empty Bytes.
        size_t size = sqlite3_column_bytes(statement_, column);
        if (sqlite3_column_type(statement_, column) == SQLITE_BLOB) return Bytes(data, data + size);
        return std::string(data, size);
    }

private:
    int bind(int place, const Value& value) {
        if (value.isNothing()) return sqlite3_bind_null(statement_, place);
        // SQLite has no bool: true is stored as 1 and cell() gives it back as an int64_t.
        if (value.is<bool>()) return sqlite3_bind_int(statement_, place, value.as<bool>());
        if (value.is<int64_t>()) return sqlite3_bind_int64(statement_, place, value.as<int64_t>());
        if (value.is<double>()) return sqlite3_bind_double(statement_, place, value.as<double>());
        if (auto* text = value.peek<std::string>())
            return sqlite3_bind_text64(statement_, place, text->data(), text->size(), SQLITE_TRANSIENT,
                                       SQLITE_UTF8);
        if (auto* bytes = value.peek<Bytes>()) {
            const void* data =
                bytes->empty() ? "" : static_cast<const void*>(bytes->data()); // null would mean NULL
            return sqlite3_bind_blob64(statement_, place, data, bytes->size(), SQLITE_TRANSIENT);
        }
        throw SqlError(SQLITE_MISMATCH, "a cell can't hold such a value");
    }

    sqlite3* db_;
    sqlite3_stmt* statement_ = nullptr;
};

// Unlike sqlite3_close(), this also accepts a connection with unfinished statements and ends it
// after the last of them.
void Database::Close::operator()(sqlite3* db) const { sqlite3_close_v2(db); }

Database Database::open(const std::filesystem::path& file) {
    sqlite3* db = nullptr;
    int code = sqlite3_open_v2(file.c_str(), &db, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE, nullptr);
    Database result;
    // Also a failed opening usually leaves a handle that must be closed, so it gets its owner
    // before check() can throw. The message is read from it, too.
    result.db_.reset(db);
    check(code, db);
    sqlite3_busy_timeout(db, 1000); // another connection may be writing to the same file
    return result;
}

int Database::run(std::string_view sql, const std::vector<Value>& args) {
    int before = sqlite3_total_changes(db_.get());
    query(sql, args);
    // sqlite3_changes() keeps the number of the last insert, update or delete, so after a "commit"
    // it would repeat an old one. If the total goes from 10 to 13, the statement's own count is
    // given; if it stays at 13, the result is 0.
    return sqlite3_total_changes(db_.get()) == before ? 0 : sqlite3_changes(db_.get());
}

Rows Database::query(std::string_view sql, const std::vector<Value>& args) {
    Statement statement(db_.get(), sql);
    if (!statement) throw SqlError(SQLITE_MISUSE, "there is no statement");
    // Blanks and comments after the statement are fine. This comes before the first step(), so
    // nothing has run when it throws.
    if (Statement(db_.get(), sql)) throw SqlError(SQLITE_MISUSE, "more than one statement");
    statement.bind(args);
    Rows rows(statement.columns());
    while (statement.step()) {
        std::vector<Value> cells;
        for (size_t i = 0; i < rows.columns().size(); ++i)
            cells.push_back(statement.cell(static_cast<int>(i)));
        rows.add(std::move(cells));
    }
    return rows;
}

// Each statement is prepared only after the one before has run, so it can use a table which that
// one made. When one fails, the earlier ones stay done, unless a transaction is around them.
void Database::runAll(std::string_view script) {
    while (!script.empty()) {
        Statement statement(db_.get(), script);
        while (statement && statement.step()) {
        }
    }
}

void Database::transaction(const std::function<void()>& job) {
    // "immediate" takes the write lock now, so that waiting for another writer happens before the
    // job and not in its middle. It stands outside the try: if it fails, as within another
    // transaction, there is nothing of ours to roll back.
    run("begin immediate");
    try {
        job();
        // Inside the try, because a commit that fails can leave the transaction open.
        run("commit");
    } catch (...) {
        // Some errors have rolled back already.
        if (!sqlite3_get_autocommit(db_.get()))
            sqlite3_exec(db_.get(), "rollback", nullptr, nullptr, nullptr);
        throw;
    }
}

}
