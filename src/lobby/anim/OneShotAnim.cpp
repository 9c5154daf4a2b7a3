/*
 * Runs one animation of a cut-scene from init to destroyAnim. init dresses the mimics in the
 * pictures of things on the island, hides the thing it replaces and reports back, at once or after
 * the skeleton's first completion. From then on others find it by its custom name through spawned,
 * send triggers, change mimics or ask where the camera should look. When the node goes, onDestroy
 * shows the hidden thing again, so init and destruction form a pair.
 */
#include "lobby/anim/OneShotAnim.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(OneShotAnim::MimicParams) {
    d.field("spriteRenderer", &OneShotAnim::MimicParams::spriteRenderer);
    d.field("isoObjectName", &OneShotAnim::MimicParams::isoObjectName);
    d.field("variant", &OneShotAnim::MimicParams::variant);
}
DESCRIBE(OneShotAnim) {
    d.base<Scriptlet>();
    d.field("animators", &OneShotAnim::animators);
    d.field("mimicObjects", &OneShotAnim::mimicObjects);
    d.field("particles", &OneShotAnim::particles);
    d.field("SpineAnimation", &OneShotAnim::spineAnimation);
    d.field("spineFocusBoneName", &OneShotAnim::spineFocusBoneName);
    d.field("focusTransform", &OneShotAnim::focus);
    d.field("replaces", &OneShotAnim::replaces);
    d.field("isForPhoto", &OneShotAnim::isForPhoto);
}

void OneShotAnim::error(const std::string& text) const { Log::error(text, node()->name); }

// Searches the scenes anew for each call and includes inactive nodes; the name is known only after
// init. With two of the same name the first one found is returned, with none an empty Ref.
Ref<OneShotAnim> OneShotAnim::spawned(const std::string& customName) {
    for (auto& anim : Scenes::findAll<OneShotAnim>(Inactive::Include))
        if (anim->customName_ == customName) return anim;
    return {};
}

void OneShotAnim::init(const std::string& customName, Action<> spawnCallback) {
    customName_ = customName;
    for (auto& [renderer, name, variant] : mimicObjects) {
        if (name.empty()) continue;
        auto look = spriteOf(name);
        // A look named "mill" and the variant "{0}_left" load "mill_left".
        renderer->sprite =
            look && !variant.empty() ? Assets::load<Sprite>(Text::replace(variant, "{0}", look->name)) : look;
    }
    if (!replaces.empty()) replaced_ = S::di<IsoFieldController>()->getIsoFieldObjectByName(replaces);
    if (replaced_) replaced_->hide();
    if (!spineAnimation) return spawnCallback();
    spawnCallback_ = std::move(spawnCallback);
    spineAnimation->completed().add({this, &OneShotAnim::onSpineAnimationCompleted});
}

void OneShotAnim::onSpineAnimationCompleted() {
    // Unsubscribes first, so that later rounds of the skeleton don't call back again; the exchange
    // also leaves the member empty before the callback runs.
    spineAnimation->completed().remove({this, &OneShotAnim::onSpineAnimationCompleted});
    std::exchange(spawnCallback_, {})();
}

Ref<SceneNode> OneShotAnim::focusTransform() const {
    auto bone = spineAnimation ? spineAnimation->bone(spineFocusBoneName) : nullptr;
    return bone ? bone : focus ? focus : node();
}

void OneShotAnim::setTrigger(const std::string& triggerName, const std::string& objectName) {
    if (triggerName.empty()) return error("a trigger has a name");
    bool isFound = false;
    for (auto& animator : animators) {
        // Without an object name each animator gets the trigger; with one, only the first whose
        // node bears it, and later namesakes are passed over.
        if (!objectName.empty() && (isFound || animator->node()->name != objectName)) continue;
        animator->setTrigger(triggerName);
        isFound = true;
    }
    if (!isFound && !objectName.empty()) error("there is no animator " + objectName);
}

void OneShotAnim::tryApplyMimic(const std::string& mimicName, const std::string& isoObjectName,
                                const std::string& isoObjectStateName) {
    applyMimic(mimicName, spriteOf(isoObjectName, isoObjectStateName));
}

void OneShotAnim::applyMimic(const std::string& mimicName, const Ref<Sprite>& sprite) {
    for (auto& [renderer, name, variant] : mimicObjects)
        if (renderer && renderer->node()->name == mimicName) return void(renderer->sprite = sprite);
    error("there is no mimic " + mimicName);
}

Ref<Sprite> OneShotAnim::spriteOf(const std::string& isoObjectName, const std::string& stateName) const {
    auto thing =
        S::di<IsoFieldController>()->getIsoFieldObjectByName(isoObjectName).as<AbstractIsoStaticObject>();
    if (!thing) return {};
    // -1 stands for no state asked for, and leads to the present look below just as an unknown
    // state does, only without the error.
    int state = stateName.empty() ? -1 : thing->indexOfState(stateName);
    if (state >= 0) return thing->stateList()[size_t(state)].mainSprite();
    if (!stateName.empty()) error(isoObjectName + " has no state " + stateName + ", its present one serves");
    auto* current = thing->currentState();
    return current ? current->mainSprite() : nullptr;
}

void OneShotAnim::onDestroy() {
    if (replaced_) replaced_->show(true);
}

void OneShotAnim::destroyAnim(float delay) {
    for (auto& one : particles)
        if (one) one->stop();
    if (delay > 0)
        destroy(node(), delay);
    else
        destroyNow(node());
}

}
