// Tells what is no JSON in the parameters and in other tables in shipped/, and their keys that no code reads, as they are
// misspelt: each that is read stands in quotes in src/, beside the content, or is a number or the name of a resource. Without
// that folder all are fine.
#pragma once

#include "packer/Files.h"
#include "packer/KnownNames.h"
#include "packer/Problems.h"

namespace packer {

void checkKeys(const Files& files, const KnownNames& known, Problems& problems);

}
