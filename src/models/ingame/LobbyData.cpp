#include "models/ingame/LobbyData.h"

#include "core/log/DebugConsole.h"

namespace game {

void LobbyData::Update(const InGameModel& inGame) {
    *this = {};
    IsEmpty = false;
    Attempts = inGame.Attempts;
    for (auto& goal : inGame.WinConditionModels) {
        std::vector<Target> all;
        if (auto* blocks = dynamic_cast<BlockWinConditionModel*>(goal.get())) {
            for (int id : blocks->TargetBlocks)
                if (auto block = inGame.GetBlockModelByID(id))
                    all.push_back({block->View, blocks->TargetBlockCount});
            auto main = inGame.GetBlockModelByID(blocks->TargetBlock);
            if (!all.empty()) Targets.push_back({main ? main->View : "", blocks->TargetBlockCount});
        } else if (auto* cells = dynamic_cast<CellWinConditionModel*>(goal.get())) {
            if (auto cell = InGameModel::ById(inGame.CellBank, cells->TargetCell))
                all.push_back({cell->View, cells->TargetCellCount});
            Targets.insert(Targets.end(), all.begin(), all.end());
        } else if (auto* score = dynamic_cast<ScoreWinConditionModel*>(goal.get())) {
            Stars.push_back(score->TargetScore);
        }
        if (!all.empty()) FullTargets.push_back(std::move(all));
    }
    for (auto& resource : inGame.GameResourceModels) {
        if (dynamic_cast<StepsInGameResourceModel*>(resource.get()))
            Resources.push_back({"moves", resource->StartAmount()});
        if (dynamic_cast<TimesInGameResourceModel*>(resource.get()))
            Resources.push_back({"times", resource->StartAmount()});
    }
}

namespace {

JSONClass toJson(const std::vector<LobbyData::Target>& targets) {
    JSONClass json;
    for (auto& target : targets) json[target.TargetView] = target.TargetAmount;
    return json;
}

std::vector<LobbyData::Target> readTargets(const JSONNode& json) {
    std::vector<LobbyData::Target> targets;
    for (auto& [view, amount] : json.Members()) targets.push_back({view, amount.AsInt()});
    return targets;
}

}

JSONClass LobbyData::ToJson() const {
    JSONClass json, full;
    for (size_t i = 0; i < FullTargets.size(); ++i)
        full["target" + std::to_string(i + 1)] = toJson(FullTargets[i]);
    json["fullTargets"] = full;
    json["targets"] = toJson(Targets);
    JSONArray stars, resources;
    for (int score : Stars) stars.Add(std::to_string(score));
    for (auto& resource : Resources) {
        JSONClass one;
        one["type"] = resource.Type;
        one["amount"] = std::to_string(resource.Amount);
        resources.Add(one);
    }
    json["stars"] = stars;
    json["resources"] = resources;
    json["attempts"] = Attempts;
    return json;
}

void LobbyData::ParseJson(const std::string& text) {
    IsEmpty = false;
    if (text.empty()) return;
    JSONNode json = JSONNode::Parse(text);
    auto has = [&](const char* field) {
        if (json.ContainsKey(field)) return true;
        DebugConsole::Log(std::string("lobbyData json doesn't has ") + field + " field", LogType::Warning);
        return false;
    };
    if (!has("targets")) return;
    FullTargets.clear();
    for (const JSONNode& full : json["fullTargets"].Childs()) FullTargets.push_back(readTargets(full));
    Targets = readTargets(json["targets"]);
    if (!has("stars")) return;
    Stars.clear();
    for (const JSONNode& score : json["stars"].Childs()) Stars.push_back(score.AsInt());
    if (!has("resources")) return;
    Resources.clear();
    for (const JSONNode& resource : json["resources"].Childs())
        Resources.push_back({resource["type"].Value(), resource["amount"].AsInt()});
    if (json.ContainsKey("attempts")) {
        Attempts = json["attempts"].AsInt();
    } else if (json.ContainsKey("difficultLevel")) { // the older form
        int difficulty = json["difficultLevel"].AsInt();
        Attempts = difficulty >= 7 ? 10 : difficulty >= 5 ? 5 : 1;
    } else {
        DebugConsole::Log("lobbyData json doesn't has attempts or difficultLevel field", LogType::Warning);
    }
}

}
