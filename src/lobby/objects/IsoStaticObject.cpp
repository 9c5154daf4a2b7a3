#include "lobby/objects/IsoStaticObject.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StoredMoment.h"
#include "core/steplets/TimeUtils.h"
#include "engine/base/Maths.h"
#include "engine/draw/Collider.h"
#include "engine/draw/IsoWorld.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/IsoBuildingObjectFactory.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/objects/IsoSaveManager.h"
#include "lobby/objects/IsoStaticBuildingObject.h"
#include "lobby/objects/ObjectClicker.h"
#include "lobby/objects/ParallelAnimatorRunner.h"
#include "lobby/objects/TmpIsoMigrationManager.h"
#include "lobby/save/IsoModelUserData.h"
#include "lobby/states/IImageSelectUI.h"
#include "lobby/states/StateAppearance.h"

namespace game {

DESCRIBE(IsoStaticObject) {
    d.base<AbstractIsoStaticObject>();
    d.field("showBuildingBark", &IsoStaticObject::showBuildingBark);
    d.field("stateList", &IsoStaticObject::states);
}

void IsoStaticObject::onCreate() {
    if (auto world = isoObject() ? Scenes::find<IsoWorld>() : nullptr) {
        if (!node()->get<Collider>()) makeCollider(*world);
        if (!focusPoint) {
            focusPoint = SceneNode::create("Middle", node());
            focusPoint->setLocalPosition(world->toScreen(isoObject()->size / 2));
        }
    }
    AbstractIsoStaticObject::onCreate();
}

// The outline of its box.
void IsoStaticObject::makeCollider(const IsoWorld& world) {
    Vec3 size = isoObject()->size;
    auto collider = node()->add<PolygonCollider>();
    for (Vec3 corner : {Vec3(0, 0, 0), Vec3(0, size.y, 0), Vec3(0, size.y, size.z), size,
                        Vec3(size.x, 0, size.z), Vec3(size.x, 0, 0)})
        collider->points.push_back(world.toScreen(corner));
}

void IsoStaticObject::init(std::shared_ptr<IsoModel> model) {
    AbstractIsoStaticObject::init(std::move(model));
    if (!this->model() || !this->model()->isoUserData()) {
        setStateByInd(0, true);
        return;
    }
    restore();
}

// What the stored data names and nobody knows any more is logged and left out. Old data has states by their index; it is
// saved again by name.
void IsoStaticObject::restore() {
    TmpIsoMigrationManager::instance()->tryApplyIsoMigration(*this);
    auto data = model()->isoUserData();
    bool isSavedAnew = false;
    auto complain = [this](const std::string& text, const std::string& value) {
        DebugConsole::log(text + ", object: " + name + " " + value, LogType::Error);
    };

    if (std::string state = data->stateName(); state.empty()) {
        isSavedAnew = data->stateInd() > 0;
        if (!setStateByInd(data->stateInd(), true)) {
            complain("Failed to set state", "stateInd: " + Text::toText(data->stateInd()));
            setStateByInd(0, true);
        }
    } else if (!setStateByName(state, true)) {
        complain("Failed to set state", "stateName: " + state);
        setStateByInd(0, true);
    }

    if (auto names = data->boughtStateNames()) {
        for (auto& bought : *names)
            if (int ind = indexOfState(bought); ind >= 0)
                states[size_t(ind)].alreadyBought = true;
            else
                complain("Unknown bought state name", "stateName: " + bought);
    } else {
        for (int ind : data->boughtStateInds()) {
            isSavedAnew = true;
            if (ind >= 0 && ind < int(states.size()))
                states[size_t(ind)].alreadyBought = true;
            else
                complain("Bought state index is out of range", "stateInd: " + Text::toText(ind));
        }
    }

    std::string build = data->buildStateName();
    int ind = build.empty() ? data->buildStateInd() : indexOfState(build);
    if (build.empty() && ind >= 0) isSavedAnew = true;
    if (!build.empty() && ind < 0) complain("Unknown build state name", "stateName: " + build);
    if (ind >= 0 && ind < int(states.size()) && ind != currentStateInd_) {
        buildState_ = ind;
        buildStartTimeStamp_ = data->buildStartedAt();
        isSavedAnew |= StoredMoment::correct(buildStartTimeStamp_, TimeUtils::getUnixTimeStamp());
        showBuildingView(true, -1, {});
    }

    if (auto saves = S::di<IsoSaveManager>(); isSavedAnew && saves)
        for (Ref<AbstractIsoStaticObject> one = this; one; one = one->compositeParent)
            saves->requestObjectSaving(one, true);
}

void IsoStaticObject::followStoredData() {
    using Keys = IsoModelUserData::Keys;
    auto data = model() ? model()->isoUserData() : nullptr;
    if (!data || isCustomizing_) return;
    JSONNode shown = getSaveData();
    auto bought = data->boughtStateNames().value_or(std::vector<std::string>());
    bool isSame = shown[Keys::stateName].value() == data->stateName() &&
                  shown[Keys::buildStateName].value() == data->buildStateName() &&
                  std::ranges::all_of(bought, [&](auto& state) {
                      int ind = indexOfState(state);
                      return ind < 0 || states[size_t(ind)].alreadyBought;
                  });
    if (!isSame) restore();
}

JSONNode IsoStaticObject::getSaveData() const {
    using Keys = IsoModelUserData::Keys;
    JSONClass data;
    if (currentStateInd_ > 0) data[Keys::stateName] = currentStateSilent()->name;
    JSONArray bought;
    for (const StateOfISO& state : states)
        if (state.alreadyBought) bought.add(state.name);
    if (bought.count() > 0) data[Keys::boughtStateNames] = bought;
    if (buildStartTimeStamp_ >= 0) data[Keys::buildStartedAt] = Text::toText(buildStartTimeStamp_);
    if (buildState_ >= 0) data[Keys::buildStateName] = states[size_t(buildState_)].name;
    return data;
}

UDModifications IsoStaticObject::getStateModifications(const std::string& stateName, bool isBuilding) const {
    using Keys = IsoModelUserData::Keys;
    JSONNode data = getSaveData();
    if (isBuilding) {
        data[Keys::buildStateName] = stateName;
        data[Keys::buildStartedAt] = Text::toText(TimeUtils::getUnixTimeStamp());
    } else {
        data[Keys::stateName] = stateName;
    }
    JSONArray bought = data[Keys::boughtStateNames].asArray();
    if (std::ranges::none_of(bought.childs(), [&](const JSONNode& one) { return one.value() == stateName; }))
        bought.add(stateName);
    auto modification = model()->isoUserData()->createModification(data.toString());
    return modification ? UDModifications{modification} : UDModifications();
}

void IsoStaticObject::setState(const StateSave& state, Action<> done) {
    if (!setStateByName(state.objectStateName, true)) setStateByInd(state.objectStateInd, true);
    done();
}

// The one place where the current state changes.
void IsoStaticObject::setState(int newStateInd, bool enable) {
    auto* before = const_cast<StateOfISO*>(currentStateSilent());
    StateOfISO& state = states[size_t(newStateInd)];
    auto site = std::exchange(site_, {});
    if (!isCustomizing_) {
        if (before) before->disable();
        if (enable) enableState(state);
    }
    if (state.setStateAnimator && !state.setStateStateName.empty() && state.view)
        state.view->doCrossfade(state.setStateStateName, state.setStateAnimator, {});
    state.alreadyBought = true;
    currentStateInd_ = newStateInd;
    buildStartTimeStamp_ = -1;
    buildState_ = -1;
    if (site) site->completeBuilding();
    if (before && before != &state && !isCustomizing_) before->unload();
    onStateChanged.raise(before, &state, this);
}

void IsoStaticObject::enableState(StateOfISO& state) {
    if (auto iso = isoObject(); iso && state.customIsoObjectSize != Vec3()) {
        iso->size = state.customIsoObjectSize;
        iso->setPosition(state.customIsoObjectPosition);
        if (auto field = S::di<IsoFieldController>()) field->placeIsoObject(*this);
    }
    setDrawing(state.isDrawing);
    state.load(node(), true);
    if (!state.view) return;
    state.view->node()->setActive(true);
    state.view->setAlpha(isHidden() ? 0 : lookAlpha());
}

float IsoStaticObject::lookAlpha() const { return site_ ? site_->oldStateAlpha : 1; }

void IsoStaticObject::setDrawing(bool isDrawing) {
    if (auto iso = isoObject()) iso->setEnabled(isDrawing);
}

void IsoStaticObject::setBuildState(int buildStateInd) {
    buildState_ = buildStateInd;
    buildStartTimeStamp_ = buildStateInd < 0 ? -1 : TimeUtils::getUnixTimeStamp();
}

IBuildingObject* IsoStaticObject::buildingObject() const { return site_ ? site_.get() : nullptr; }

void IsoStaticObject::showBuildingView(bool fromInit, float overrideDuration, OnBuildStarted onBuildStarted) {
    if (buildState_ < 0 || buildState_ >= int(states.size())) {
        DebugConsole::log("Wrong buildState, obj = " + name + " buildState = " + Text::toText(buildState_),
                          LogType::Error);
        return;
    }
    bool fadesMeanwhile = states[size_t(buildState_)].buildingType == BuildType::CrossFadeWithBuildingObject;
    if (!startSite(fromInit) || fadesMeanwhile) showStateSwitch(overrideDuration);
    onBuildStarted(this);
}

// False when the state is there without one.
bool IsoStaticObject::startSite(bool fromInit) {
    StateOfISO& target = states[size_t(buildState_)];
    bool hasSite = target.buildingType == BuildType::BuildingObject ||
                   target.buildingType == BuildType::CrossFadeWithBuildingObject;
    auto factory = hasSite ? S::di<IsoBuildingObjectFactory>() : nullptr;
    if (factory && target.buildSeconds <= 0 && !factory->isMadeFor(*this, target)) factory = nullptr;
    site_ = factory ? factory->build(*this, target, buildStartTimeStamp_) : nullptr;
    if (!site_) return false;
    setDrawing(true);
    auto* before = currentState();
    if (!before || !before->view) return true;
    if (!fromInit)
        before->view->tweenAlpha(1, lookAlpha(), 0.3f);
    else if (lookAlpha() > 0)
        before->view->setAlpha(lookAlpha());
    else
        before->disable();
    return true;
}

void IsoStaticObject::showStateSwitch(float overrideDuration) {
    StateOfISO& target = states[size_t(buildState_)];
    auto* before = const_cast<StateOfISO*>(currentStateSilent());
    bool isShown = previewState_ == &target;
    BuildType type = target.buildingType;
    bool isCrossFade = type == BuildType::CrossFade || type == BuildType::CrossFadeWithBuildingObject;
    if (isCrossFade && !isShown && before != &target && crossFade(target, before)) return;
    setState(buildState_, true);
    if (type == BuildType::None || before == &target || isShown) return onAppearAnimCompleted();
    appear(type, target, before, overrideDuration > 0 ? overrideDuration : target.buildSeconds);
}

// A skeleton stands in for the new look until it has played its move. False when there is none.
bool IsoStaticObject::grow(StateOfISO& state, StateOfISO* prev) {
    if (!playSkeleton(state.name, {this, &IsoStaticObject::onAppearAnimCompleted})) return false;
    state.disable();
    if (prev) prev->disable();
    return true;
}

// An animator of the art leads over to the new state, which is there once it has ended. False when there is none.
bool IsoStaticObject::crossFade(StateOfISO& state, StateOfISO* prev) {
    state.load(node(), true);
    auto leading = state.usePrevStateAnimator && prev ? prev->view : state.view;
    if (!state.view || !leading || !leading->mainAnimator || isHidden()) return false;
    isAppearAnimPlaying_ = true;
    setDrawing(true);
    auto runner = node()->get<ParallelAnimatorRunner>();
    if (runner && state.isBuildParallelAnimatorRunner) runner->startParallelAnimations();
    StateAppearance::show(BuildType::Alpha, *state.view, prev ? prev->view : nullptr, -1, {});
    state.view->doCrossfade(state.stateName, leading->mainAnimator,
                            {this, &IsoStaticObject::onTriggeredAnimCompleted});
    return true;
}

void IsoStaticObject::onTriggeredAnimCompleted() {
    auto field = S::di<IsoFieldController>(); // none when another scene is on its way
    if (field && buildState_ >= 0) field->changeIsoStaticObjectState(this, buildState_);
    onAppearAnimCompleted();
}

void IsoStaticObject::appear(BuildType type, StateOfISO& state, StateOfISO* prev, float duration) {
    state.load(node(), true);
    if (prev) prev->load(node(), true);
    if (!state.view || isHidden()) return onAppearAnimCompleted();
    isAppearAnimPlaying_ = true;
    setDrawing(true);
    if (type == BuildType::SpineAnim && grow(state, prev)) return;
    state.view->cancelTweens(false);
    if (prev && prev->view) prev->view->cancelTweens(false);
    StateAppearance::show(type, *state.view, prev ? prev->view : nullptr, duration,
                          {this, &IsoStaticObject::onAppearAnimCompleted});
}

// Whatever has been shown: one look is left in its place, full or as a building site leaves it.
void IsoStaticObject::onAppearAnimCompleted() {
    isAppearAnimPlaying_ = false;
    StateOfISO* shown = previewState_ ? previewState_ : const_cast<StateOfISO*>(currentStateSilent());
    if (lookAlpha() <= 0) shown = nullptr;
    for (StateOfISO& state : states)
        if (&state != shown) state.disable();
    if (shown) {
        if (shown->view) {
            shown->view->cancelTweens(false);
            shown->view->node()->setLocalScale({1, 1, 1});
        }
        enableState(*shown);
        if (shown->view) shown->view->enableAnimators(true);
    }
    if (!isCustomizing_) onCustomizeCompleted();
}

void IsoStaticObject::onBuildCompleted() {
    auto field = S::di<IsoFieldController>(); // without one, the island sees it when it opens the next time
    if (field && currentStateInd_ != buildState_) field->onIsoStaticBuildingCompleted(this);
}

void IsoStaticObject::rushBuilding() {
    buildStartTimeStamp_ = 0; // saved before the build has ended, it counts as over
    if (isBuilding()) buildingObject()->rush();
}

void IsoStaticObject::showRushPopup() {
    if (isBuilding())
        buildingObject()->showRushPopup();
    else
        DebugConsole::log(name + " is not building, cant show rush popup for it", LogType::Error);
}

void IsoStaticObject::startCustomize() {
    isCustomizing_ = true;
    customizing_ = lockUnloading();
    loadAllSelectableStates();
    if (hideOthersOnCustomize) hideDependsObjects();
}

void IsoStaticObject::showPreview(const std::string& stateName) {
    int ind = indexOfState(stateName);
    if (ind < 0) return;
    StateOfISO* state = &states[size_t(ind)];
    if (state == previewState_) return;
    auto* before = previewState_ ? previewState_ : const_cast<StateOfISO*>(currentStateSilent());
    previewState_ = state;
    if (state == before) return;
    showCustomizeAnim(*state, before, before && !before->isSelectableByPlayer, false);
}

void IsoStaticObject::showCustomizeAnim(StateOfISO& state, StateOfISO* prev, bool firstCustomize,
                                        bool finishCustomize) {
    BuildType type = firstCustomize ? state.firstCustomizeType : state.customizeType;
    float duration = firstCustomize ? state.firstCustomizeDuration : state.customizeDuration;
    if (finishCustomize && state.finishCustomizeType != BuildType::None) {
        type = state.finishCustomizeType;
        duration = state.finishCustomizeDuration;
    }
    if (type == BuildType::None || type == BuildType::CrossFade ||
        type == BuildType::CrossFadeWithBuildingObject)
        return onAppearAnimCompleted();
    appear(type, state, prev, duration);
}

void IsoStaticObject::stopCustomize() {
    StateOfISO* now = currentState();
    StateOfISO* shown = std::exchange(previewState_, nullptr);
    if (now && shown && buildState_ < 0 && (shown != now || now->finishCustomizeType != BuildType::None))
        showCustomizeAnim(*now, shown, false, true);
    isCustomizing_ = false;
    if (!isAppearAnimPlaying_) onAppearAnimCompleted();
}

void IsoStaticObject::onCustomizeCompleted() {
    customizing_.release();
    unloadUselessStates(false);
    if (auto* state = currentStateSilent()) setDrawing(state->isDrawing);
    if (hideOthersOnCustomize) showDependsObjects();
}

void IsoStaticObject::hide() {
    AbstractIsoStaticObject::hide();
    if (auto* state = currentState(); state && state->view)
        state->view->tweenAlpha(lookAlpha(), 0, AppearanceTimings().dependableAlphaDuration);
}

void IsoStaticObject::show(bool withAnim) {
    bool wasHidden = isHidden();
    AbstractIsoStaticObject::show(withAnim);
    auto* state = currentState();
    if (!wasHidden || isHidden() || !state || !state->view) return;
    if (withAnim)
        state->view->tweenAlpha(0, lookAlpha(), AppearanceTimings().dependableAlphaDuration);
    else
        state->view->setAlpha(lookAlpha());
}

bool IsoStaticObject::isVisibleByMainCamera(Vec2 cameraPosition, float radius) const {
    auto* state = currentStateSilent();
    return state && distance(node()->position().xy(), cameraPosition) - 1 < state->stateRadius + radius;
}

void IsoStaticObject::onHold() {
    if (auto clicker = S::di<ObjectClicker>()) clicker->onHoldIsoStatic(this);
}

// What was touched says so.
void IsoStaticObject::onReleaseShort() {
    AbstractIsoStaticObject::onReleaseShort();
    bounce();
}

void IsoStaticObject::bounce() {
    auto* state = currentState();
    if (!state || !state->view || isAppearAnimPlaying_) return;
    constexpr std::pair<Vec2, double> wobble[] = {
        {{1.04f, 0.95f}, 0}, {{0.98f, 1.03f}, 0.08}, {{1.01f, 0.99f}, 0.18}, {{1, 1}, 0.28}};
    for (auto& [to, delay] : wobble)
        Tween::scale(state->view->node(), Vec3(to, 1), delay ? 0.1 : 0.08).delay(delay).ease(Ease::OutSine);
}

}
