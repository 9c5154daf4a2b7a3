// A hand that shows a swap on the board itself: it pulls one block over, the other one comes back, and what they would match
// lights up. It lets go as soon as the player touches the screen.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "presentation/hints/FingerHint.h"

namespace game {

class SpineFingerHint : public FingerHint {
public:
    double swapTime = 0.45, rest = 0.35; // seconds: of a slide, and before it goes back

    void showDrag(const Ref<FMInGameCycleController>& session, const CellPosition& first,
                  const CellPosition& second);

    void onDestroy() override { onHide(); }
    static void describe(Describe<SpineFingerHint>&);

protected:
    Steplet runDragAnim(Vec3 from, Vec3 to) override;
    void onHide() override;

private:
    void findOthers(const CellPosition& first, const CellPosition& second);
    void showSwapped(float share);
    bool isInTheWay() const;

    Ref<FMInGameCycleController> session_;
    LifeRef<Block> first_, second_;
    std::vector<LifeRef<Block>> others_; // that they would match
    Vec2 way_;                           // from the first to the second, in the world
};

}
