// Tells what would stop the chain of offers in "offers.json", or sell something else than it says.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"
#include "packer/Problems.h"

namespace packer {

void checkChainOffers(const Files& files, const KnownNames& names, Problems& problems);

}
