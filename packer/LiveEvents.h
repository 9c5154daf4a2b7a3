// Tells what no single file shows: rows of the calendar for events that nobody has made, rewards at one mark, and products
// of the parameters that aren't there.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"
#include "packer/Problems.h"

namespace packer {

void checkLiveEvents(const Files& files, const KnownNames& names, Problems& problems);

}
