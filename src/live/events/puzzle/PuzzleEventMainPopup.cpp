#include "live/events/puzzle/PuzzleEventMainPopup.h"

#include "core/i18n/Localization.h"
#include "engine/base/Awaited.h"
#include "engine/motion/Tween.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(PuzzleEventMainPopup) {
    using P = PuzzleEventMainPopup;
    d.base<SinglePlayerEventMainPopup>();
    d.field("puzzles", &P::puzzles);
    d.field("levelsProgress", &P::levelsProgress);
    d.field("chip", &P::chip);
    d.field("boxes", &P::boxes);
    d.field("playLabel", &P::playLabel);
    d.field("rewardBlueprint", &P::rewardBlueprint);
    d.field("finalTutorial", &P::finalTutorial);
    d.field("startDelay", &P::startDelay);
    d.field("tweenTime", &P::tweenTime);
}

void PuzzleEventMainPopup::objectiveInit(const PopupArguments& arguments) {
    SinglePlayerEventMainPopup::objectiveInit(arguments);
    ePuzzle_ = singleEvent().as<PuzzleEvent>();
    if (!ePuzzle_) return;
    finalTutorial->setup(ePuzzle_);
    setPopupView();
}

void PuzzleEventMainPopup::setPopupView() {
    int shown = ePuzzle_->lastShownLevel();
    for (int i = 0; i < int(puzzles.size()); ++i) puzzles[size_t(i)]->setActive(i < shown);
    for (int i = 0; i < int(levelsProgress.size()); ++i)
        i < shown ? levelsProgress[size_t(i)]->setAsPassed() : levelsProgress[size_t(i)]->setAsLevel();
    int next = ePuzzle_->lastRewardedLevel(); // what the box behind it holds is seen
    for (size_t i = 0; i < boxes.size() && i < ePuzzle_->subRewards.size(); ++i) {
        auto& reward = ePuzzle_->subRewards[i];
        bool isTaken = reward.levelProgress <= ePuzzle_->lastRewardedLevel();
        boxes[i]->show(reward.product(), !isTaken && next == ePuzzle_->lastRewardedLevel());
        if (isTaken)
            boxes[i]->openIt(false);
        else
            next = reward.levelProgress;
    }
    placeChip(shown);
    bool isWhole = ePuzzle_->levelsProgress() >= ePuzzle_->maxProgress();
    playLabel->text = Localization::get(isWhole || ePuzzle_->isFinished() ? "good" : "find_piece");
}

// At the end it lies beside the last level.
void PuzzleEventMainPopup::placeChip(int level) {
    auto& point = levelsProgress[std::min(size_t(std::max(0, level)), levelsProgress.size() - 1)];
    chip->setLocalPosition(point->node()->localPosition());
}

void PuzzleEventMainPopup::onPopupAppeared() {
    SinglePlayerEventMainPopup::onPopupAppeared();
    if (ePuzzle_) keepBusy(playAnimations());
}

Steplet PuzzleEventMainPopup::playAnimations() {
    int last = int(puzzles.size());
    for (int shown = ePuzzle_->lastShownLevel(); shown < ePuzzle_->levelsProgress() && shown < last;
         ++shown) {
        co_yield playChip(shown, shown + 1);
        co_yield playPuzzle(shown);
        ePuzzle_->setLastShownLevel(shown + 1);
    }
    co_yield playBoxes();
    if (!isOver() && ePuzzle_->levelsProgress() >= last) finalTutorial->run();
}

Steplet PuzzleEventMainPopup::playChip(int from, int to) {
    co_yield RealSeconds{startDelay};
    levelsProgress[size_t(from)]->setAsPassed();
    Tween::scale(levelsProgress[size_t(from)]->levelPassed, 1, 0.4).from(1.5f).ease(Ease::OutBack).realTime();
    AudioManager::instance()->soundController().play("buoy_lights");
    if (to >= int(levelsProgress.size())) co_return;
    Tween::moveLocal(chip, levelsProgress[size_t(to)]->node()->localPosition(), tweenTime)
        .ease(Ease::InOutSine)
        .realTime();
    co_yield RealSeconds{tweenTime};
}

// It falls in, turned a little, and settles.
Steplet PuzzleEventMainPopup::playPuzzle(int piece) {
    constexpr double fall = 0.35;
    auto& puzzle = puzzles[size_t(piece)];
    puzzle->setActive(true);
    Tween::scale(puzzle, 1, fall).from(1.8f).ease(Ease::InQuad).realTime();
    Tween::alpha(puzzle, 1, fall * 0.6).from(0).realTime();
    Tween::rotateLocal(puzzle, {}, fall + 0.15).from(Vec3(0, 0, 8)).ease(Ease::OutBack).realTime();
    co_yield RealSeconds{fall};
    AudioManager::instance()->soundController().play("photo_piece");
    co_yield RealSeconds{0.4};
}

Steplet PuzzleEventMainPopup::playBoxes() {
    while (auto reward = ePuzzle_->dueReward()) {
        int mark = reward->levelProgress;
        auto box = size_t(reward - ePuzzle_->subRewards.data());
        if (box < boxes.size()) boxes[box]->openIt();
        Awaited<> end;
        ePuzzle_->showCurrentReward(rewardBlueprint, end);
        co_yield end;
        if (ePuzzle_->lastRewardedLevel() < mark) co_return; // it can't be paid now
        if (box + 1 < boxes.size() && !boxes[box + 1]->bubble->isActive()) boxes[box + 1]->toggleBubble();
    }
}

bool PuzzleEventMainPopup::onPlayButtonClicked() {
    if (isBusy()) return false;
    bool isPlayable = ePuzzle_ && ePuzzle_->levelToPlay();
    if (isPlayable)
        ePuzzle_->runNextLevel();
    else
        onCloseButton();
    return isPlayable;
}

}
