#include "models/ingame/InGameHintNewModel.h"

#include "models/ingame/Places.h"

namespace game {

InGameHintNewModel::InGameHintNewModel(const JSONNode& json)
    : HintType(json["HintType"].AsInt() == BoosterHint ? BoosterHint : SimpleHint),
      Moves(json["Moves"].AsInt()), Message(json["Message"].Value()), Tag(json["Tag"].Value()),
      BoostIndex(json["BoostIndex"].AsInt()), IsFingerDisabled(json["ShowNextButton"].AsBool()),
      UnlockedCellPos(readPlaces(json["UnlockedCellPos"])),
      VisibleCellPos(readPlaces(json["VisibleCellPos"])) {}

JSONClass InGameHintNewModel::ToJson() const {
    JSONClass json;
    json["HintType"] = int(HintType);
    json["Moves"] = Moves;
    json["Message"] = Message;
    json["Tag"] = Tag;
    json["BoostIndex"] = BoostIndex;
    json["ShowNextButton"] = IsFingerDisabled; // the key is older than its meaning
    json["VisibleCellPos"] = writePlaces(VisibleCellPos);
    json["UnlockedCellPos"] = writePlaces(UnlockedCellPos);
    return json;
}

}
