/*
 * Runs queries and batches on the player's copy of a database and puts the shipped file in its
 * place when the copy is missing or damaged. All reading and writing goes through run, which holds
 * the mutex, opens the file for this one job and tries again once after a repair. The begin
 * methods only move the blocking ones to a worker. Reading passes an SqlError on to the caller;
 * writing turns it into a log line, a message to the player and false.
 */
#include "data/sqlite/SqliteDatabase.h"

#include "core/files/FileUtils.h"
#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/ports/Toast.h"
#include "engine/base/Workers.h"
#include "engine/libs/Database.h"
#include "engine/libs/SqlError.h"

namespace game {

namespace {

// Primary result codes of SQLite, as SqlError::code() is compared with them.
enum Code {
    Faulty = 1,
    ReadOnly = 8,
    DiskError = 10,
    Damaged = 11,
    Full = 13,
    CantOpen = 14,
    NoDatabase = 26
};

// SQLite has no code of its own for a missing table or column; it reports the general error 1, so
// only the text can tell them from, say, a syntax error.
bool isMissing(const SqlError& error) {
    std::string_view text = error.what();
    return error.code() == Faulty &&
           (text.starts_with("no such table") || text.starts_with("no such column") ||
            text.find("has no column named") != text.npos);
}

void tellPlayer(const SqlError& error) {
    int code = error.code();
    // Code 13 gives "no_room_on_device", code 1 with "no such table: notes" gives "loading_error",
    // and code 1 with a syntax error gives no message.
    const char* key = code == Full || code == DiskError                           ? "no_room_on_device"
                      : code == ReadOnly                                          ? "error_db_readonly"
                      : code == Damaged || code == NoDatabase || isMissing(error) ? "loading_error"
                                                                                  : nullptr;
    // Posted, because writing may be running on a worker. The key is a literal, so the captured
    // pointer stays valid.
    if (key) Workers::post([key] { Toast::log(Localization::get(key), Toast::LogLevel::Error, 10); });
}

}

// Tries a second time after a repair.
template<class Job> auto SqliteDatabase::run(const Statements& statements, Job job) {
    // Held for the whole job, so that no other call on this object uses the file while it is being
    // replaced. The job may run twice and must not keep anything from a failed first try.
    std::lock_guard lock(mutex_);
    auto path = FileUtils::getSandBoxPathToFile(name_);
    std::error_code ignored;
    // An empty file counts as missing, too.
    bool isThere =
        std::filesystem::is_regular_file(path, ignored) && std::filesystem::file_size(path, ignored);
    // The result doesn't matter here: a database that isn't shipped is opened all the same.
    // setRecopyMode has no say in this, as there is no copy to lose.
    if (!isThere) copyShipped();
    try {
        auto database = engine::Database::open(path);
        return job(database);
    } catch (const SqlError& error) {
        // Copying stands last since it overwrites the player's file. The first `database` is
        // already destroyed by now, so this object no longer has that file open. If any condition
        // fails, the original error goes on to the caller.
        if (!isRecopyAllowed_ || !isRepairable(error, statements) || !copyShipped()) throw;
        DebugConsole::log(name_ + " was replaced by the shipped one: " + error.what(), LogType::Warning);
    }
    // Outside the try, so a second error reaches the caller instead of starting another repair.
    auto database = engine::Database::open(path);
    return job(database);
}

// A table or column that the shipped file lacks, too, is no damage.
bool SqliteDatabase::isRepairable(const SqlError& error, const Statements& statements) const {
    if (!isMissing(error)) {
        int code = error.code();
        // A full disk or a failed read or write isn't listed, as a new copy wouldn't cure it.
        return code == ReadOnly || code == Damaged || code == CantOpen || code == NoDatabase;
    }
    if (!FileUtils::exist(name_, FileUtils::StorageType::bundle)) return false;
    try {
        auto shipped = engine::Database::open(FileUtils::getBundlePathToFile(name_));
        // "explain" has SQLite compile the statement without carrying it out, which fails if a
        // table or column is unknown. If all pass, the shipped file has what the player's copy
        // lacks, and replacing it helps.
        for (auto& [sql, values] : statements) shipped.query("explain " + sql, values);
        return true;
    } catch (const SqlError&) {
        return false;
    }
}

bool SqliteDatabase::copyShipped() {
    if (!FileUtils::exist(name_, FileUtils::StorageType::bundle)) return false;
    auto path = FileUtils::getSandBoxPathToFile(name_);
    FileUtils::safeDelete(path.string() + "-journal"); // it would be played back into the new file
    return FileUtils::copyFileFromBundleToSandBoxSync(FileUtils::getBundlePathToFile(name_), path);
}

bool SqliteDatabase::reCopyDatabase() {
    // copyShipped doesn't lock by itself; its callers must hold the mutex. This explicit call
    // works even when setRecopyMode has forbidden repairs.
    std::lock_guard lock(mutex_);
    return copyShipped();
}

Rows SqliteDatabase::executeQuery(const Statement& query) {
    return run({query}, [&](engine::Database& database) { return database.query(query.sql, query.values); });
}

void SqliteDatabase::beginExecuteQuery(Statement query, Action<std::optional<Rows>> answer) {
    // `self` keeps the database alive until the job is done, which requires that the object is
    // owned by a shared_ptr.
    Workers::run([self = shared_from_this(), query = std::move(query)] { return self->executeQuery(query); },
                 [answer = std::move(answer)](const JobResult<Rows>& rows) {
                     if (rows.error()) DebugConsole::log(*rows.error());
                     answer(rows.error() ? std::optional<Rows>() : *rows);
                 });
}

bool SqliteDatabase::executeNonQuery(const Statements& statements) {
    try {
        run(statements, [&](engine::Database& database) {
            // One transaction for the whole batch: an error in the third statement also undoes the
            // first two.
            database.transaction([&] {
                for (auto& [sql, values] : statements) database.run(sql, values);
            });
        });
        return true;
    } catch (const SqlError& error) {
        DebugConsole::log(name_ + " can't be written: " + error.what(), LogType::Error);
        tellPlayer(error);
        return false;
    }
}

void SqliteDatabase::beginExecuteNonQuery(Statements statements, Action<bool> answer) {
    Workers::run([self = shared_from_this(),
                  statements = std::move(statements)] { return self->executeNonQuery(statements); },
                 [answer = std::move(answer)](const JobResult<bool>& written) {
                     // The error is checked first, so the result is only read when there is one.
                     answer(!written.error() && *written);
                 });
}

}
