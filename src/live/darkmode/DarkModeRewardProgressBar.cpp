/*
 * Shows progress through a constellation in levels, with its rewards standing along the bar at the
 * level counts that earn them. Rewards are copies of two hidden blueprints, kept by level count,
 * and a tap on one opens or closes the shared blob. The final reward, or a visible progress, has
 * to be set before middle rewards are added, because their positions are measured against the
 * final level count.
 */
#include "live/darkmode/DarkModeRewardProgressBar.h"

#include "engine/ui/Button.h"

namespace game {

DESCRIBE(DarkModeRewardProgressBar) {
    using B = DarkModeRewardProgressBar;
    d.base<Scriptlet>();
    d.field("progressBar", &B::progressBar);
    d.field("middleRewardRef", &B::middleRewardRef);
    d.field("finalRewardRef", &B::finalRewardRef);
    d.field("progressStartPosition", &B::progressStartPosition);
    d.field("progressEndPosition", &B::progressEndPosition);
    d.field("rewardBlob", &B::rewardBlob);
}

void DarkModeRewardProgressBar::onCreate() {
    // The blueprints are only copied from by add(), so they are never shown themselves.
    for (auto& blueprint : {middleRewardRef, finalRewardRef})
        if (blueprint) blueprint->node()->setActive(false);
    if (rewardBlob) rewardBlob->hide();
}

void DarkModeRewardProgressBar::setupProgress(int currentCompletedLvl, int finalRewardLvlCounts) {
    // Equal start and end values make updateProgress() set the bar at once, without a motion.
    animateSetupProgress(currentCompletedLvl, currentCompletedLvl, finalRewardLvlCounts);
}

void DarkModeRewardProgressBar::animateSetupProgress(int lastCompletedLvl, int currentCompletedLvl,
                                                     int finalRewardLvlCounts) {
    if (rewardBlob) rewardBlob->hide();
    // Forgotten along with the hidden blob, or the next tap on that reward would count as closing
    // it.
    explained_ = {};
    updateProgress(lastCompletedLvl, currentCompletedLvl, finalRewardLvlCounts);
}

void DarkModeRewardProgressBar::updateProgress(int lastCompletedLvl, int currentCompletedLvl,
                                               int finalRewardLvlCounts) {
    // The start value decides, so the last step can still be seen: 3 to 4 of 4 plays, while 4 to 4
    // hides the bar.
    bool isSeen = lastCompletedLvl < finalRewardLvlCounts && progressBar;
    node()->setActive(isSeen);
    if (!isSeen) return;
    finalRewardLvlCounts_ = finalRewardLvlCounts;
    progressBar->setMaxValue(finalRewardLvlCounts);
    if (lastCompletedLvl == currentCompletedLvl)
        progressBar->setCurrentAbsoluteValue(currentCompletedLvl);
    else
        progressBar->animateInAbsoluteValues(lastCompletedLvl, currentCompletedLvl);
}

void DarkModeRewardProgressBar::clearRewards() {
    for (auto& [levels, reward] : rewards_) destroy(reward->node());
    rewards_.clear();
}

void DarkModeRewardProgressBar::addMiddleReward(int lvlCount, const std::shared_ptr<ProductModel>& product) {
    add(middleRewardRef, lvlCount, product);
}
void DarkModeRewardProgressBar::setupFinalReward(int lvlCount, const std::shared_ptr<ProductModel>& product) {
    // Stored before add(), which needs it to place this very reward.
    finalRewardLvlCounts_ = lvlCount;
    add(finalRewardRef, lvlCount, product);
}

void DarkModeRewardProgressBar::add(const Ref<DarkModeRewardView>& blueprint, int lvlCount,
                                    const std::shared_ptr<ProductModel>& product) {
    // The first reward at a level count stays; clearRewards() has to come before a new set.
    if (!blueprint || !product || rewards_.contains(lvlCount)) return;
    auto view = instantiate(blueprint->node(), blueprint->node()->parent())->get<DarkModeRewardView>();
    view->setup(product, lvlCount);
    view->updatePosition(progressStartPosition->localPosition().xy(),
                         progressEndPosition->localPosition().xy(), finalRewardLvlCounts_);
    // A view without a button is still shown, but can't be tapped.
    if (auto button = view->node()->get<Button>())
        button->onClick.add({this, [this, view] { toggleBlob(view); }});
    rewards_[lvlCount] = view;
}

Ref<DarkModeRewardView> DarkModeRewardProgressBar::rewardAt(int lvlCount) const {
    auto found = rewards_.find(lvlCount);
    return found == rewards_.end() ? nullptr : found->second;
}

void DarkModeRewardProgressBar::toggleBlob(const Ref<DarkModeRewardView>& reward) {
    if (!rewardBlob) return;
    // A tap on the explained reward closes the blob; a tap on another moves it there.
    bool isShown = explained_ != reward;
    explained_ = isShown ? reward : nullptr;
    if (!isShown) return rewardBlob->hide();
    rewardBlob->show(reward->node()->position(), *reward->productModel());
}

}
