// What the people of the island walk on.
#pragma once

#include "lobby/field/FieldTiles.h"

namespace game {

class IGround {
public:
    virtual ~IGround() = default;
    virtual char groundAt(TileLight tile) const = 0; // the letter of FieldTiles
};

}
