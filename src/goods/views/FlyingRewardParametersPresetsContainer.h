// How rewards fly, by name.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/Curve.h"

namespace game {

struct FlyingRewardParametersPreset {
    std::string presetName;
    int copies = 1;      // of one reward, at most
    float delay = 0.07f; // seconds from one thing to the next
    float flyTime = 0.8f;
    float deflection = 0; // how far the way is bent, in units of the world
    Curve flyCurve{{0, 0, 0, 0}, {1, 1, 0, 0}};
    float scaleTo = 1; // at its end, times the size of where it lands
    Curve scaleCurve{{0, 0, 0, 0}, {1, 1, 2, 2}};
    std::string landingSound = {};

    static void describe(Describe<FlyingRewardParametersPreset>&);
};

class FlyingRewardParametersPresetsContainer
    : public SingletonAssetlet<FlyingRewardParametersPresetsContainer> {
public:
    std::vector<FlyingRewardParametersPreset> presets;

    const FlyingRewardParametersPreset* getPreset(const std::string& name) const; // null: there is none
    static void describe(Describe<FlyingRewardParametersPresetsContainer>&);
};

}
