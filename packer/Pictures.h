// Puts pictures into common textures. Gives the texture of each picture and its place there, as fields of a sprite.
#pragma once

#include "engine/assets/Picture.h"
#include "packer/Work.h"

namespace packer {

std::vector<Data> packTogether(Work& work, const std::string& atlas,
                               const std::vector<engine::Picture>& pictures);

}
