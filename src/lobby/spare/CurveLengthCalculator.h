// Measures along a chain of key points.
#pragma once

#include "lobby/spare/LobbyCurveKP.h"

namespace game {

class CurveLengthCalculator : public Scriptlet {
public:
    Ref<LobbyCurveKP> startKP;
    int partitionOrder = 4; // how often each curve is halved

    const std::vector<Ref<LobbyCurveKP>>& curvesList() const { return curvesList_; }
    float length(const std::array<Vec2, 4>& curve) const; // of a cubic one, from its first point to its last

    void onCreate() override;
    static void describe(Describe<CurveLengthCalculator>&);

private:
    std::vector<Ref<LobbyCurveKP>> curvesList_;
};

}
