#pragma once

#include "core/game.h"

namespace game {

// The one that was probably meant by a misspelt word; empty when none comes near.
std::string nearestWord(const std::string& word, const std::vector<std::string>& words);

}
