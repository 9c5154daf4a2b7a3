// What cut-scenes change on the island; core/eventbus/GameEvents.h says how it is told.
#pragma once

#include "core/game.h"
#include "engine/base/Describe.h"

namespace game {

// It has changed a thing of the island.
struct TileSet {
    static constexpr const char* eventName = "SetTile";
    std::string type = "IsoActionEvent", isoActionEventType = "SetTile", isoObjectName, isoObjectStateName;
    static void describe(Describe<TileSet>&);
};

// It has one built.
struct BuildOrdered {
    static constexpr const char* eventName = "BuildObject";
    std::string type = "IsoActionEvent", isoActionEventType = "BuildObject", isoObjectName,
                isoObjectStateName;
    static void describe(Describe<BuildOrdered>&);
};

}
