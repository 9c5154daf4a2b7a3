/*
 * Creates and swaps the bodies of a person. A rig comes either from its settings, through spawn(),
 * or from a path in a bundle, through preLoadRig() and a copy of what that loaded; both ways lead
 * to change(), which makes it current and puts the old one away. play() and restoreDefaultRig()
 * first bring the present body to idle, while restoreDefaultRigHard() swaps at once. Loading can
 * take frames, so play() and spawn() compare hardRestores_ before and after a wait and give up if
 * it has moved.
 */
#include "lobby/objects/IsoAliveRigs.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "core/log/DebugConsole.h"
#include "core/steplets/StepletRunner.h"
#include "core/steplets/StepletWithData.h"
#include "lobby/characters/IsoAliveRigSpawner.h"
#include "lobby/characters/ShadowFollowComponent.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

namespace {

constexpr const char* defaultRigName = "defaultRig";

}

Ref<IsoAliveRigSettings> IsoAliveRigs::settingsOf(const std::string& rigName) const {
    for (auto& settings : person_->rigsSettings)
        if (settings && settings->name == rigName) return settings;
    return {};
}

const PathAndBundleNamePair* IsoAliveRigs::pathOf(const std::string& rigName) const {
    auto& paths = person_->pathsToRigs;
    // Searched from the back: of two entries with the same name the later one wins.
    auto path =
        std::find_if(paths.rbegin(), paths.rend(), [&](auto& one) { return one.shortName == rigName; });
    return path == paths.rend() ? nullptr : &*path;
}

void IsoAliveRigs::initRig(Action<> done) {
    // A second call changes nothing, and its callback is dropped.
    if (main_ || isSpawning_) return;
    auto bundles = CommonAssetBundleManager::instance();
    Action<> onSpawned(this, [this, done] {
        isSpawning_ = false;
        done();
    });
    if (!person_->rigsSettings.empty()) {
        auto settings = person_->rigsSettings[0];
        if (!settings || !settings->canRigBeSpawned()) {
            // The steplet looks again in each frame and calls initRig() anew once the rig can be
            // spawned.
            StepletRunner::instance()->runSteplet(waitForBundles(settings, done));
            return;
        }
        bundles->forbidUnloadingOfBundle(settings->rigObject.pathToAsset().assetBundleName);
        isSpawning_ = true;
        return spawnNewRig(settings->name, onSpawned);
    }
    auto* path = pathOf(defaultRigName);
    if (!path) throw Error("pathsToRigs doesnt contain main rig, character " + person_->name);
    // isSpawning_ is still off here, so a later call can try again.
    if (!bundles->existsCurrentOrIncludedBundle(path->assetBundleName)) return;
    bundles->forbidUnloadingOfBundle(path->assetBundleName);
    // Raised before the call: if onSpawned came within it, a flag set afterwards would stay on for
    // good.
    isSpawning_ = true;
    spawnNewRig(defaultRigName, onSpawned);
}

Steplet IsoAliveRigs::waitForBundles(Ref<IsoAliveRigSettings> settings, Action<> done) {
    while (settings && person_ && !settings->canRigBeSpawned()) co_yield nullptr;
    if (settings && person_) initRig(done);
}

void IsoAliveRigs::spawnNewRig(const std::string& rigName, Action<> done) {
    // Settings go before a path of the same name.
    if (auto settings = settingsOf(rigName)) {
        StepletRunner::instance()->runSteplet(spawn(settings, std::move(done)));
        return;
    }
    preLoadRig(rigName, {this, [this, done](const Ref<IsoAliveRig>& blueprint) {
                             if (!blueprint) {
                                 DebugConsole::log("Trying to instantiate null rig", LogType::Error);
                                 // Reported even without a body, so that whoever waits for the end
                                 // can go on.
                                 return done();
                             }
                             // The loaded rig stays a blueprint in loaded_; the person wears a
                             // copy, which can be destroyed and made again.
                             auto rig =
                                 instantiate(blueprint->node(), person_->rigContainer)->get<IsoAliveRig>();
                             rig->initAnimationLoader();
                             StepletRunner::instance()->runSteplet(change(rig, done));
                         }});
}

Steplet IsoAliveRigs::spawn(Ref<IsoAliveRigSettings> settings, Action<> done) {
    int asked = hardRestores_;
    if (!settings->isLoaded()) co_yield settings->loadAssetsAsync();
    // A hard restore during loading makes this rig unwanted: begun at count 2 and now at 3, it
    // ends without a body and without done.
    if (!person_ || asked != hardRestores_) co_return;
    auto rig = IsoAliveRigSpawner::spawnRig(*settings, person_->rigContainer, person_->name);
    if (!rig) co_return done();
    co_yield change(rig, done);
}

void IsoAliveRigs::preLoadRig(const std::string& rigName, Action<Ref<IsoAliveRig>> onRigLoaded) {
    if (rigName.empty()) return onRigLoaded(nullptr);
    auto* path = pathOf(rigName);
    if (!path) {
        DebugConsole::log("unknown rig " + rigName, LogType::Error);
        return onRigLoaded(nullptr);
    }
    // An entry whose reference has become empty is loaded again.
    if (auto loaded = loaded_.find(rigName); loaded != loaded_.end() && loaded->second)
        return onRigLoaded(loaded->second);
    StepletRunner::instance()->runSteplet(loadRig(*path, std::move(onRigLoaded)));
}

// The path is taken by value, as the steplet may outlast the list that pathOf() points into.
Steplet IsoAliveRigs::loadRig(PathAndBundleNamePair path, Action<Ref<IsoAliveRig>> onRigLoaded) {
    auto bundles = CommonAssetBundleManager::instance();
    std::string place = path.assetBundleName + " path: " + path.fullPath;
    // Loads from a bundle that is there already; it does not fetch the bundle itself.
    if (!bundles->existsCurrentOrIncludedBundle(path.assetBundleName)) {
        DebugConsole::log("GD exception: attempt to spawn rig from not loaded asset bundle: " + place,
                          LogType::Error);
        co_return onRigLoaded(nullptr);
    }
    bundles->forbidUnloadingOfBundle(path.assetBundleName);
    StepletWithData loading(*StepletRunner::instance(),
                            bundles->loadAssetFromBundleAsync(path, Type::of<SceneNode>()));
    co_yield loading.steplet();
    Value result = loading.result();
    auto node = result.is<Ref<Object>>() ? result.as<Ref<Object>>().as<SceneNode>() : nullptr;
    auto rig = node ? node->get<IsoAliveRig>() : nullptr;
    // A failure is not remembered, so the next request tries again.
    if (!rig)
        DebugConsole::log(
            (node ? "Loaded rig has not IsoAliveRig component " : "IMPLEMENT ME: rig is null ") +
                path.assetBundleName + " : " + path.fullPath,
            LogType::Error);
    else
        loaded_[path.shortName] = rig;
    onRigLoaded(rig);
}

void IsoAliveRigs::setCurrent(Ref<IsoAliveRig> rig) {
    if (rig == current_) return;
    // Set before the event, so that listeners find the new body as the current one.
    current_ = std::move(rig);
    // The first body ever set becomes the main one and is not replaced later.
    if (!main_) main_ = current_;
    person_->rigChanged.raise();
}

Steplet IsoAliveRigs::change(Ref<IsoAliveRig> rig, Action<> done) {
    // Kept here because setCurrent() below overwrites current_.
    auto previous = current_;
    rig->init(
        {person_->name, person_->node(), person_->rotatableBody, person_->posComp, person_->branchAnimators});
    if (!rig->currentState() && !rig->defaultState.empty()) rig->setStateOrDefault({});
    rig->node()->setLocalPosition({});
    setCurrent(rig);
    person_->initNewRig();
    if (previous && previous != rig) {
        rig->onRigChanged(float(previous->animator->state().time));
        // For one frame the new body has no size while the old one is still seen, so the two don't
        // show together.
        rig->node()->setLocalScale({});
        co_yield nullptr;
        // restoreDefaultRigHard() may have destroyed this rig during that frame. Going on would
        // switch off the main one it has just shown.
        if (!person_ || !rig) co_return;
        // The main rig is merely switched off, to be used again; another one is destroyed, unless
        // it has gone in the meantime.
        if (previous == main_)
            previous->node()->setActive(false);
        else if (previous)
            destroy(previous->node());
        rig->node()->setLocalScale({1, 1, 1});
        rig->startExitFromTransitState();
    }
    if (person_->shadow) person_->shadow->init(rig);
    // The very first body has no transition to wait for.
    if (previous) co_yield rig->waitForTransitionSteplet();
    done();
}

void IsoAliveRigs::goToIdle(Action<> then) {
    // Without an active body there is no animation to end, so the next step follows at once.
    if (!current_ || !current_->isActive()) return then();
    current_->goToBaseIdleSmooth({this, [then] { StepletRunner::instance()->waitForEndOfFrameAndDo(then); }});
}

void IsoAliveRigs::play(const std::string& rigName, Action<> done) {
    // The count is taken when play() is called, so a hard restore on the way to idle keeps the new
    // rig from being spawned.
    goToIdle({this, [this, rigName, done, asked = hardRestores_] {
                  if (asked == hardRestores_) spawnNewRig(rigName, done);
              }});
}

void IsoAliveRigs::restoreDefaultRig(Action<> done) {
    if (!main_ || current_ == main_) return done();
    goToIdle({this, [this, done] {
                  // Asked again, since the body may have changed on the way to idle.
                  if (!main_ || current_ == main_) return done();
                  // change() switched it off when another body took its place.
                  main_->node()->setActive(true);
                  StepletRunner::instance()->runSteplet(change(main_, done));
              }});
}

void IsoAliveRigs::restoreDefaultRigHard() {
    // Counted even when the main rig is current, because another one may still be loading and
    // would otherwise appear later.
    ++hardRestores_;
    if (!main_ || current_ == main_) return;
    // Destroyed at once, with no way to idle and no frame between: when this method returns, the
    // main rig is in place.
    if (current_) destroyNow(current_->node());
    main_->node()->setLocalScale({1, 1, 1});
    main_->node()->setActive(true);
    setCurrent(main_);
    person_->initNewRig();
    if (person_->shadow) person_->shadow->init(main_);
}

void IsoAliveRigs::setEnabled(bool isEnabled) {
    for (auto& rig : {current_, main_}) {
        if (!rig) continue;
        rig->setEnabled(isEnabled);
        rig->animator->setEnabled(isEnabled);
        // While another body is worn, the main rig is enabled but its node stays off, so just one
        // is seen.
        rig->node()->setActive(isEnabled && rig == current_);
    }
}

}
