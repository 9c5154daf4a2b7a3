// One thing on the list, from the game's parameters:
//
//   {"el": [{"greenBlock": 40}, {"yellowBlock": 40}], "p": "cascade_3"}     {"lvl": 2, "p": …}     {"streak": 2, "p": …}
#pragma once

#include "core/json/JSONNode.h"

namespace game {

enum class CascadeTargetTypes { el, lvl, streak }; // bursting blocks, won levels, won levels in a row

struct TargetSettings {
    TargetSettings(int stage,
                   const JSONNode& parameter); // throws BadValue when nothing has to be done for it

    bool counts(const std::string& view) const { return std::ranges::find(block, view) != block.end(); }

    int stage;
    CascadeTargetTypes type = CascadeTargetTypes::el;
    std::vector<std::string> block; // views, for the first kind
    std::vector<int> count;         // of each of them, or one number
    int totalCount = 0;
    std::string reward;                     // its product
    std::optional<std::string> stageTarget; // the views joined; absent for the other kinds
};

}
