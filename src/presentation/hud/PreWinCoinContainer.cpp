/*
 * Runs the coin counter during the bonus show of a won level. After show() has subscribed to the
 * session, the start event reveals the counter with the reward earned so far, and each payment
 * becomes a few flying coins that raise the label as they land. The change of the result ends the
 * skipping and, on a win, puts the final total on the label. The swelling is separate: landings
 * only set target_, and onFrame() moves the scale towards it.
 */
#include "presentation/hud/PreWinCoinContainer.h"

#include "engine/motion/Tween.h"
#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "presentation/hud/GoalFlights.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(PreWinCoinContainer) {
    d.base<Scriptlet>();
    d.field("counter", &PreWinCoinContainer::counter);
    d.field("skip", &PreWinCoinContainer::skip_);
    d.field("skipText", &PreWinCoinContainer::skipText);
    d.field("moves", &PreWinCoinContainer::moves);
    d.field("coinsLabel", &PreWinCoinContainer::coinsLabel);
    d.field("coinFlyTarget", &PreWinCoinContainer::coinFlyTarget);
    d.field("scaleTarget", &PreWinCoinContainer::scaleTarget);
    d.field("coin", &PreWinCoinContainer::coin);
    d.field("coinWidth", &PreWinCoinContainer::coinWidth);
    d.field("coinsPerBurst", &PreWinCoinContainer::coinsPerBurst);
    d.field("stepPerCoin", &PreWinCoinContainer::stepPerCoin);
    d.field("maxValue", &PreWinCoinContainer::maxValue);
    d.field("upSpeed", &PreWinCoinContainer::upSpeed);
    d.field("downSpeed", &PreWinCoinContainer::downSpeed);
    d.call("Skip", &PreWinCoinContainer::skip);
}

void PreWinCoinContainer::onCreate() {
    counter->setActive(false);
    skip_->setActive(false);
}

void PreWinCoinContainer::show(const Ref<FMInGameCycleController>& session) {
    session_ = session;
    counter->setActive(false);
    skip_->setActive(false);
    session->preWin()->started.add({this, &PreWinCoinContainer::onStarted});
    session->preWin()->coinsEarned.add({this, &PreWinCoinContainer::onCoinsEarned});
    // Cashed moves have no cell of their own, so their coins start from the place where the moves
    // are counted.
    session->preWin()->moveCashed.add({this, [this](int coins) { onCoinsEarned(moves->position(), coins); }});
    session->currentGameResultChangeEventHandler.add({this, &PreWinCoinContainer::onResult});
}

void PreWinCoinContainer::onStarted() {
    int reward = session_->preWin()->baseReward() * session_->preWin()->totalMultiplier();
    counter->setActive(session_->preWin()->totalReward() > reward); // else there is nothing to see
    // isSkippable() reads this same switch, so it turns true here and false in onResult().
    skip_->setActive(true);
    skipText->setActive(false);
    Tween::call(skip_, patience, {this, &PreWinCoinContainer::showSkipText});
    setCoinsLabel(reward);
}

void PreWinCoinContainer::showSkipText() {
    Rect board = InGameGrid::live()->currentSector().sectorRect();
    skipText->setActive(true);
    // Placed in world space first, then read back as a local position, because the limits below
    // are local ones.
    skipText->setPosition({board.centre().x, board.y, skipText->position().z});
    Vec3 overFrame = skipText->localPosition() - Vec3(0, 20, 0);
    // The text stays at least half its height above the lower edge of the skip area, even if the
    // board reaches further down.
    float lowest = skip_->get<UiRect>()->rect().y + skipText->get<UiRect>()->rect().height / 2;
    skipText->setLocalPosition({overFrame.x, std::max(overFrame.y, lowest), overFrame.z});
    Tween::scale(skipText, 1, 0.2).from(0.6f).ease(Ease::OutBack);
}

void PreWinCoinContainer::onCoinsEarned(Vec3 place, int coins) {
    int flying = std::min(coins, coinsPerBurst);
    Vec2 widths{coinWidth, coinFlyTarget->get<UiRect>()->rect().width * coinFlyTarget->scale().x};
    for (int i = 0; i < flying; ++i) {
        // Rounding the running totals loses no coin: 10 coins in 4 flights give 2, 3, 2 and 3.
        // With 0 coins the loop does not run, so nothing is divided by zero.
        int share = coins * (i + 1) / flying - coins * i / flying;
        node()->get<GoalFlights>()->fly(place, coin, coinFlyTarget, widths,
                                        {this, [this, share] {
                                             // Coins may still land after onResult() has set the
                                             // total; the limit keeps them from counting twice.
                                             setCoinsLabel(
                                                 std::min(coins_ + share, session_->preWin()->totalReward()));
                                             notifiOnFlown();
                                         }});
    }
}

void PreWinCoinContainer::onResult(GameResult, GameResult now) {
    skip_->setActive(false);
    if (now == GameResult::win && counter->isActive()) setCoinsLabel(session_->preWin()->totalReward());
}

void PreWinCoinContainer::skip() { session_->winToWin(); }

void PreWinCoinContainer::setCoinsLabel(int coins) {
    coins_ = coins;
    coinsLabel->text = std::to_string(coins);
}

void PreWinCoinContainer::notifiOnFlown() {
    LevelSounds::playCoin();
    // Starts from the present scale, so quick landings add up: 1 leads to 1.3, but 1.5 only to the
    // limit of 1.6.
    target_ = std::clamp(scaleTarget->localScale().x + stepPerCoin, 1.0f, maxValue);
}

void PreWinCoinContainer::onFrame() {
    float size = scaleTarget->localScale().x, step = float(Time::delta());
    // The exact comparison works because min and max below end precisely on target_. Once the peak
    // is reached the way leads back to 1: at the default speeds, 1 to 1.3 takes 0.05 seconds and
    // the return 0.1.
    if (size == target_) target_ = 1;
    size = size < target_ ? std::min(size + upSpeed * step, target_)
                          : std::max(size - downSpeed * step, target_);
    scaleTarget->setLocalScale({size, size, size});
}

}
