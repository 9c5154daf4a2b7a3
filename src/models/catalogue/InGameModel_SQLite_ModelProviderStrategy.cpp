/*
 * Reads and writes boards as table rows of id, name, JSON text and season id. A load asks the
 * player's table first and turns to the database in the app's bundle when that gives no row, or
 * one that can't be read; both go through the same query and the same reader. A save runs nothing
 * itself: it returns the statements in the order in which they have to be executed.
 */
#include "models/catalogue/InGameModel_SQLite_ModelProviderStrategy.h"

#include "core/files/FileUtils.h"
#include "core/json/JSON.h"
#include "core/log/DebugConsole.h"
#include "data/sqlite/DBFileNames.h"
#include "engine/libs/Database.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

namespace {

// One unreadable row fails the whole list with an Error instead of being skipped. loadModels
// relies on that to notice damage in the player's table.
ModelList readBoards(const Rows& rows) {
    ModelList models;
    for (const Row& row : rows) {
        auto text = row["data"].to<std::string>();
        auto model = JSON::isWhole(text) ? InGameModelJsonStrategy::read(JSONNode::parse(text)) : nullptr;
        if (!model) throw Error("the board " + row["name"].to<std::string>() + " can't be read");
        // The column wins over what the text has set. If it tests false, the model keeps the
        // seasonId that it has after reading.
        if (row["seasonId"]) model->seasonId = row["seasonId"].to<int>();
        models.push_back(model);
    }
    return models;
}

}

ModelList InGameModel_SQLite_ModelProviderStrategy::loadModels(const Type&, ISqliteDatabase& db,
                                                               const std::string& tableName,
                                                               const Value& selectorName) const {
    // A table name can't be bound as a parameter in SQL, so it is part of the text; the selector's
    // name is bound.
    ISqliteDatabase::Statement query{"select name, data, seasonId from " + tableName + " where name = ?",
                                     {selectorName}};
    try {
        if (auto boards = readBoards(db.executeQuery(query)); !boards.empty()) return boards;
    } catch (const Error& error) {
        DebugConsole::log(std::string("the shipped board is taken: ") + error.what(), LogType::Warning);
    }
    // Reached both after an error and after an empty result. Without a shipped database the answer
    // is an empty list, but an unreadable shipped board throws to the caller.
    if (!FileUtils::exist(DBFileNames::adaptivityLevels, FileUtils::StorageType::bundle)) return {};
    auto shipped = engine::Database::open(FileUtils::getBundlePathToFile(DBFileNames::adaptivityLevels));
    return readBoards(shipped.query(query.sql, query.values));
}

BaseSQLiteModelProviderStrategy::Statements InGameModel_SQLite_ModelProviderStrategy::prepareModels(
    const ModelList& models, const std::string& tableName, bool isDeletion) const {
    Statements statements;
    for (auto& model : models) {
        auto& board = static_cast<const InGameModel&>(*model);
        // The old row goes first, so that saving a board again replaces it. It is found by name,
        // so a row with another id goes as well. Two boards give four statements, or two if
        // isDeletion is set.
        statements.push_back({"delete from " + tableName + " where name = ?", {board.name}});
        if (isDeletion) continue;
        statements.push_back(
            {"insert into " + tableName + " (id, name, data, seasonId) values (?, ?, ?, ?)",
             {board.id, board.name, InGameModelJsonStrategy::write(board).toString(), board.seasonId}});
    }
    return statements;
}

}
