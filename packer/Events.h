// The events of clips and states: each [seconds, Operation] or [seconds, Operation, argument].
#pragma once

#include "packer/Work.h"

namespace packer {

Data packEvents(Work& work, const std::vector<Source>& events);

}
