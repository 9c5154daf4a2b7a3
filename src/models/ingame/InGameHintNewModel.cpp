/*
 * Reads and writes tutorial hints in their newer form, with the cell lists going through the
 * shared helpers for places.
 */
#include "models/ingame/InGameHintNewModel.h"

#include "models/ingame/Places.h"

namespace game {

// A type number other than BoosterHint is read as SimpleHint. Neither this nor toJson touches
// isSkipable, which is true after reading.
InGameHintNewModel::InGameHintNewModel(const JSONNode& json)
    : hintType(json["HintType"].asInt() == BoosterHint ? BoosterHint : SimpleHint),
      moves(json["Moves"].asInt()), message(json["Message"].value()), tag(json["Tag"].value()),
      boostIndex(json["BoostIndex"].asInt()), isFingerDisabled(json["ShowNextButton"].asBool()),
      unlockedCellPos(readPlaces(json["UnlockedCellPos"])),
      visibleCellPos(readPlaces(json["VisibleCellPos"])) {}

JSONClass InGameHintNewModel::toJson() const {
    JSONClass json;
    json["HintType"] = int(hintType);
    json["Moves"] = moves;
    json["Message"] = message;
    json["Tag"] = tag;
    json["BoostIndex"] = boostIndex;
    json["ShowNextButton"] = isFingerDisabled; // the key is older than its meaning
    json["VisibleCellPos"] = writePlaces(visibleCellPos);
    json["UnlockedCellPos"] = writePlaces(unlockedCellPos);
    return json;
}

}
