// A hand. It comes from the middle of the screen, and presses with its fingertip.
#pragma once

#include "engine/ui/UiSkeleton.h"
#include "presentation/hints/HintPointer.h"

namespace game {

class FingerHint : public HintPointer {
public:
    Ref<UiSkeleton> hand; // knows the moves idle, press, vertical and horizontal
    int taps = 1;         // quickly one after the other
    double delayAfterShow = 0.35, delayAfterClick = 0.5, moveTime = 0.6, delayAfterMove = 0.3; // seconds

    static void describe(Describe<FingerHint>&);

protected:
    Steplet runClickAnim(Vec3 place) override { return runClicksAnim({place}); }
    Steplet runDragAnim(Vec3 from, Vec3 to) override;
    Steplet runClicksAnim(std::vector<Vec3> places) override;

    void put(Vec3 place);
    void move(const char* way) { hand->set(0, way, true); }
};

}
