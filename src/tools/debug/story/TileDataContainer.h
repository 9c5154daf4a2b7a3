// Marks a tile of the island.
#pragma once

#include "core/game.h"
#include "engine/base/Vec3.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TileDataContainer : public Scriptlet {
public:
    int x = 0, y = 0;
    Vec3 position; // in the world

    static void describe(Describe<TileDataContainer>&);
};

// Copies the numbers of the marked tile that is clicked on: "x: 12 y: 7".
class TileMaskData : public Scriptlet {
public:
    static void copyToClipboard(const TileDataContainer& tile);

    void onFrame() override;
    static void describe(Describe<TileMaskData>&);
};

}
