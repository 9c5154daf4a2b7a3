// Draws back, strikes around the end of its handle, and bounces off.
#pragma once

#include "presentation/boosts/ToolView.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class HammerView : public ToolView {
public:
    static void describe(Describe<HammerView>&);

protected:
    const char* picture() const override { return "hammer"; }
    Steplet act(CellPositions targets) override;

private:
    void swing(float degrees);
    void shatter(const LifeRef<Block>& block) const;

    Vec3 grip_; // the end of its handle
    BoardEffects effects_{nullptr};
};

}
