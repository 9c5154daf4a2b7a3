// The two to four numbers of a version, to be compared: 1.9 is older than 1.10. One that is absent counts below every
// other, 0 included.
#pragma once

#include "core/game.h"

namespace game {

using VersionNumbers = std::array<int, 4>;

std::optional<VersionNumbers> versionNumbers(const std::string& version); // nothing when it is none

}
