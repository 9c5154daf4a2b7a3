// Lets a part of the conversation's screen come from a side, and go back there.
#pragma once

#include "dialogue/ui/screen/AlphaDialogueTween.h"
#include "engine/base/Curve.h"
#include "engine/base/Vec3.h"

namespace game {

class SlideDialogueTween : public AlphaDialogueTween {
public:
    Vec3 way;                                // from its place to where it can't be seen
    Curve curve = Curve::linear(0, 0, 1, 1); // of the way back to its place

    void onCreate() override;
    static void describe(Describe<SlideDialogueTween>&);

protected:
    bool canShow() override;
    float shown() const override { return share_; }
    void show(float share) override;

private:
    float share_ = 0;
    Vec3 shift_; // from its place, as it is now
};

}
