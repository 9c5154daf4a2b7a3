// The inner loops of the software painter, each over a row of pixels as Bitmap has them.
//
// They do four pixels at once, or eight where the processor can, and come to the same ones.
#pragma once

#include "engine/draw/Bitmap.h"
#include "engine/draw/Ink.h"

namespace engine::row {

// Multiplies the alpha of each pixel into its colour.
void multiplyAlpha(uint32_t* to, const uint32_t* from, int count);
// Lays `from` over `to`.
void lay(uint32_t* to, const uint32_t* from, int count, Ink ink);

// A straight walk through a picture: where the first pixel's centre lies and how far the next one is from it, in
// 1/65536 of a pixel.
struct Walk {
    int32_t u, v, du, dv;
};
// Reads pixels along the walk, each mixed from its four neighbours. The walk may leave the picture by half a
// pixel; a picture read this way has a border. Answers which pixels it has written; the others are empty.
Range read(uint32_t* to, const Bitmap& from, Walk walk, int count);

// Multiplies each pixel by an ink that runs evenly from one to the other; parts are 0..1, r g b a.
void shade(uint32_t* pixels, int count, const std::array<float, 4>& first, const std::array<float, 4>& step);

}
