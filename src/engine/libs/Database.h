// A connection to one SQLite file.
//
//   Database db = Database::open(path);
//   db.run("update resources set count = ? where id = ?", 5, id);
//   for (const Row& row : db.query("select * from levels where id > ?", 10)) show(row["name"]);
//
// Every value goes in through a `?`, never through the text. All operations throw SqlError. A connection
// serves any thread, but one at a time; callers hold the lock.
#pragma once

#include "engine/libs/Rows.h"

#include <filesystem>

struct sqlite3;

namespace engine {

class Database {
public:
    // Makes an empty file when there is none.
    static Database open(const std::filesystem::path& file);

    // One statement. Gives the number of rows that it changed.
    template<class... Args> int run(std::string_view sql, const Args&... args) {
        return run(sql, std::vector<Value>{Value(args)...});
    }
    int run(std::string_view sql, const std::vector<Value>& args);

    template<class... Args> Rows query(std::string_view sql, const Args&... args) {
        return query(sql, std::vector<Value>{Value(args)...});
    }
    Rows query(std::string_view sql, const std::vector<Value>& args);

    void runAll(std::string_view script); // statements divided by semicolons

    // Keeps all changes of the job or, when it throws, none.
    void transaction(const std::function<void()>& job);

private:
    class Statement;
    struct Close {
        void operator()(sqlite3* db) const;
    };

    Database() = default;

    std::unique_ptr<sqlite3, Close> db_;
};

}
