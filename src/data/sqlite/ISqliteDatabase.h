// One of the game's databases, from any thread. Values go in through a `?`, never through the text.
//
//   auto db = SqliteDatabaseManager::getDatabase(DBFileNames::gems);
//   for (auto& row : db->executeQuery({"select name from levels where id > ?", {10}})) show(row["name"]);
//
// A database that is shipped with the game only holds what can be had again: when the player's copy is missing or
// damaged, the shipped one takes its place. All others belong to the player and are never replaced.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/libs/Rows.h"

namespace game {

class ISqliteDatabase {
public:
    struct Statement {
        std::string sql;
        std::vector<Value> values = {};
    };
    using Statements = std::vector<Statement>;

    virtual ~ISqliteDatabase() = default;

    virtual Rows executeQuery(const Statement& query) = 0; // throws SqlError
    // The same beside the main thread. An error is logged and answered with nothing.
    virtual void beginExecuteQuery(Statement query, Action<std::optional<Rows>> answer) = 0;

    // All statements have taken effect, or none and the answer is false. The player is told of a full disk.
    [[nodiscard]] virtual bool executeNonQuery(const Statements& statements) = 0;
    // The same beside the main thread. Batches that run at the same time take effect in any order.
    virtual void beginExecuteNonQuery(Statements statements, Action<bool> answer) = 0;

    // Puts the shipped file in the place of the player's copy. False: the copy is as it was.
    virtual bool reCopyDatabase() = 0;
    // Whether that also happens to a damaged copy. At first it does.
    virtual void setRecopyMode(bool isAllowed) = 0;
};

}
