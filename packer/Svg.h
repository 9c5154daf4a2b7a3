#pragma once

#include "engine/assets/Picture.h"

namespace packer {

// Draws an SVG picture with so many pixels for each of its units. Throws an Error when it can't be read.
engine::Picture drawSvg(const engine::Bytes& file, double scale);

}
