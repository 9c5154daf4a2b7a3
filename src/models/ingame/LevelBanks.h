// The models of a running level: those of the level with their own ids, then the built-in ones that it doesn't name, which
// effects, bonuses and what grows on the board may need, under ids of their own.
#pragma once

#include "models/ingame/InGameModel.h"
#include "models/ingame/ModelBank.h"

namespace game {

std::shared_ptr<BlockModelBank> makeBlockModelBank(const InGameModel& level);
std::shared_ptr<ModelBank<CellModel>> makeCellModelBank(const InGameModel& level);

}
