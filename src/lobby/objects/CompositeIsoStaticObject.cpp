#include "lobby/objects/CompositeIsoStaticObject.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoBuildingObjectFactory.h"
#include "lobby/objects/IsoStaticBuildingObject.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

namespace {

constexpr float appearDelay = 0.1f;

}

DESCRIBE(CompositeIsoStaticObject) {
    d.base<AbstractIsoStaticObject>();
    d.field("groupObjects", &CompositeIsoStaticObject::groupObjects);
    d.field("overrideAppearDelay", &CompositeIsoStaticObject::overrideAppearDelay);
    d.field("UseOneShotAnimOnCustomize", &CompositeIsoStaticObject::useOneShotAnimOnCustomize);
    d.field("UseOneShotAnimOnBuild", &CompositeIsoStaticObject::useOneShotAnimOnBuild);
}

void CompositeIsoStaticObject::onCreate() {
    std::erase(groupObjects, nullptr);
    Vec3 sum;
    for (auto& one : groupObjects) {
        one->compositeParent = this;
        sum += one->node()->position();
    }
    if (!focusPoint) {
        focusPoint = SceneNode::create("Middle", node());
        focusPoint->setPosition(sum / float(std::max<size_t>(groupObjects.size(), 1)));
    }
    AbstractIsoStaticObject::onCreate();
}

float CompositeIsoStaticObject::delay() const {
    return overrideAppearDelay < 0 ? appearDelay : overrideAppearDelay;
}

bool CompositeIsoStaticObject::isBuildingObjectLoading() const {
    return std::ranges::any_of(groupObjects, [](auto& one) { return one->isBuildingObjectLoading(); });
}

UDModifications CompositeIsoStaticObject::createSaveModifications() const {
    UDModifications all = AbstractIsoStaticObject::createSaveModifications();
    for (auto& one : groupObjects) std::ranges::copy(one->createSaveModifications(), std::back_inserter(all));
    return all;
}

UDModifications CompositeIsoStaticObject::getStateModifications(const std::string& stateName,
                                                                bool isBuilding) const {
    UDModifications all;
    for (auto& one : groupObjects)
        std::ranges::copy(one->getStateModifications(stateName, isBuilding), std::back_inserter(all));
    if (!all.empty())
        if (auto own = model()->isoUserData()->createModification(all[0]->string_value))
            all.insert(all.begin(), own);
    return all;
}

void CompositeIsoStaticObject::setState(const StateSave& state, Action<> done) {
    for (auto& one : groupObjects) static_cast<IsoFieldObject&>(*one).setState(state, {});
    done();
}

void CompositeIsoStaticObject::setState(int newStateInd, bool enable) {
    auto* before = const_cast<StateOfISO*>(currentStateSilent());
    for (auto& one : groupObjects) one->setStateByInd(newStateInd, enable);
    onStateChanged.raise(before, const_cast<StateOfISO*>(currentStateSilent()), this);
}

void CompositeIsoStaticObject::setBuildState(int buildStateInd) {
    for (auto& one : groupObjects) one->setBuildState(buildStateInd);
}

// Restored, all of them go on at once.
void CompositeIsoStaticObject::showBuildingView(bool fromInit, float overrideDuration,
                                                OnBuildStarted onBuildStarted) {
    if (!fromInit) return void(startSteplet(build(overrideDuration, std::move(onBuildStarted))));
    for (auto& one : groupObjects) one->showBuildingView(true, overrideDuration, {});
    onBuildStarted(this);
}

bool CompositeIsoStaticObject::showSpineAnim(Action<> callback) {
    auto end = [this, callback = std::move(callback)] {
        callback();
        for (auto& one : groupObjects) one->show(false);
        showDependsObjects();
    };
    if (!playSkeleton(currentStateSilent()->name, {this, end})) return false;
    for (auto& one : groupObjects) one->hide();
    hideDependsObjects();
    return true;
}

Steplet CompositeIsoStaticObject::build(float overrideDuration, OnBuildStarted onBuildStarted) {
    auto complete = [this] {
        for (auto& one : groupObjects)
            if (auto single = one.as<IsoStaticObject>()) single->onBuildCompleted();
    };
    if (useOneShotAnimOnBuild && showSpineAnim({this, complete})) {
        onBuildStarted(this);
        co_return;
    }
    auto factory = S::di<IsoBuildingObjectFactory>();
    auto site = factory ? factory->buildGroup(*this) : nullptr;
    if (site) {
        isSiteDone_ = false;
        while (site && !isSiteDone_) co_yield nullptr;
        for (auto& one : groupObjects) one->showBuildingView(false, overrideDuration, {});
        onBuildStarted(this);
        co_return;
    }
    for (auto& one : groupObjects) {
        one->showBuildingView(false, overrideDuration, {});
        co_yield Seconds{delay()};
    }
    onBuildStarted(this);
}

void CompositeIsoStaticObject::rushBuilding() {
    for (auto& one : groupObjects) one->rushBuilding();
}

void CompositeIsoStaticObject::startCustomize() {
    if (hideOthersOnCustomize) hideDependsObjects();
    for (auto& one : groupObjects) one->startCustomize();
}

void CompositeIsoStaticObject::showPreview(const std::string& stateName) {
    stopSteplet(previewing_);
    previewing_ = startSteplet(preview(stateName));
}

Steplet CompositeIsoStaticObject::preview(std::string stateName) {
    for (auto& one : groupObjects) {
        bool changes = !one->previewState() || one->previewState()->name != stateName;
        one->showPreview(stateName);
        if (changes) co_yield Seconds{delay()};
    }
}

void CompositeIsoStaticObject::stopCustomize() {
    stopSteplet(previewing_);
    if (hideOthersOnCustomize) showDependsObjects();
    if (!useOneShotAnimOnCustomize || !showSpineAnim({})) return void(startSteplet(revert()));
    for (auto& one : groupObjects) one->stopCustomize();
}

Steplet CompositeIsoStaticObject::revert() {
    for (auto& one : groupObjects) {
        if (one->previewState() != one->currentStateSilent()) co_yield Seconds{delay()};
        one->stopCustomize();
    }
}

void CompositeIsoStaticObject::hide() {
    AbstractIsoStaticObject::hide();
    for (auto& one : groupObjects) one->hide();
}

void CompositeIsoStaticObject::show(bool withAnim) {
    AbstractIsoStaticObject::show(withAnim);
    for (auto& one : groupObjects) one->show(withAnim);
}

}
