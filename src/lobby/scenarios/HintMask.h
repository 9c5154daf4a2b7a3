// Dims the screen but for some holes with round, soft edges.
#pragma once

#include "core/game.h"
#include "engine/ui/Graphic.h"

namespace game {

class HintMask : public Graphic {
public:
    std::vector<Rect> holes; // in its own space; what lies in them is wholly seen but for the corners

    static void describe(Describe<HintMask>&);

protected:
    void paint(Brush& brush, const Colour& shown) override;
};

}
