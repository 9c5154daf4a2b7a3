// Closes on the first thing, lifts it over to its new place and opens.
#pragma once

#include "presentation/boosts/ToolView.h"

namespace game {

class GloveView : public ToolView {
public:
    static void describe(Describe<GloveView>&);

protected:
    const char* picture() const override { return "glove_open"; }
    Steplet act(CellPositions targets) override;
};

}
