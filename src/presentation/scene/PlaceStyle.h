// What suits a background. The folders are below resources.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"
#include "presentation/looks/ElementLooks.h"

namespace game {

class PlaceStyle : public Scriptlet {
public:
    std::string track = "level_beach"; // of the music
    std::string frame =
        "board/"; // the board's: border_… around it, cell_a and cell_b in turn below the blocks
    std::string flowers = "board/"; // flowers_…: what grows or lies on the frame
    std::vector<ElementLook> looks; // of things on the board that look different here

    static void describe(Describe<PlaceStyle>&);
};

}
