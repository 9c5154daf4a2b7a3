// Asks for something that a hand shows: a swap, a tap on a bonus or a place, or a tool beside the board. It goes once that is
// done. Its button ends the hints of the level.
#pragma once

#include "level/boosts/Boost.h"
#include "presentation/hints/InGameHintBlob.h"
#include "presentation/hints/SpineFingerHint.h"

namespace game {

class RuxaInGameHintBlob : public InGameHintBlob {
public:
    struct SpecialHint { // a picture that comes with the hints of this level, counted from 1
        int level = 0;
        Ref<SceneNode> hintPortrait, hintLandscape; // for narrow screens, for wide ones

        static void describe(Describe<SpecialHint>&);
    };
    std::vector<SpecialHint> specialHints;
    Ref<SceneNode> specialHintsParent;

    Ref<FingerHint> finger;          // taps
    Ref<SpineFingerHint> swapFinger; // swaps

    void init(const InGameHintNewModel& hint, const Ref<FMInGameCycleController>& session,
              std::vector<Ref<SceneNode>> widgets) override;
    std::vector<Rect> pointers() const override;
    void hide() override;
    void onSkipBtnClick();
    void clickOnHint(); // for what lies below the words: ends it, unless the player means the board

    // The board may have come out otherwise than the author of the hint thought; nobody must be caught in it.
    static bool checkPossibleMove(const InGameHintNewModel& hint, const FMInGameCycleController& session);

    void onFrame() override;
    static void describe(Describe<RuxaInGameHintBlob>&);

protected:
    void point() override;

private:
    static bool asksForSwap(const InGameHintNewModel& hint) {
        return hint.hintType == InGameHintNewModel::SimpleHint && hint.unlockedCellPos.size() == 2;
    }
    void showSwap();
    void addSpecialHint();
    void lockDoubleTaps();
    void teach(const Boost& boost);
    void onBoostActivate(const Ref<Boost>& boost);
};

}
