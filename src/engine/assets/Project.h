// What content/project.yaml says about the game as a whole; the built-in asset "project".
#pragma once

#include "engine/assets/Assetlet.h"
#include "engine/base/OrderedMap.h"
#include "engine/base/Vec2.h"

namespace engine {

class Project : public Assetlet {
public:
    std::vector<std::string> scenes; // the first one starts the game
    OrderedMap<std::string, int> layers;
    std::vector<std::string> sortingLayers;
    Vec2 screen{1280, 720}; // the size for which the game is designed
    // Bundles that hold a folder of the built-in assets each, with the same paths.
    std::vector<std::string> portions;

    static void describe(Describe<Project>&);
};

}
