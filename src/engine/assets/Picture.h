// The pixels behind textures, drawn texts and screenshots. Like everything on the screen they count from the lower
// left: (x, y) is pixels()[y * width + x].
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

struct Pixel {
    uint8_t r = 0, g = 0, b = 0, a = 0; // alpha isn't multiplied in

    friend bool operator==(const Pixel&, const Pixel&) = default;
};

class Picture {
public:
    Picture() = default;
    Picture(int width, int height); // wholly transparent

    // Reads .png, .jpg and other common files; absent when it is none. Any thread.
    static std::optional<Picture> fromFile(std::span<const uint8_t> bytes);
    Bytes toPng() const;

    int width = 0, height = 0; // set when it is made; for reading

    std::vector<Pixel>& pixels() { return pixels_; }
    const std::vector<Pixel>& pixels() const { return pixels_; }
    Picture cut(int left, int bottom, int width, int height) const; // transparent where it reaches beyond

    // After changes of pixels: makes them seen.
    void apply();
    // Names the pixels as last applied: no other picture, and no other state of this one, has the same stamp.
    uint64_t stamp() const { return stamp_; }

private:
    std::vector<Pixel> pixels_;
    uint64_t stamp_ = 0;
};

}
