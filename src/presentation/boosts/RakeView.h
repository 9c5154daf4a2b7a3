// Comes down a column and then along a row, its teeth ahead, and leaves furrows in the sand.
#pragma once

#include "presentation/boosts/ToolView.h"
#include "presentation/looks/BoardEffects.h"

namespace game {

class RakeView : public ToolView {
public:
    static void describe(Describe<RakeView>&);

protected:
    const char* picture() const override { return "rake"; }
    void follow() override;
    Steplet act(CellPositions targets) override;

private:
    Steplet sweep(CellPositions line, Vec3 way, float degrees, double enters, double seconds);
    void scratch(const Ref<CellPosition>& position);
    void tilt(float degrees);

    BoardEffects effects_{nullptr};
    int note_ = 0;
    float degrees_ = 0;
};

}
