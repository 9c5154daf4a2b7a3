// Puts pictures side by side into a few large ones. Each gets a rim that repeats its edge, so that nothing of its
// neighbours shows when it is drawn smaller or larger.
#pragma once

#include "engine/assets/Picture.h"

namespace packer {

class Sheets {
public:
    struct Place {
        size_t sheet = 0;
        int x = 0, y = 0; // of the lower left corner
    };
    explicit Sheets(const std::vector<engine::Picture>& pictures);

    std::vector<engine::Picture> sheets;
    std::vector<Place> places; // in the order of the pictures
};

}
