// A list of places on the board.
#pragma once

#include "core/game.h"
#include "engine/base/Ref.h"

namespace game {

class CellPosition;
using CellPositions = std::vector<Ref<CellPosition>>;

}
