#include "presentation/popups/WinPopup.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/i18n/Localization.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Text.h"
#include "engine/scene/Time.h"
#include "level/session/IGameSceneLoader.h"
#include "models/config/HardLvlController.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "presentation/popups/PlayerWallet.h"
#include "ui/popups/IPopupManager.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(WinPopup) {
    d.base<VexelUIPopup>();
    d.field("title", &WinPopup::title);
    d.field("goldImages", &WinPopup::goldImages);
    d.field("rewardTag", &WinPopup::rewardTag);
    d.field("rays", &WinPopup::rays);
    d.field("starMain", &WinPopup::starMain);
    d.field("coinArt", &WinPopup::coinArt);
    d.field("nextLevelButton", &WinPopup::nextLevelButton);
    d.field("tapToContinueButton", &WinPopup::tapToContinueButton);
    d.field("confetti", &WinPopup::confetti);
    d.field("gold", &WinPopup::gold);
    d.field("stars", &WinPopup::stars);
    d.field("coinsFlyDelay", &WinPopup::coinsFlyDelay);
    d.field("coinsFlyDuration", &WinPopup::coinsFlyDuration);
    d.field("starMoveTime", &WinPopup::starMoveTime);
    d.call("onNextLvlButton", &WinPopup::onNextLvlButton);
}

bool WinPopup::earnsStar(const LvlModel& level) {
    auto episode = level.episode();
    return !episode || !episode->season() || episode->season()->isMain;
}

void WinPopup::setUpWinPopup(std::shared_ptr<LvlModel> currentLvl, int rewardForLevel) {
    currentLvl_ = std::move(currentLvl);
    rewardForLevel_ = rewardForLevel;
    title->text = Text::format(Localization::get("level"), currentLvl_->name());
    bool earnsStar = WinPopup::earnsStar(*currentLvl_);
    gold->freeze(rewardForLevel_);
    stars->freeze(earnsStar);
    starMain->setActive(earnsStar);
    int multiplier = HardLvlController::getHardLvlMultiplier(*currentLvl_);
    rewardTag->setActive(multiplier > 1);
    rewardTag->inChildren<Label>(Inactive::Include)->text = "x" + std::to_string(multiplier);
    bool isNextOffered = bool(nextLevel());
    nextLevelButton->setActive(isNextOffered);
    tapToContinueButton->setActive(!isNextOffered);
}

void WinPopup::multiplyReward(int multiplier) {
    int more = rewardForLevel_ * (multiplier - 1);
    PlayerWallet::add("gold", more);
    using Event = WinScenarioEvents::WinRewards;
    PlayerWallet::notify(Event::name, Event::Args::itemId, "gold", more);
    goldImages->animateCounter(rewardForLevel_, rewardForLevel_ + more, coinsFlyDuration, "+{0}");
    rewardForLevel_ += more;
}

std::shared_ptr<LvlModel> WinPopup::nextLevel() const {
    auto scenes = D::i<IGameSceneLoader>();
    return scenes ? scenes->nextLevel() : nullptr;
}

void WinPopup::onStart() {
    VexelUIPopup::onStart();
    startSteplet(playWinAnim());
}

void WinPopup::onFrame() { rays->setLocalEuler({0, 0, float(Time::unscaled()) * -12}); }

Steplet WinPopup::playWinAnim() {
    auto& sounds = AudioManager::instance()->soundController();
    for (auto& part : {rays, starMain}) part->setLocalScale({});
    Tween::scale(rays, 1, 0.6).ease(Ease::OutCubic).realTime();
    Tween::scale(starMain, 1, 0.5).delay(0.2).ease(Ease::OutBack).realTime();
    Tween::rotateLocal(starMain, {}, 0.5).from(Vec3(0, 0, -140)).delay(0.2).ease(Ease::OutCubic).realTime();
    co_yield RealSeconds{0.35};
    sounds.play("star");
    confetti->play();
    co_yield RealSeconds{std::max(0., coinsFlyDelay - 0.35)};
    goldImages->animateCounter(0, rewardForLevel_, coinsFlyDuration, "+{0}");
    Tween::scale(coinArt, 1, 0.15).from(1.2f).pingPong(0).realTime();
    while (goldImages->isCounting()) {
        sounds.play("coin");
        co_yield RealSeconds{0.11};
    }
    Tween::cancelAll(coinArt);
    Tween::scale(goldImages->node(), 1, 0.3).from(1.3f).ease(Ease::OutBack).realTime();
    Tween::scale(coinArt, 1, 0.3).from(1.3f).ease(Ease::OutBack).realTime();
}

// The reward flies to the player's purse first. A second press doesn't wait for it.
void WinPopup::leave(void (WinPopup::*how)()) {
    stopAllSteplets();
    goldImages->animateCounter(rewardForLevel_, rewardForLevel_, 0, "+{0}");
    for (auto& part : {rays, starMain, coinArt}) Tween::cancelAll(part);
    if (std::exchange(isLeaving_, true)) return (this->*how)();
    startSteplet(flyReward(how));
}

void WinPopup::onNextLvlButton() { leave(&WinPopup::openTargets); }
void WinPopup::onCloseButton() { leave(&WinPopup::closeNow); }
void WinPopup::closeNow() { closePopup(false, true); }

void WinPopup::openTargets() {
    D::i<IPopupManager>()->openPopup(LevelTargetsPopup::blueprintName,
                                     {.opened = LevelTargetsPopup::level(nextLevel(), true),
                                      .closed = {this, &WinPopup::onTargetsClosed},
                                      .aborted = {this, &WinPopup::closeNow}});
}

void WinPopup::onTargetsClosed(const Ref<Popup>& popup) {
    auto targets = popup.as<LevelTargetsPopup>();
    isNextLvlRequest_ = targets && !targets->isCancelLevel();
    if (isNextLvlRequest_)
        if (auto events = D::i<GameEventManager>()) events->notify("ProceededToNextLevel");
    closePopup();
}

void WinPopup::flyCoin(double delay) {
    auto coin = instantiate(coinArt, node());
    coin->setPosition(coinArt->position());
    Vec3 from = coinArt->position(), to = gold->icon->position();
    Vec2 rise(0, 0.4f * (to - from).xy().length());
    BezierPath path;
    path.add(from, from + rise, to - rise * 0.2f, to);
    Tween::scale(coin, 0.55f, starMoveTime).delay(delay).realTime();
    Tween::bezier(coin, path, starMoveTime)
        .delay(delay)
        .ease(Ease::InOutSine)
        .realTime()
        .onComplete({this, [=, this] {
                         destroy(coin);
                         gold->unfreeze();
                         AudioManager::instance()->soundController().play("coin");
                     }});
}

Steplet WinPopup::flyReward(void (WinPopup::*then)()) {
    auto target = stars->icon;
    for (int i = 0; i < std::min(6, rewardForLevel_); ++i) flyCoin(i * 0.07);
    Tween::moveXY(starMain, target->position().xy(), starMoveTime).ease(Ease::InCubic).realTime();
    Tween::scale(starMain, 0.35f, starMoveTime).ease(Ease::InCubic).realTime();
    Tween::scale(rays, 0.f, starMoveTime).ease(Ease::InCubic).realTime();
    co_yield RealSeconds{starMoveTime};
    starMain->setActive(false);
    stars->unfreeze();
    AudioManager::instance()->soundController().play("targetLanding");
    co_yield RealSeconds{0.7};
    (this->*then)();
}

}
