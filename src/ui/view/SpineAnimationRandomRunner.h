// Shows itself with one of several moves, and then does whatever comes to its mind.
#pragma once

#include "ui/view/SpineAnimationRunner.h"

namespace game {

class SpineAnimationRandomRunner : public SpineAnimationRunner {
public:
    // By chance: of a number from 0 to 1 the last one whose delay reaches it, else the first.
    std::vector<AnimData> showAnimations;
    float showDelay = 0.5f; // seconds of real time

    static void describe(Describe<SpineAnimationRandomRunner>&);

protected:
    Steplet start() override;
    void onAssetLoaded() override;
    void onAnimationComplete(const TrackEntry& entry) override;

private:
    const AnimData* chooseShow() const;
};

}
