// The colours of the blocks, for what flies and bursts beside them.
#pragma once

#include "core/game.h"
#include "engine/base/Colour.h"

namespace game {

Colour colourOf(int linkBit); // of the blocks that match by it

}
