// What the game's parameters say of free rewards: the parcels of the day, boxes from the sea and ranks. Tells what can't be
// given.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"

namespace packer {

void checkFreeRewards(const Files& files, const KnownNames& names, Problems& problems);

}
