// Drawings as pictures.
#pragma once

#include "engine/assets/Picture.h"
#include "engine/base/Vec2.h"

namespace packer {

struct Drawing {
    engine::Picture picture;
    engine::Vec2 origin; // the point 0 0 of its units: 0..1 from the lower left
};

// Draws an SVG picture with so many pixels for each of its units. Throws an Error when it can't be read.
Drawing drawSvg(const engine::Bytes& file, double scale);

}
