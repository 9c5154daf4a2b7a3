// Looks through the special offers of the shipped parameters.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"
#include "packer/Problems.h"

namespace packer {

void checkSpecialOffers(const Files& files, const KnownNames& names, Problems& problems);

}
