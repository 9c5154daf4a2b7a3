// Tells what no single file shows: rows of the calendar for events that nobody has made or at times that don't exist, rewards at
// one mark, reminders of two events, and products of the parameters that aren't there.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"
#include "packer/Problems.h"

namespace packer {

void checkLiveEvents(const Files& files, const KnownNames& names, Problems& problems);

}
