#pragma once

#include "presentation/boosts/ToolView.h"

namespace game {

// Comes down a column and then along a row, its teeth ahead.
class RakeView : public ToolView {
public:
    static void describe(Describe<RakeView>&);

protected:
    const char* picture() const override { return "rake"; }
    void follow() override;
    Steplet act(CellPositions targets) override;

private:
    Steplet sweep(CellPositions line, Vec3 way, float degrees, double enters, double seconds);

    int note_ = 0;
};

}
