#pragma once

#include "presentation/boosts/ToolView.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

// Draws back and strikes around the end of its handle.
class HammerView : public ToolView {
public:
    static void describe(Describe<HammerView>&);

protected:
    const char* picture() const override { return "hammer"; }
    Steplet act(CellPositions targets) override;

private:
    void swing(float degrees);

    Vec3 grip_; // the end of its handle
    BoardEffects effects_{nullptr};
};

}
