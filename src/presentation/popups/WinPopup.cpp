/*
 * Plays the end of a won level in two stages. setUpWinPopup() fills the texts and holds the reward
 * back from the counters, and playWinAnim() lets the star fall, counts the gold and shows the
 * rest. Either button then calls sendReward(), which jumps to the end of that animation and lets
 * the reward fly once. After that the popup closes, or the next level's targets open and their
 * outcome decides isNextLvlRequest_.
 */
#include "presentation/popups/WinPopup.h"

#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/views/FlyingRewardAnimation.h"
#include "level/session/IGameSceneLoader.h"
#include "models/config/HardLvlController.h"
#include "models/ingame/InGameModel.h"
#include "presentation/Events.h"
#include "presentation/hud/LevelNameLabel.h"
#include "presentation/looks/LevelSounds.h"
#include "presentation/popups/INextLevelOffer.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(WinPopup) {
    d.base<VexelUIPopup>();
    d.field("title", &WinPopup::title);
    d.field("goldImages", &WinPopup::goldImages);
    d.field("showGold", &WinPopup::showGold);
    d.field("rewardTag", &WinPopup::rewardTag);
    d.field("rays", &WinPopup::rays);
    d.field("starMain", &WinPopup::starMain);
    d.field("filmButton", &WinPopup::filmButton);
    d.field("coinArt", &WinPopup::coinArt);
    d.field("nextLevelButton", &WinPopup::nextLevelButton);
    d.field("tapToContinueButton", &WinPopup::tapToContinueButton);
    d.field("confetti", &WinPopup::confetti);
    d.field("otherReward", &WinPopup::otherReward);
    d.field("counters", &WinPopup::counters);
    d.field("starFallTime", &WinPopup::starFallTime);
    d.field("countTime", &WinPopup::countTime);
    d.call("onNextLvlButton", &WinPopup::onNextLvlButton);
}

// Comes before showRewards() and multiplyReward(), which build on the level, the title and the
// amounts set here.
void WinPopup::setUpWinPopup(std::shared_ptr<LvlModel> currentLvl, int rewardForLevel, int fromShow) {
    currentLvl_ = std::move(currentLvl);
    rewardForLevel_ = rewardForLevel;
    fromShow_ = fromShow;
    auto shownName = Scenes::find<LevelNameLabel>(Inactive::Include); // the board's signs have gone
    title->text = Text::format(Localization::get("level"),
                               shownName ? shownName->text() : LevelNameLabel::nameOf(*currentLvl_));
    bool earnsStar = StarsRewardProvider::isPaidBy(*currentLvl_);
    for (auto& counter : counters->allInChildren<TrackingResourceView>(Inactive::Include))
        counter->freezeWithout(counter->resourceName == Resources::goldResourceName ? rewardForLevel_
                                                                                    : isStarOnTheWay());
    starMain->setActive(earnsStar);
    if (!rewardForLevel_) destroy(filmButton);
    auto offer = D::i<INextLevelOffer>();
    // From a level of a live event, or of the night sky, the way leads back there.
    bool isNextOffered = earnsStar && nextLevel() && (!offer || offer->isNextLevelOffered());
    nextLevelButton->setActive(isNextOffered);
    tapToContinueButton->setActive(!isNextOffered);
}

void WinPopup::showMultiplier(int multiplier) {
    rewardTag->setActive(multiplier > 1);
    rewardTag->inChildren<Label>(Inactive::Include)->text = "x" + std::to_string(multiplier);
    // A factor beyond that of the level's difficulty comes from golden hours: 4 on a level that
    // pays double adds the words, 2 doesn't.
    if (multiplier > HardLvlController::getHardLvlMultiplier(*currentLvl_))
        title->text = title->text + " · " + Localization::get("golden_hours");
}

void WinPopup::showRewards(const std::vector<RewardView>& rewards) {
    for (auto& reward : rewards) {
        if (reward.name == Resources::goldResourceName) showMultiplier(reward.multiplier);
        // Gold and star have pictures of their own in this popup.
        if (reward.name == Resources::goldResourceName || reward.name == PlayerWallet::starResource) continue;
        auto panel = instantiate(otherReward->node(), otherReward->node()->parent())->get<WinRewardPanel>();
        panel->setup(reward);
        otherRewards_.push_back(panel);
    }
}

void WinPopup::multiplyReward(int multiplier) {
    // Taken before the sum changes: 50 gold times 3 gives 100 more, and the label counts from 50
    // to 150.
    int more = moreGoldFor(multiplier);
    showGold->node()->setActive(false);
    goldImages->animateCounter(rewardForLevel_, rewardForLevel_ + more, countTime, "+{0}");
    rewardForLevel_ += more;
    // The label now holds the whole sum, so sendReward() has no part to take off it and showGold
    // stays hidden.
    fromShow_ = 0;
}

std::shared_ptr<LvlModel> WinPopup::nextLevel() const {
    auto scenes = D::i<IGameSceneLoader>();
    return scenes ? scenes->nextLevel() : nullptr;
}

void WinPopup::onStart() {
    VexelUIPopup::onStart();
    startSteplet(playWinAnim());
}

// Unscaled time keeps the rays turning while the game's own time stands still.
void WinPopup::onFrame() { rays->setLocalEuler({0, 0, float(Time::unscaled()) * -12}); }

Steplet WinPopup::playWinAnim() {
    constexpr double fall = 0.25;
    rays->setLocalScale({});
    // Unseen until its tween begins.
    starMain->setLocalScale({});
    for (auto& number : {goldImages, showGold}) number->node()->setActive(false);
    // The delay makes the fall end just as land() is called: 0.45 - 0.25 = 0.2 s. A starFallTime
    // below 0.25 would make it negative.
    Tween::scale(starMain, 1, fall).from(2.6f).delay(starFallTime - fall).ease(Ease::InQuad).realTime();
    Tween::rotateLocal(starMain, {}, fall).from(Vec3(0, 0, -70)).delay(starFallTime - fall).realTime();
    co_yield RealSeconds{starFallTime};
    land();
    // Ends with the label's count, about six coins in 0.6 s.
    while (goldImages->isCounting()) {
        LevelSounds::playCoin();
        co_yield RealSeconds{0.11};
    }
    if (rewardForLevel_) AudioManager::instance()->soundController().play("coin_rings");
    showRest();
}

// The panel gives way under it.
void WinPopup::land() {
    AudioManager::instance()->soundController().play("star_lands");
    float height = tweenTarget->localPosition().y;
    Tween::moveLocalY(tweenTarget, height - 6, 0.07).ease(Ease::OutQuad).pingPong(1).realTime();
    Tween::scale(rays, 1, 0.4).ease(Ease::OutBack).realTime();
    confetti->play();
    goldImages->node()->setActive(true);
    // Of 80 gold with 30 from the show, this counts to 50; the 30 appear in showRest().
    goldImages->animateCounter(0, rewardForLevel_ - fromShow_, countTime, "+{0}");
    Tween::scale(coinArt, 1, 0.15).from(1.12f).pingPong(2).realTime();
}

void WinPopup::showRest() {
    for (auto& panel : otherRewards_) startSteplet(panel->animatedShow());
    goldImages->node()->setActive(true);
    Tween::scale(goldImages->node(), 1, 0.3).from(1.2f).ease(Ease::OutBack).realTime();
    showGoldOfShow();
    Tween::scale(showGold->node(), 1, 0.3).from(0.3f).delay(0.1).ease(Ease::OutBack).realTime();
}

void WinPopup::showGoldOfShow() {
    showGold->node()->setActive(fromShow_ > 0);
    auto& board = currentLvl_->inGame();
    // From and to are equal and the time is 0: nothing counts, the text is just set.
    showGold->animateCounter(fromShow_, fromShow_, 0,
                             Localization::get(board && board->isTimed() ? "gold_of_time" : "gold_of_moves"));
}

// What still moves is done at once.
void WinPopup::sendReward() {
    // Both buttons come through here, and a second press mustn't send the reward again.
    if (std::exchange(isSent_, true)) return;
    // Otherwise playWinAnim() would go on and start new tweens and sounds over the final state.
    stopAllSteplets();
    for (auto& part : {rays, starMain, coinArt}) {
        // A tween still running would overwrite the scale set next.
        Tween::cancelAll(part);
        part->setLocalScale({1, 1, 1});
    }
    goldImages->animateCounter(rewardForLevel_ - fromShow_, rewardForLevel_ - fromShow_, 0, "+{0}");
    showGoldOfShow();
    for (auto& panel : otherRewards_) panel->immediatelyShow();
    fly();
    Tween::scale(rays, 0.f, 0.25).ease(Ease::InCubic).realTime();
}

// The next popup waits for it.
void WinPopup::fly() {
    auto rewards = FlyingRewardAnimation::picturesIn(starMain);
    // A copy flies and carries the amount; the popup keeps its own coin.
    auto coin = instantiate(coinArt, coinArt->parent())->get<FlyingRewardDescriptionComponent>();
    coin->amount = rewardForLevel_;
    rewards.push_back(coin);
    // The counters must outlast the popup to catch up. From here on nobody else removes them, so
    // they go when the scene is unloaded or after the flight, whichever is first.
    counters->setParent(node()->parent());
    Scenes::unloaded.add(
        {counters.get(), [counters = counters] { destroy(counters); }}); // the island has its own
    auto flight = FlyingRewardAnimation::create(std::move(rewards));
    flight->animationCompleted.add([counters = counters] {
        constexpr double counting = 1.1; // and a look at them
        // They may have gone with the scene already. The lambda holds its own reference and not
        // `this`, as the popup may be closed by then.
        if (counters)
            Tween::alpha(counters, 0, 0.2).delay(counting).realTime().onComplete([=] { destroy(counters); });
    });
    flight->play();
}

void WinPopup::onNextLvlButton() {
    // A close that onCloseButton() has planned would otherwise shut this popup while the targets
    // are open.
    closing_.cancel(); // the player has thought again
    sendReward();
    openTargets();
}

void WinPopup::onCloseButton() {
    // The first press waits 1.1 s for the flight, a second one closes without waiting.
    if (isSent_) return closeNow();
    sendReward();
    constexpr double flight = 1.1;
    closing_ = Tween::call(node(), flight, {this, &WinPopup::closeNow}).realTime();
}

void WinPopup::closeNow() { closePopup(false, true); }

void WinPopup::openTargets() {
    D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                     {.opened = LevelTargetsPopup::level(nextLevel(), true),
                                      .closed = {this, &WinPopup::onTargetsClosed},
                                      .aborted = {this, &WinPopup::closeNow}});
}

void WinPopup::onTargetsClosed(const Ref<Popup>& popup) {
    auto targets = popup.as<LevelTargetsPopup>();
    // Set before closePopup(), as the opener reads it once this is closed. A cancelled level, or a
    // popup of another type, gives false, and this popup closes all the same.
    isNextLvlRequest_ = targets && !targets->isCancelLevel();
    if (isNextLvlRequest_) notify(ProceededToNextLevel());
    closePopup();
}

}
