#pragma once

#include "presentation/hints/HintPointer.h"

namespace game {

// A hand. Its node's place is that of the fingertip.
class FingerHint : public HintPointer {
public:
    double delayAfterShow = 0.35, delayAfterClick = 0.5, moveTime = 0.6, delayAfterMove = 0.3; // seconds

    static void describe(Describe<FingerHint>&);

protected:
    Steplet runClickAnim(Vec3 place) override { return runClicksAnim({place}); }
    Steplet runDragAnim(Vec3 from, Vec3 to) override;
    Steplet runClicksAnim(std::vector<Vec3> places) override;

private:
    void put(Vec3 place);
    void tap();
};

}
