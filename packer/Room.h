// The small room in which all instruments play.
#pragma once

#include "packer/Filter.h"

namespace packer {

struct StereoSound {
    Samples left, right;
};

// The small room in which all instruments play: what it throws back of a sound.
StereoSound echoOf(Samples sent);

}
