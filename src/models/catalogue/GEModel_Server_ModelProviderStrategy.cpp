/*
 * Adds to the reading and writing of the base class what it leaves to do for the server: the board
 * of a level or selector, the lobby data of a selector, and the removal of links to nothing. In
 * both directions the base class works first, and its result is then completed.
 */
#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

namespace {

constexpr const char *boardKey = "ingame_data", *lobbyKey = "lobby_data";

// A missing board is no fault and gives null; one that is there but can't be read throws.
std::shared_ptr<InGameModel> readBoard(const JSONNode& modelJson) {
    JSONNode json = modelJson[boardKey];
    if (JSON::isNull(json)) return nullptr;
    // The board may be a text with JSON in it, as convertModelInJson() writes it, or JSON itself.
    auto board = InGameModelJsonStrategy::read(json.isData() ? JSONNode::parse(json.value()) : json);
    if (!board) throw Error("the board of " + modelJson["name"].value() + " can't be read");
    return board;
}

}

std::shared_ptr<BaseModel> GEModel_Server_ModelProviderStrategy::parseJson(const JSONNode& modelJson,
                                                                           const Type& modelType,
                                                                           const Value& arg) const {
    auto model = GEModelJsonModelProviderStrategy::parseJson(modelJson, modelType, arg);
    if (auto* level = dynamic_cast<LvlModel*>(model.get())) level->setInGame(readBoard(modelJson));
    if (auto* selector = dynamic_cast<InGameSelectorModel*>(model.get())) {
        selector->setInGame(readBoard(modelJson));
        if (JSONNode lobby = modelJson[lobbyKey]; lobby.isObject())
            selector->setLobbyDataString(lobby.toString());
    }
    // The cast isn't checked, so modelType has to be a kind of GEModel.
    static_cast<GEModel&>(*model).setStatus(GEModel::GEMStatus::Actual);
    return model;
}

JSONNode GEModel_Server_ModelProviderStrategy::convertModelInJson(const BaseModel& model) const {
    JSONNode json = GEModelJsonModelProviderStrategy::convertModelInJson(model);
    // An id below 0, such as -1, loses its key; 0 stays.
    for (const char* link :
         {"season_id", "episode_id", "prev_episode_id", "product_id", "prev_level_id", "level_id"})
        if (json.containsKey(link) && json[link].asInt() < 0) json.remove(link);
    auto* level = dynamic_cast<const LvlModel*>(&model);
    auto* selector = dynamic_cast<const InGameSelectorModel*>(&model);
    auto board = level ? level->inGame() : selector ? selector->inGame() : nullptr;
    if (!board) return json;
    json[boardKey] = InGameModelJsonStrategy::write(*board).toString();
    if (selector) {
        // Made anew from the board, so that the two texts written here agree; the one set by
        // parseJson() isn't used.
        LobbyData lobby;
        lobby.update(*board);
        json[lobbyKey] = lobby.toJson().toString();
    }
    return json;
}

}
