#pragma once

#include "packer/Files.h"
#include "packer/Problems.h"

namespace packer {

// Tells what no single file shows: rows of the calendar for events that nobody has made, and rewards at one mark.
void checkLiveEvents(const Files& files, Problems& problems);

}
