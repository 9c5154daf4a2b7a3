// Opens its file for each operation, and closes it again: between them the file may be replaced.
#pragma once

#include "data/sqlite/ISqliteDatabase.h"

namespace engine {
class Database;
}

namespace game {

class SqliteDatabase : public ISqliteDatabase, public std::enable_shared_from_this<SqliteDatabase> {
public:
    explicit SqliteDatabase(std::string name) : name_(std::move(name)) {}

    Rows executeQuery(const Statement& query) override;
    bool executeNonQuery(const Statements& statements) override;
    void beginExecuteNonQuery(Statements statements, Action<bool> answer) override;
    bool reCopyDatabase() override;

private:
    template<class Job> auto run(Job job);
    bool copyShipped();

    const std::string name_;
    std::mutex mutex_; // held during each operation
};

}
