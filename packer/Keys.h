// Tells the keys of the parameters and of other tables in shipped/ that no code reads, as they are misspelt: each that is
// read stands in quotes in src/, beside the content. Where there is no code, all are fine.
#pragma once

#include "packer/Files.h"
#include "packer/Problems.h"

namespace packer {

void checkKeys(const Files& files, Problems& problems);

}
