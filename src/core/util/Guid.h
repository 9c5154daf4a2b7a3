// A new unique text: 36 characters, lower-case hexadecimal digits in groups of 8-4-4-4-12. From any thread.
#pragma once

#include "core/game.h"

namespace game {

std::string newGuid();

}
