// The level could be won with a tool that the player has: with few moves left and one thing missing, its button lights up,
// and the place where it would do. Goes on a node of the level; found nothing, it keeps quiet.
#pragma once

#include "level/session/FMInGameCycleController.h"
#include "presentation/boosts/BoostButton.h"

namespace game {

class InGameUseBoostHintController : public Scriptlet {
public:
    static constexpr int showStep = 3;        // moves left
    static constexpr double startTime = 2;    // seconds of thinking
    std::string resourceName = "boostHammer"; // of the tool, which hits one place

    Ref<CellPosition> target() const; // where one hit wins, or none

    void onStart() override;
    static void describe(Describe<InGameUseBoostHintController>&);

private:
    void onStartStep();
    void wait();
    void showHint();
    void hideHint();
    bool isFinishedAt(const CellPosition& position, const WinCondition& goal) const;
    bool isCaughtWithout(const CellPosition& position, const WinCondition& goal) const;

    Ref<FMInGameCycleController> session_;
    Ref<BoostButton> button_;
    Tween wait_;
    Lock others_; // no swap is hinted at meanwhile
    bool isShown_ = false;
};

}
