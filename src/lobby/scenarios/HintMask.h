// Dims the screen but for some holes.
#pragma once

#include "core/game.h"
#include "engine/ui/Graphic.h"

namespace game {

class HintMask : public Graphic {
public:
    std::vector<Rect> holes; // in its own space

    static void describe(Describe<HintMask>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
};

}
