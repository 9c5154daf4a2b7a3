// Looks through the constellations of the shipped parameters: their levels, their stars, and what these hold.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"

namespace packer {

void checkNightSky(const Files& files, const KnownNames& names, Problems& problems);

}
