/*
 * Compares conveyer belts and converts them to and from JSON by hand, as they don't build on
 * StoredModel.
 */
#include "models/ingame/InGameConveyerModel.h"

namespace game {

DESCRIBE(InGameConveyerModel) { d.base<BaseModel>().creates<BaseModel>(); }

bool InGameConveyerModel::equals(const BaseModel& other) const {
    if (!BaseModel::equals(other)) return false;
    // The cast relies on the base check above having turned away other classes.
    auto& belt = static_cast<const InGameConveyerModel&>(other);
    return conveyerName == belt.conveyerName && conveyerColor == belt.conveyerColor &&
           conveyerNodes == belt.conveyerNodes;
}

// A belt has no id in level files.
JSONClass InGameConveyerModel::toJson(bool) const {
    JSONClass json;
    json["conveyerName"] = conveyerName;
    json["conveyerColor"] = int(conveyerColor);
    // Index -1 appends. A belt without nodes leaves the key out, which reads back as an empty
    // list.
    for (const Node& node : conveyerNodes) {
        JSONClass place;
        place["nodeCol"] = node.col;
        place["nodeRow"] = node.row;
        json["conveyerNodes"][-1] = place;
    }
    return json;
}

void InGameConveyerModel::fromJson(const JSONNode& json) {
    conveyerName = json["conveyerName"].value();
    // Clamped into the enum, so 9 becomes Yellow and -1 becomes Red.
    conveyerColor = Color(std::clamp(json["conveyerColor"].asInt(), 0, int(Color::Yellow)));
    conveyerNodes.clear();
    for (const JSONNode& node : json["conveyerNodes"].childs())
        conveyerNodes.push_back({node["nodeCol"].asInt(), node["nodeRow"].asInt()});
}

}
