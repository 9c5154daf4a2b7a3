#pragma once

#include "engine/base/Bytes.h"
#include "packer/Room.h"

namespace packer {

// As an .ogg file, which comes back with exactly as many samples.
engine::Bytes encodeVorbis(const StereoSound& sound);

}
