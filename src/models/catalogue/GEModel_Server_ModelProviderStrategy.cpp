#include "models/catalogue/GEModel_Server_ModelProviderStrategy.h"

#include "core/json/JSON.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/ingame/InGameModelJsonStrategy.h"

namespace game {

namespace {

constexpr const char *boardKey = "ingame_data", *lobbyKey = "lobby_data";

std::shared_ptr<InGameModel> readBoard(const JSONNode& modelJson) {
    JSONNode json = modelJson[boardKey];
    if (JSON::IsNull(json)) return nullptr;
    auto board = InGameModelJsonStrategy::Read(json.IsData() ? JSONNode::Parse(json.Value()) : json);
    if (!board) throw Error("the board of " + modelJson["name"].Value() + " can't be read");
    return board;
}

}

std::shared_ptr<BaseModel> GEModel_Server_ModelProviderStrategy::ParseJson(const JSONNode& modelJson,
                                                                           const Type& modelType,
                                                                           const Value& arg) const {
    auto model = GEModelJsonModelProviderStrategy::ParseJson(modelJson, modelType, arg);
    if (auto* level = dynamic_cast<LvlModel*>(model.get())) level->SetInGame(readBoard(modelJson));
    if (auto* selector = dynamic_cast<InGameSelectorModel*>(model.get())) {
        selector->SetInGame(readBoard(modelJson));
        if (JSONNode lobby = modelJson[lobbyKey]; lobby.IsObject())
            selector->SetLobbyDataString(lobby.ToString());
    }
    static_cast<GEModel&>(*model).SetStatus(GEModel::GEMStatus::Actual);
    return model;
}

JSONNode GEModel_Server_ModelProviderStrategy::ConvertModelInJson(const BaseModel& model) const {
    JSONNode json = GEModelJsonModelProviderStrategy::ConvertModelInJson(model);
    for (const char* link :
         {"season_id", "episode_id", "prev_episode_id", "product_id", "prev_level_id", "level_id"})
        if (json.ContainsKey(link) && json[link].AsInt() < 0) json.Remove(link);
    auto* level = dynamic_cast<const LvlModel*>(&model);
    auto* selector = dynamic_cast<const InGameSelectorModel*>(&model);
    auto board = level ? level->InGame() : selector ? selector->InGame() : nullptr;
    if (!board) return json;
    json[boardKey] = InGameModelJsonStrategy::Write(*board).ToString();
    if (selector) {
        LobbyData lobby;
        lobby.Update(*board);
        json[lobbyKey] = lobby.ToJson().ToString();
    }
    return json;
}

}
