/*
 * Reads and writes tutorial hints in their older form and turns them into the newer one. Visible
 * cells and boosters are kept in the mask, while the JSON holds them beside the other keys.
 */
#include "models/ingame/InGameHintModel.h"

#include "models/ingame/Places.h"

namespace game {

InGameHintModel::InGameHintModel(const JSONNode& json)
    : unlockedCellPos(readPlaces(json["unlockedCells"])), hintMessage(json["message"].value()),
      hintTag(json["tag"].value()), moveNumber(json["moves"].asInt()),
      showNextButton(json["showNextButton"].asBool()) {
    mask.cellPos = readPlaces(json["visibleCells"]);
    for (const JSONNode& index : json["unlockedBoosters"].childs())
        mask.visibleBoostIndexes.push_back(index.asInt());
}

JSONClass InGameHintModel::toJson() const {
    JSONClass json;
    json["moves"] = moveNumber;
    json["tag"] = hintTag;
    json["message"] = hintMessage;
    json["visibleCells"] = writePlaces(mask.cellPos);
    json["unlockedCells"] = writePlaces(unlockedCellPos);
    JSONArray boosters;
    for (int index : mask.visibleBoostIndexes) boosters.add(index);
    json["unlockedBoosters"] = boosters;
    json["showNextButton"] = showNextButton;
    return json;
}

std::vector<std::string> InGameHintModel::unlockedSkillNames() const {
    std::vector<std::string> names;
    // Indexes outside the table are passed over here but stay in the mask, so toJson still writes
    // them.
    for (int index : mask.visibleBoostIndexes)
        if (index >= 0 && index < int(std::size(boosterNames))) names.push_back(boosterNames[index]);
    return names;
}

// The message, tag, move and both cell lists are carried over. The mask's boosters and
// showNextButton are not, and the type stays at its default, SimpleHint.
InGameHintNewModel InGameHintModel::toNew() const {
    InGameHintNewModel hint;
    hint.moves = moveNumber;
    hint.message = hintMessage;
    hint.tag = hintTag;
    hint.boostIndex = 0;
    hint.unlockedCellPos = unlockedCellPos;
    hint.visibleCellPos = mask.cellPos;
    return hint;
}

}
