#include "models/ingame/WinConditionModel.h"

#include "core/json/JSON.h"

namespace game {

DESCRIBE(WinConditionModel) {
    d.base<StoredModel>();
    d.field("Type", &WinConditionModel::Type).tag(ModelField, "type");
    d.field("Modifications", &WinConditionModel::Modifications).tag(ModelField, "udModifications");
    d.field("Required", &WinConditionModel::Required).tag(ModelField, "required");
    d.field("MinTargetProgress", &WinConditionModel::MinTargetProgress)
        .tag(ModelField, "minTargetProgress")
        .tag(OwnRule, "yes");
    d.field("MaxTargetProgress", &WinConditionModel::MaxTargetProgress)
        .tag(ModelField, "maxTargetProgress")
        .tag(OwnRule, "yes");
}
DESCRIBE(ScoreWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(ElementType, "winConditionScoresOnStars");
    d.field("TargetScore", &ScoreWinConditionModel::TargetScore).tag(ModelField, "targetScore");
}
DESCRIBE(BlockWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(ElementType, "get some block");
    d.field("TargetBlock", &BlockWinConditionModel::TargetBlock).tag(ModelField, "targetBlock");
    d.field("TargetBlockCount", &BlockWinConditionModel::TargetBlockCount)
        .tag(ModelField, "targetBlockCount");
}
DESCRIBE(CellWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(ElementType, "get some cell");
    d.field("TargetCell", &CellWinConditionModel::TargetCell).tag(ModelField, "targetCell");
    d.field("TargetCellCount", &CellWinConditionModel::TargetCellCount).tag(ModelField, "targetCellCount");
}
DESCRIBE(MakeCellWinConditionModel) {
    d.base<CellWinConditionModel>().creates<BaseModel>().tag(ElementType, "make some cell");
}
DESCRIBE(TunnelWinConditionModel) {
    d.base<WinConditionModel>().creates<BaseModel>().tag(ElementType, "passTheTunnel");
}

float WinConditionModel::curve(const std::vector<float>& points, float x) {
    if (points.empty()) return 0;
    float place = std::clamp(x, 0.f, 1.f) * float(points.size() - 1);
    size_t low = size_t(place), high = std::min(low + 1, points.size() - 1);
    return points[low] + (points[high] - points[low]) * (place - float(low));
}

namespace {

// Older levels name a single target.
void readTargets(const JSONNode& json, const char* key, std::vector<int>& targets, int& first) {
    targets.clear();
    if (JSON::IsNull(json, key)) {
        targets.push_back(first);
    } else {
        if (!json[key].IsArray()) throw JSONError(std::string(key) + " is no list");
        for (const JSONNode& id : json[key].Childs()) targets.push_back(id.AsInt());
        if (!targets.empty()) first = targets.front();
    }
}

JSONArray toArray(const std::vector<int>& ids) {
    JSONArray array;
    for (int id : ids) array.Add(id);
    return array;
}

}

void BlockWinConditionModel::FromJson(const JSONNode& json) {
    WinConditionModel::FromJson(json);
    readTargets(json, "targetBlocks", TargetBlocks, TargetBlock);
}
void CellWinConditionModel::FromJson(const JSONNode& json) {
    WinConditionModel::FromJson(json);
    readTargets(json, "targetCells", TargetCells, TargetCell);
}

JSONClass BlockWinConditionModel::ToJson(bool saveClassType) const {
    JSONClass json = WinConditionModel::ToJson(saveClassType);
    if (!TargetBlocks.empty()) json["targetBlock"] = TargetBlocks.front();
    json["targetBlocks"] = toArray(TargetBlocks);
    return json;
}
JSONClass CellWinConditionModel::ToJson(bool saveClassType) const {
    JSONClass json = WinConditionModel::ToJson(saveClassType);
    json["targetCells"] = toArray(TargetCells);
    return json;
}

}
