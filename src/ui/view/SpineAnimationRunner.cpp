#include "ui/view/SpineAnimationRunner.h"

#include "engine/base/Log.h"
#include "engine/scene/SceneNode.h"

namespace game {

DESCRIBE(SpineAnimationRunner::AnimData) {
    d.field("name", &SpineAnimationRunner::AnimData::name);
    d.field("loop", &SpineAnimationRunner::AnimData::loop);
    d.field("delay", &SpineAnimationRunner::AnimData::delay);
}
DESCRIBE(SpineAnimationRunner) {
    d.base<Scriptlet>();
    d.field("spineAsset", &SpineAnimationRunner::spineAsset);
    d.field("onAssetLoad", &SpineAnimationRunner::onAssetLoad);
    d.field("runAtStart", &SpineAnimationRunner::runAtStart);
    d.field("loadAsync", &SpineAnimationRunner::loadAsync);
    d.field("parent", &SpineAnimationRunner::parent);
    d.field("objectsToDisable", &SpineAnimationRunner::objectsToDisable);
    d.field("loopAnimationsChain", &SpineAnimationRunner::loopAnimationsChain);
    d.field("animations", &SpineAnimationRunner::animations);
}

Steplet SpineAnimationRunner::start() {
    if (spineAsset.isEmpty() || animations.empty() || !runAtStart) co_return;
    if (loadAsync) co_yield spineAsset.loadAssetAsyncSteplet();
    onAssetLoaded();
}

// Doesn't ask for runAtStart, but still needs a move, since onAssetLoaded() reads animations[0].
void SpineAnimationRunner::runAllAnimations() {
    if (!spineAsset.isEmpty() && !animations.empty()) onAssetLoaded();
}

Ref<Skeletal> SpineAnimationRunner::makeSkeleton(const Ref<SceneNode>& place, const std::string& skin) {
    auto source = spineAsset.asset<SceneNode>();
    if (!source || !source->get<Skeletal>()) {
        Log::warning("no skeleton " + spineAsset.pathToAsset().toString(), node()->name);
        return {};
    }
    auto skeleton = instantiate(source, place)->get<Skeletal>();
    skeleton->setSkin(skin);
    for (auto& standIn : objectsToDisable)
        if (standIn) standIn->setActive(false);
    return skeleton;
}

void SpineAnimationRunner::onAssetLoaded() {
    if (!parent) return;
    // The first move's name is the skin's name too.
    anim_ = makeSkeleton(parent, animations[0].name);
    if (!anim_) return;
    if (loopAnimationsChain) anim_->completed().add({this, &SpineAnimationRunner::onAnimationComplete});
    runChain();
    startSteplet(tellLoaded());
}

// Waits a frame before it tells the listeners.
Steplet SpineAnimationRunner::tellLoaded() {
    co_yield nullptr;
    onAssetLoad.raise();
}

// The first move begins at once, whatever its delay says; delays count from the second on. The
// count goes back to 0 together with the queue, so both stay in step.
void SpineAnimationRunner::runChain() {
    currentAnimationIndex_ = 0;
    anim_->clear();
    anim_->set(0, animations[0].name, animations[0].loop);
    for (size_t i = 1; i < animations.size(); ++i)
        anim_->add(0, animations[i].name, animations[i].loop, animations[i].delay);
}

// With three moves the count goes 1, 2, 3, and at 3 the chain is set up again.
void SpineAnimationRunner::onAnimationComplete(const TrackEntry&) {
    if (++currentAnimationIndex_ >= animations.size()) runChain();
}

}
