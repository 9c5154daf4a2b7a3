// All that a level's board can be painted with, in the groups of the palette: every element that has a look, and a brush for each
// line of a level's text that names places.
#pragma once

#include "core/game.h"
#include "engine/assets/Sprite.h"

namespace game {

struct Ware {
    std::string name; // as BoardBrush takes it
    Ref<Sprite> picture;
    float angle = 0;       // in degrees
    std::string word = {}; // over the picture, where that isn't enough
    std::string help = {}; // of a line's brush: what it does, and how
    float lift = 0;        // by such a share of its height, for a thing at the picture's lower edge
};

struct WareGroup {
    std::string name;
    size_t shown; // the others are folded away
    std::vector<Ware> wares = {};
};

// `own`: pictures of the editor itself, by their names.
std::vector<WareGroup> allWares(const std::map<std::string, Ref<Sprite>>& own);

}
