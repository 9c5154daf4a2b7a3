// The photograph and the way beside it. After a win the boat goes on, a piece falls into its place, and a box opens if one was
// reached. Then the button plays the next level.
#pragma once

#include "live/events/framework/EventGift.h"
#include "live/events/framework/SinglePlayerEventMainPopup.h"
#include "live/events/framework/TutorialPopupController.h"
#include "live/events/puzzle/PuzzleEvent.h"
#include "live/events/puzzle/PuzzleLevelPoint.h"

namespace game {

class PuzzleEventMainPopup : public SinglePlayerEventMainPopup {
public:
    std::vector<Ref<SceneNode>> puzzles; // the pieces, in the order in which they come
    std::vector<Ref<PuzzleLevelPoint>> levelsProgress;
    Ref<SceneNode> chip;               // the boat
    std::vector<Ref<EventGift>> boxes; // one for each reward
    Ref<Label> playLabel;
    Ref<SceneNode> rewardBlueprint;             // a PopupRewardObject
    Ref<TutorialPopupController> finalTutorial; // once the photograph is whole
    double startDelay = 0.5, tweenTime = 0.9;   // of the boat's way, in seconds

    void objectiveInit(const PopupArguments& arguments) override;
    bool onPlayButtonClicked() override;
    static void describe(Describe<PuzzleEventMainPopup>&);

protected:
    void onPopupAppeared() override;

private:
    void setPopupView(); // as it was seen last
    void placeChip(int level);
    Steplet playAnimations();
    Steplet playChip(int from, int to);
    Steplet playPuzzle(int piece);
    Steplet playBoxes();

    Ref<PuzzleEvent> ePuzzle_;
};

}
