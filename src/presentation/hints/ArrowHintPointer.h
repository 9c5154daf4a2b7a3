// An arrow that points at its target from the middle of the screen. It nods by itself.
#pragma once

#include "presentation/hints/HintPointer.h"

namespace game {

class ArrowHintPointer : public HintPointer {
public:
    void showBeside(const Rect& target); // in the world: its tip lies within the edge

    static void describe(Describe<ArrowHintPointer>&);

protected:
    Steplet runClickAnim(Vec3 place) override;
    Steplet runDragAnim(Vec3 from, Vec3 to) override;
    Steplet runClicksAnim(std::vector<Vec3> places) override;

private:
    void turnTo(Vec2 way);
};

}
