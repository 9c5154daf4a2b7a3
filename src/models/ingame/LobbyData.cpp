/*
 * Condenses a level into the few values the lobby needs and carries them through JSON. update
 * computes them from a loaded level, toJson stores them and parseJson reads them back, also from
 * an older form. In update a goal for blocks or cells adds to both fullTargets and targets or to
 * neither, so the two lists stay in step, while score goals go to stars.
 */
#include "models/ingame/LobbyData.h"

#include "core/log/DebugConsole.h"

namespace game {

// Such a goal is the whole board, whatever number the level has for it.
static int amountOf(const CellWinConditionModel& goal, const InGameModel& inGame) {
    // For a goal to make cells, counts the places that have cells but none of the wanted ones. If
    // 80 places have cells and 5 of them hold a wanted one already, the amount is 75.
    if (!dynamic_cast<const MakeCellWinConditionModel*>(&goal)) return goal.targetCellCount;
    return int(std::ranges::count_if(inGame.cellPositionModels, [&](auto& position) {
        auto isMade = [&](int id) { return std::ranges::count(goal.targetCells, id) > 0; };
        return !position->cellStack.empty() && std::ranges::none_of(position->cellStack, isMade);
    }));
}

void LobbyData::update(const InGameModel& inGame) {
    *this = {};
    isEmpty = false;
    attempts = inGame.attempts;
    for (auto& goal : inGame.winConditionModels) {
        std::vector<Target> all;
        if (auto* blocks = dynamic_cast<BlockWinConditionModel*>(goal.get())) {
            // Ids the level has no block for are passed over, and a goal left with no block at all
            // adds nothing. One with two known blocks and a count of 20 gives a row of two targets
            // in fullTargets, each with 20, and a single target in targets.
            for (int id : blocks->targetBlocks)
                if (auto block = inGame.getBlockModelByID(id))
                    all.push_back({block->view, blocks->targetBlockCount});
            auto main = inGame.getBlockModelByID(blocks->targetBlock);
            if (!all.empty()) targets.push_back({main ? main->view : "", blocks->targetBlockCount});
        } else if (auto* cells = dynamic_cast<CellWinConditionModel*>(goal.get())) {
            if (auto cell = InGameModel::byId(inGame.cellBank, cells->targetCell))
                all.push_back({cell->view, amountOf(*cells, inGame)});
            // Copies the target, because all is moved into fullTargets below.
            targets.insert(targets.end(), all.begin(), all.end());
        } else if (auto* score = dynamic_cast<ScoreWinConditionModel*>(goal.get())) {
            stars.push_back(score->targetScore);
        }
        if (!all.empty()) fullTargets.push_back(std::move(all));
    }
    for (auto& resource : inGame.gameResourceModels) {
        if (dynamic_cast<StepsInGameResourceModel*>(resource.get()))
            resources.push_back({"moves", resource->startAmount()});
        if (dynamic_cast<TimesInGameResourceModel*>(resource.get()))
            resources.push_back({"times", resource->startAmount()});
    }
}

namespace {

JSONClass targetsToJson(const std::vector<LobbyData::Target>& targets) {
    JSONClass json;
    for (auto& target : targets) json[target.targetView] = target.targetAmount;
    return json;
}

std::vector<LobbyData::Target> readTargets(const JSONNode& json) {
    std::vector<LobbyData::Target> targets;
    for (auto& [view, amount] : json.members()) targets.push_back({view, amount.asInt()});
    return targets;
}

}

JSONClass LobbyData::toJson() const {
    JSONClass json, full;
    // The keys count from 1, as in target1 and target2. parseJson goes through the children
    // without looking at these keys.
    for (size_t i = 0; i < fullTargets.size(); ++i)
        full["target" + std::to_string(i + 1)] = targetsToJson(fullTargets[i]);
    json["fullTargets"] = full;
    json["targets"] = targetsToJson(targets);
    JSONArray stars, resources;
    // Scores and amounts of resources are stored as strings, while attempts stays a number.
    for (int score : this->stars) stars.add(std::to_string(score));
    for (auto& resource : this->resources) {
        JSONClass one;
        one["type"] = resource.type;
        one["amount"] = std::to_string(resource.amount);
        resources.add(one);
    }
    json["stars"] = stars;
    json["resources"] = resources;
    json["attempts"] = attempts;
    return json;
}

void LobbyData::parseJson(const std::string& text) {
    // Set even for an empty text, which then leaves the other fields as they are.
    isEmpty = false;
    if (text.empty()) return;
    JSONNode json = JSONNode::parse(text);
    auto has = [&](const char* field) {
        if (json.containsKey(field)) return true;
        DebugConsole::log(std::string("lobbyData json doesn't has ") + field + " field", LogType::Warning);
        return false;
    };
    // Targets, stars and resources are read in this order, and the first one missing ends the
    // reading. What comes after it keeps its value as well, even if the text has it.
    if (!has("targets")) return;
    fullTargets.clear();
    for (const JSONNode& full : json["fullTargets"].childs()) fullTargets.push_back(readTargets(full));
    targets = readTargets(json["targets"]);
    if (!has("stars")) return;
    // Cleared only once the field is known to be there, so that a missing one doesn't lose the old
    // values.
    stars.clear();
    for (const JSONNode& score : json["stars"].childs()) stars.push_back(score.asInt());
    if (!has("resources")) return;
    resources.clear();
    for (const JSONNode& resource : json["resources"].childs())
        resources.push_back({resource["type"].value(), resource["amount"].asInt()});
    if (json.containsKey("attempts")) {
        attempts = json["attempts"].asInt();
    } else if (json.containsKey("difficultLevel")) { // the older form
        int difficulty = json["difficultLevel"].asInt();
        // Difficulties from 7 up become 10 attempts, 5 and 6 become 5, and lower ones 1.
        attempts = difficulty >= 7 ? 10 : difficulty >= 5 ? 5 : 1;
    } else {
        DebugConsole::log("lobbyData json doesn't has attempts or difficultLevel field", LogType::Warning);
    }
}

}
