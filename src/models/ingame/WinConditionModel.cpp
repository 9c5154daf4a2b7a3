/*
 * Describes the goals' fields for storing and editing, and reads and writes the lists of targets
 * that the descriptions leave out. Block and cell goals hold both a list and a single target;
 * reading brings the two together, so that levels with only the single one work like the others.
 * The progress bands are sampled as lines through evenly spaced points.
 */
#include "models/ingame/WinConditionModel.h"

#include "core/json/JSON.h"

namespace game {

DESCRIBE(WinConditionModel) {
    d.base<StoredModel>();
    d.field("Type", &WinConditionModel::type).tag(modelField, "type");
    d.field("Modifications", &WinConditionModel::modifications).tag(modelField, "udModifications");
    d.field("Required", &WinConditionModel::required).tag(modelField, "required");
    d.field("MinTargetProgress", &WinConditionModel::minTargetProgress)
        .tag(modelField, "minTargetProgress")
        .tag(ownRule, "yes");
    d.field("MaxTargetProgress", &WinConditionModel::maxTargetProgress)
        .tag(modelField, "maxTargetProgress")
        .tag(ownRule, "yes");
}
DESCRIBE(ScoreWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(elementType, "winConditionScoresOnStars");
    d.field("TargetScore", &ScoreWinConditionModel::targetScore).tag(modelField, "targetScore");
}
DESCRIBE(BlockWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(elementType, "get some block");
    d.field("TargetBlock", &BlockWinConditionModel::targetBlock).tag(modelField, "targetBlock");
    d.field("TargetBlockCount", &BlockWinConditionModel::targetBlockCount)
        .tag(modelField, "targetBlockCount");
}
DESCRIBE(CellWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(elementType, "get some cell");
    d.field("TargetCell", &CellWinConditionModel::targetCell).tag(modelField, "targetCell");
    d.field("TargetCellCount", &CellWinConditionModel::targetCellCount).tag(modelField, "targetCellCount");
}
// Differs from its base only by the element type, which tells making cells from clearing them in a
// stored level.
DESCRIBE(MakeCellWinConditionModel) {
    d.base<CellWinConditionModel>().creates<BaseModel>().tag(elementType, "make some cell");
}
DESCRIBE(TunnelWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(elementType, "passTheTunnel");
}

// Spreads the points evenly over 0 to 1 and draws straight lines between them. With 20 points, x =
// 0.5 gives place 9.5, halfway between points 9 and 10. At x = 1 the place is 19, and `high` is
// held at 19 too, so nothing is read beyond the end. An x outside the range takes the value at the
// nearer end.
float WinConditionModel::curve(const std::vector<float>& points, float x) {
    if (points.empty()) return 0;
    float place = std::clamp(x, 0.f, 1.f) * float(points.size() - 1);
    size_t low = size_t(place), high = std::min(low + 1, points.size() - 1);
    return points[low] + (points[high] - points[low]) * (place - float(low));
}

namespace {

// Older levels name a single target.
void readTargets(const JSONNode& json, const char* key, std::vector<int>& targets, int& first) {
    // `first` must already hold the single target when this is called. Without a list, a first of
    // 5 gives the targets {5}; the list [3, 8] sets first to 3. An empty list leaves no targets
    // and doesn't touch first. Anything else than a list throws.
    targets.clear();
    if (JSON::isNull(json, key)) {
        targets.push_back(first);
    } else {
        if (!json[key].isArray()) throw JSONError(std::string(key) + " is no list");
        for (const JSONNode& id : json[key].childs()) targets.push_back(id.asInt());
        if (!targets.empty()) first = targets.front();
    }
}

JSONArray toArray(const std::vector<int>& ids) {
    JSONArray array;
    for (int id : ids) array.add(id);
    return array;
}

}

void BlockWinConditionModel::fromJson(const JSONNode& json) {
    // The base goes first, because readTargets falls back on the targetBlock that the object holds
    // by then.
    WinConditionModel::fromJson(json);
    readTargets(json, "targetBlocks", targetBlocks, targetBlock);
}
void CellWinConditionModel::fromJson(const JSONNode& json) {
    WinConditionModel::fromJson(json);
    readTargets(json, "targetCells", targetCells, targetCell);
}

JSONClass BlockWinConditionModel::toJson(bool saveClassType) const {
    JSONClass json = WinConditionModel::toJson(saveClassType);
    // Code may have changed the list since it was read, so the single target is written from its
    // front. With an empty list the base's output stays as it is.
    if (!targetBlocks.empty()) json["targetBlock"] = targetBlocks.front();
    json["targetBlocks"] = toArray(targetBlocks);
    return json;
}
JSONClass CellWinConditionModel::toJson(bool saveClassType) const {
    JSONClass json = WinConditionModel::toJson(saveClassType);
    json["targetCells"] = toArray(targetCells);
    return json;
}

}
