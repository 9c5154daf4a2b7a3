// A level that lies in a text file of its own.
#pragma once

#include "models/ingame/InGameModel.h"

namespace game {

std::shared_ptr<InGameModel> readBoard(const std::string& path); // a level text; throws what is wrong with it

}
