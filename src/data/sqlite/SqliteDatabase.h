// Opens its file for each operation, and closes it again: between them the file may be replaced.
#pragma once

#include "data/sqlite/ISqliteDatabase.h"

namespace engine {
class Database;
class SqlError;
}

namespace game {

class SqliteDatabase : public ISqliteDatabase, public std::enable_shared_from_this<SqliteDatabase> {
public:
    explicit SqliteDatabase(std::string name) : name_(std::move(name)) {}

    Rows executeQuery(const Statement& query) override;
    void beginExecuteQuery(Statement query, Action<std::optional<Rows>> answer) override;
    bool executeNonQuery(const Statements& statements) override;
    void beginExecuteNonQuery(Statements statements, Action<bool> answer) override;
    bool reCopyDatabase() override;
    void setRecopyMode(bool isAllowed) override { isRecopyAllowed_ = isAllowed; }

private:
    template<class Job> auto run(const Statements& statements, Job job);
    bool isRepairable(const SqlError& error, const Statements& statements) const;
    bool copyShipped();

    const std::string name_;
    std::mutex mutex_; // held during each operation
    std::atomic<bool> isRecopyAllowed_ = true;
};

}
