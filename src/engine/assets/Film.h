// A packed video: pictures that follow each other, and what is heard with them. The packer makes it of a .video.yaml.
#pragma once

#include "engine/base/Bytes.h"

namespace engine {

struct Film {
    double framesPerSecond = 12;
    std::vector<Bytes> pictures; // each a .jpg or .png file
    Bytes sound;                 // an .ogg or .wav file, or nothing

    double length() const { return double(pictures.size()) / framesPerSecond; } // seconds

    Bytes write() const;
    static Film read(std::span<const uint8_t> bytes); // throws DamagedData for anything else
};

}
