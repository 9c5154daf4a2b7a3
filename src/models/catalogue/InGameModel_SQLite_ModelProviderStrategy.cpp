#include "models/catalogue/InGameModel_SQLite_ModelProviderStrategy.h"

#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

ModelList InGameModel_SQLite_ModelProviderStrategy::loadModels(const Type&, ISqliteDatabase& db,
                                                               const std::string& tableName,
                                                               const Value& selectorName) const {
    ModelList models;
    for (const Row& row : db.executeQuery(
             {"select name, data, seasonId from " + tableName + " where name = ?", {selectorName}})) {
        auto model = InGameModelJsonStrategy::read(JSONNode::parse(row["data"].to<std::string>()));
        if (!model) throw Error("the board " + row["name"].to<std::string>() + " can't be read");
        if (row["seasonId"]) model->seasonId = row["seasonId"].to<int>();
        models.push_back(model);
    }
    return models;
}

BaseSQLiteModelProviderStrategy::Statements InGameModel_SQLite_ModelProviderStrategy::prepareModels(
    const ModelList& models, const std::string& tableName, bool isDeletion) const {
    Statements statements;
    for (auto& model : models) {
        auto& board = static_cast<const InGameModel&>(*model);
        statements.push_back({"delete from " + tableName + " where name = ?", {board.name}});
        if (isDeletion) continue;
        statements.push_back(
            {"insert into " + tableName + " (id, name, data, seasonId) values (?, ?, ?, ?)",
             {board.id, board.name, InGameModelJsonStrategy::write(board).toString(), board.seasonId}});
    }
    return statements;
}

}
