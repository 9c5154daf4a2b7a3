#pragma once

#include "packer/Work.h"

namespace packer {

// The events of clips and states: each [seconds, Operation] or [seconds, Operation, argument].
Data packEvents(Work& work, const std::vector<Source>& events);

}
