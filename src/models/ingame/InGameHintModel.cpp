#include "models/ingame/InGameHintModel.h"

#include "models/ingame/Places.h"

namespace game {

InGameHintModel::InGameHintModel(const JSONNode& json)
    : UnlockedCellPos(readPlaces(json["unlockedCells"])), HintMessage(json["message"].Value()),
      HintTag(json["tag"].Value()), MoveNumber(json["moves"].AsInt()),
      ShowNextButton(json["showNextButton"].AsBool()) {
    mask.cellPos = readPlaces(json["visibleCells"]);
    for (const JSONNode& index : json["unlockedBoosters"].Childs())
        mask.visibleBoostIndexes.push_back(index.AsInt());
}

JSONClass InGameHintModel::ToJson() const {
    JSONClass json;
    json["moves"] = MoveNumber;
    json["tag"] = HintTag;
    json["message"] = HintMessage;
    json["visibleCells"] = writePlaces(mask.cellPos);
    json["unlockedCells"] = writePlaces(UnlockedCellPos);
    JSONArray boosters;
    for (int index : mask.visibleBoostIndexes) boosters.Add(index);
    json["unlockedBoosters"] = boosters;
    json["showNextButton"] = ShowNextButton;
    return json;
}

std::vector<std::string> InGameHintModel::UnlockedSkillNames() const {
    std::vector<std::string> names;
    for (int index : mask.visibleBoostIndexes)
        if (index >= 0 && index < int(std::size(BoosterNames))) names.push_back(BoosterNames[index]);
    return names;
}

InGameHintNewModel InGameHintModel::ToNew() const {
    InGameHintNewModel hint;
    hint.Moves = MoveNumber;
    hint.Message = HintMessage;
    hint.Tag = HintTag;
    hint.BoostIndex = 0;
    hint.UnlockedCellPos = UnlockedCellPos;
    hint.VisibleCellPos = mask.cellPos;
    return hint;
}

}
