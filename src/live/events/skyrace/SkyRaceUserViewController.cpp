/*
 * Draws one racer: the node stands in the column of his place, and the balloon in it rises with
 * the progress bar. updateView sets the column, the bar and the chest, then starts the bar from
 * the last score. onFrame reads the bar, lifts the balloon and lets it sway. A racer at the top
 * gets a chest, at once or when the bar arrives, and chestArrived tells the listeners.
 */
#include "live/events/skyrace/SkyRaceUserViewController.h"

#include "engine/scene/Time.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(SkyRaceUserViewController) {
    d.base<SkyRaceBaseUserViewController>();
    d.field("balloons", &SkyRaceUserViewController::balloons);
    d.field("balloon", &SkyRaceUserViewController::balloon);
    d.field("levelHeight", &SkyRaceUserViewController::levelHeight);
    d.field("columnWidth", &SkyRaceUserViewController::columnWidth);
    d.field("wave", &SkyRaceUserViewController::wave);
    d.field("counterContainer", &SkyRaceUserViewController::counterContainer);
    d.field("finishRewardView", &SkyRaceUserViewController::finishRewardView);
    d.field("takeTextContainer", &SkyRaceUserViewController::takeTextContainer);
    d.field("blobControllers", &SkyRaceUserViewController::blobControllers);
    d.field("placesChests", &SkyRaceUserViewController::placesChests);
    d.field("progressBarController", &SkyRaceUserViewController::progressBarController);
    d.field("finishRewardsProvider", &SkyRaceUserViewController::finishRewardsProvider);
    d.field("rewardView", &SkyRaceUserViewController::rewardView);
    d.field("namePlates", &SkyRaceUserViewController::namePlates);
    d.field("userNameColour", &SkyRaceUserViewController::userNameColour);
}

void SkyRaceUserViewController::updateView(const SkyRacePlayerData& player, int maxLevels) {
    SkyRaceBaseUserViewController::updateView(player, maxLevels);
    isCurUser_ = player.isCurUser;
    if (isCurUser_) nameContainer->colour = userNameColour;
    for (auto& plate : namePlates)
        plate->setSizeDelta({nameContainer->textSize().x + 30, plate->sizeDelta().y});
    place();
    progressBarController->slider->max = sliderMax;
    progressBarController->setMaxValue(maxLevels);
    int score = player.playerScore();
    // A score that was already shown is set without sound or chest animation.
    isAnimating_ = lastUserScore_ != score;
    counterContainer->setActive(score > 0 && score < maxLevels);
    // A place without a reward hands over null, and its bubble then stays hidden.
    if (curPlace() < int(blobControllers.size()))
        blobControllers[size_t(curPlace())]->initProductModel(
            controller()->rewardsController->getRewardByPlaceIndx(curPlace()));
    // Hidden first, so that a chest still to be animated appears only when the bar is at its end.
    enableRewardView(false);
    if (score >= maxLevels && curPlace() < int(placesChests.size())) {
        setUpWinnerRewardView(curPlace(), isCurUser_);
        // The callback is added before the animation begins below, so it can't miss the arrival.
        if (isAnimating_)
            progressBarController->addProgressCallback(sliderMax, {this, [this] { enableRewardView(true); }});
        else
            enableRewardView(true);
    }
    if (isAnimating_) AudioManager::instance()->soundController().play("balloon");
    // Needs the old score as its start, so lastUserScore_ changes only after this.
    progressBarController->animateInAbsoluteValues(lastUserScore_, score);
    lastUserScore_ = score;
}

// Each racer has a balloon of his own, and stands in the column of his place.
void SkyRaceUserViewController::place() {
    // The balloon goes by the racer's position in this list, the column by his place, so he keeps
    // his balloon when he overtakes.
    auto& racers = controller()->curPlayersData();
    index_ = int(std::ranges::find(racers, player()) - racers.begin());
    for (int i = 0; i < int(balloons.size()); ++i) balloons[size_t(i)]->setActive(i == index_);
    auto rect = node()->get<UiRect>();
    // Centred around 0: with five racers and a width of 184, place 0 is at -368, place 2 at 0 and
    // place 4 at 368.
    float x = (float(curPlace()) - float(racers.size() - 1) / 2) * columnWidth;
    // The first time he is put there directly; later changes of place glide.
    if (column_ < 0)
        rect->setAnchoredPosition({x, rect->anchoredPosition().y});
    else if (column_ != curPlace())
        Tween::moveLocalX(node(), x, 0.6).ease(Ease::InOutQuad).realTime();
    column_ = curPlace();
}

void SkyRaceUserViewController::onFrame() {
    if (!player()) return;
    auto rect = balloon->get<UiRect>();
    // Read once, before the first lift: afterwards the position already contains the height.
    if (!std::exchange(isOnGround_, true)) ground_ = rect->anchoredPosition().y;
    // The bar's value is a share of the way: 0.5 of 10 levels at 15 each lifts the balloon by 75.
    float height =
        progressBarController->currentValue() * float(controller()->maxEventLvlsProgress) * levelHeight;
    rect->setAnchoredPosition({rect->anchoredPosition().x, ground_ + height});
    constexpr float turn = 2, seconds = 4; // in the wind, each in its own time
    float wind = float(Time::unscaled()) * 2 * std::numbers::pi_v<float> / seconds + float(index_) * 1.9f;
    balloon->setLocalEuler({0, 0, std::sin(wind) * turn});
}

void SkyRaceUserViewController::enableRewardView(bool isOn) {
    finishRewardView->node()->setActive(isOn);
    wave->setActive(isOn);
    // Raised at each showing, also when the same result is drawn again, so listeners have to bear
    // a place twice.
    if (isOn) chestArrived.raise(curPlace());
    if (isOn && isAnimating_ && rewardView) rewardView->startAnimation();
}

// Shows the chest of the place to everybody, but lets it be clicked only by the player himself,
// while the race isn't finished and his reward is due.
void SkyRaceUserViewController::setUpWinnerRewardView(int place, bool isCurPlayer) {
    bool canTake = isCurPlayer && !controller()->raceEvent->isFinished() && controller()->dueReward();
    takeTextContainer->setActive(canTake);
    for (int i = 0; i < int(placesChests.size()); ++i) placesChests[size_t(i)]->setActive(i == place);
    finishRewardView->interactable = canTake;
    if (!canTake || !finishRewardsProvider) return;
    finishRewardsProvider->initUserView(controller(), this);
    // Removed first, as each update comes through here and one click should start the reward once.
    finishRewardView->onClick.remove({this, &SkyRaceUserViewController::invokeStartRewardActionEvent});
    finishRewardView->onClick.add({this, &SkyRaceUserViewController::invokeStartRewardActionEvent});
}

}
