#include "presentation/hud/PreWinCoinContainer.h"

#include "engine/scene/Time.h"
#include "engine/ui/UiRect.h"
#include "presentation/LevelSounds.h"
#include "presentation/hud/GoalFlights.h"

namespace game {

DESCRIBE(PreWinCoinContainer) {
    d.base<Scriptlet>();
    d.field("counter", &PreWinCoinContainer::counter);
    d.field("skip", &PreWinCoinContainer::skip);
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
    d.call("Skip", &PreWinCoinContainer::Skip);
}

void PreWinCoinContainer::onCreate() {
    counter->setActive(false);
    skip->setActive(false);
}

void PreWinCoinContainer::Show(const Ref<FMInGameCycleController>& session) {
    session_ = session;
    counter->setActive(false);
    skip->setActive(false);
    session->PreWin()->Started.add({this, &PreWinCoinContainer::onStarted});
    session->PreWin()->CoinsEarned.add({this, &PreWinCoinContainer::onCoinsEarned});
    session->CurrentGameResultChangeEventHandler.add({this, &PreWinCoinContainer::onResult});
}

void PreWinCoinContainer::onStarted() {
    counter->setActive(true);
    skip->setActive(true);
    SetCoinsLabel(session_->PreWin()->BaseReward() * session_->PreWin()->totalMultiplier());
}

void PreWinCoinContainer::onCoinsEarned(Vec3 place, int coins) {
    int flying = std::min(coins, coinsPerBurst);
    Vec2 widths{coinWidth, coinFlyTarget->get<UiRect>()->rect().width * coinFlyTarget->scale().x};
    for (int i = 0; i < flying; ++i) {
        int share = coins * (i + 1) / flying - coins * i / flying;
        node()->get<GoalFlights>()->Fly(place, coin, coinFlyTarget, widths,
                                        {this, [this, share] {
                                             // Bonuses that came by themselves pay nothing beyond what was promised.
                                             SetCoinsLabel(
                                                 std::min(coins_ + share, session_->PreWin()->TotalReward()));
                                             NotifiOnFlown();
                                         }});
    }
}

void PreWinCoinContainer::onResult(GameResult, GameResult now) {
    skip->setActive(false);
    if (now == GameResult::win && counter->isActive()) SetCoinsLabel(session_->PreWin()->TotalReward());
}

void PreWinCoinContainer::Skip() { session_->WinToWin(); }

void PreWinCoinContainer::SetCoinsLabel(int coins) {
    coins_ = coins;
    coinsLabel->text = std::to_string(coins);
}

void PreWinCoinContainer::NotifiOnFlown() {
    LevelSounds::Play("coin");
    target_ = std::clamp(scaleTarget->localScale().x + stepPerCoin, 1.0f, maxValue);
}

void PreWinCoinContainer::onFrame() {
    float size = scaleTarget->localScale().x, step = float(Time::delta());
    if (size == target_) target_ = 1;
    size = size < target_ ? std::min(size + upSpeed * step, target_)
                          : std::max(size - downSpeed * step, target_);
    scaleTarget->setLocalScale({size, size, size});
}

}
