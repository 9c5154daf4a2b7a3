/*
 * Measures the frame rate in windows of a few seconds and switches groups of decorations by it.
 * onLateFrame() hands each undisturbed window to judge(), which turns all groups off at once or a
 * single one on. Both go through turn(), which changes the scene and the preferences together; a
 * key that is present means off. start() applies the stored choice some frames after the scene
 * begins.
 */
#include "lobby/light/FXDisabler.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/util/PerformanceEstimater.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Time.h"
#include "lobby/camera/LobbyMapController.h"
#include "lobby/light/Attention.h"

namespace game {

DESCRIBE(FXDisabler) {
    d.base<Scriptlet>().implements<ILobbyEffects>();
    d.field("minTargetFPS", &FXDisabler::minTargetFPS);
    d.field("timeToCheckFrames", &FXDisabler::timeToCheckFrames);
    d.field("goodFramesToEnable", &FXDisabler::goodFramesToEnable);
    d.field("waterfalls", &FXDisabler::waterfalls);
    d.field("blicks", &FXDisabler::blicks);
    d.field("lightObjects", &FXDisabler::lightObjects);
}

namespace {

constexpr auto groups = {FXDisabler::Waterfalls, FXDisabler::Blicks, FXDisabler::Ground};

}

void FXDisabler::onCreate() { SceneComponentProvider::registerComponent<ILobbyEffects>(this); }

void FXDisabler::onStart() { startSteplet(start()); }

void FXDisabler::chooseByPerformance() {
    constexpr const char* chosen = "checkLobbyElements";
    // The mark is set even if nothing is turned off, so the score is asked for only once.
    if (Prefs::has(chosen)) return;
    int score = PerformanceEstimater::getLevel();
    // A score of 150 keeps everything, 100 loses waterfalls and blicks, and 60 the ground as well.
    if (score < 150)
        for (Group group : {Waterfalls, Blicks}) Prefs::setInt(keys[group], 1);
    if (score < 80) Prefs::setInt(keys[Ground], 1);
    Prefs::setInt(chosen, 1);
    Prefs::save();
}

Steplet FXDisabler::start() {
    chooseByPerformance();
    for (int frame = 0; frame < 5; frame++) co_yield nullptr; // the map shows its ground after four
    // For a promo recording the stored choice is kept but not applied.
    if (CustomBuildSettings::instance()->promoRecord) co_return;
    for (Group group : groups)
        if (isOff(group)) show(group, false);
}

bool FXDisabler::isOff(Group group) { return Prefs::has(keys[group]); }

void FXDisabler::show(Group group, bool isShown) {
    auto setActive = [isShown](const Ref<SceneNode>& node) {
        if (node) node->setActive(isShown);
    };
    if (group == Waterfalls) setActive(waterfalls);
    if (group == Blicks) setActive(blicks), setActive(lightObjects);
    if (group == Ground)
        if (auto map = S::di<LobbyMapController>()) map->enableGround(isShown);
}

void FXDisabler::turn(Group group, bool isOn) {
    if (isOn)
        Prefs::remove(keys[group]);
    else
        Prefs::setInt(keys[group], 1);
    show(group, isOn);
    Prefs::save();
}

void FXDisabler::disableAllObjects() {
    for (Group group : groups)
        if (!isOff(group)) turn(group, false);
}

void FXDisabler::enableAllObjects() {
    for (Group group : {Ground, Blicks, Waterfalls})
        if (isOff(group)) turn(group, true);
}

void FXDisabler::disableSingleObject() {
    for (Group group : groups)
        if (!isOff(group)) return turn(group, false);
}

void FXDisabler::enableSingleObject() {
    for (Group group : {Ground, Blicks, Waterfalls})
        if (isOff(group)) return turn(group, true);
}

void FXDisabler::recountFPS() {
    // The mark of chooseByPerformance() stays, or a low score would turn the groups off again at
    // the next start.
    for (auto key : keys) Prefs::remove(key);
    timeToCheckFrames *= 2;
}

void FXDisabler::onPause(bool isPaused) {
    // A pause would spoil the rate, so the window it falls into isn't judged.
    if (isPaused) isWindowGood_ = false;
}

void FXDisabler::onLateFrame() {
    if (!isMeasuring) return;
    if (Attention::isTaken()) {
        // The time that passes here isn't added to windowTime_ but does count in Time::unscaled(),
        // so the rate of this window would come out wrong.
        isWindowGood_ = false;
        return;
    }
    windowTime_ += Time::unscaledDelta();
    if (windowTime_ <= double(timeToCheckFrames)) return;
    // 150 frames in 5 seconds give 30.
    double frameRate = double(Time::frame() - windowFrame_) / (Time::unscaled() - windowStart_);
    windowTime_ = 0;
    windowStart_ = Time::unscaled();
    windowFrame_ = Time::frame();
    // Opens the next window as a good one and judges the last only if nothing disturbed it. The
    // very first is dropped, since the flag begins as false and its start values are not measured
    // ones.
    if (std::exchange(isWindowGood_, true)) judge(frameRate);
}

void FXDisabler::judge(double frameRate) {
    int target = Time::targetFrameRate() > 0 ? Time::targetFrameRate() : 60;
    // With a minimum of 30 the limit is 30 at a target of 60, but 25 at a target of 30: a game
    // held at 30 would otherwise lose everything.
    if (frameRate <= std::min(minTargetFPS, target - 5)) {
        goodWindows_ = 0;
        if (!CustomBuildSettings::instance()->promoRecord) disableAllObjects();
    } else if (target - frameRate >= 10) {
        // At a target of 60, a rate above 30 and up to 50 takes nothing away but starts the count
        // of good windows again.
        goodWindows_ = 0;
    } else if (++goodWindows_ == goodFramesToEnable) {
        goodWindows_ = 0;
        enableSingleObject();
    }
}

}
