// The block models of a running level: those of the level with their own ids, then the built-in ones that it doesn't
// name, which effects and bonuses may need, under ids of their own.
#pragma once

#include "models/ingame/InGameModel.h"
#include "models/ingame/ModelBank.h"

namespace game {

std::shared_ptr<BlockModelBank> makeBlockModelBank(const InGameModel& level);

}
