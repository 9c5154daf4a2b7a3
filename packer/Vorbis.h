// As an .ogg file, which comes back with exactly as many samples.
#pragma once

#include "engine/base/Bytes.h"
#include "packer/Room.h"

namespace packer {

engine::Bytes encodeVorbis(const StereoSound& sound);

}
