// How a thing or a person of the island was at a moment: to put it back later.
#pragma once

#include "core/game.h"
#include "engine/base/Describe.h"
#include "engine/base/Vec3.h"

namespace game {

struct StateSave {
    std::string objectName = {};
    int objectStateInd = 0; // of a thing; its name counts first
    std::string objectStateName = {};
    Vec3 position = {}, rotation = {}, size{1, 1, 1}; // of a person
    bool enabled = false;
    static void describe(Describe<StateSave>&);
};

}
