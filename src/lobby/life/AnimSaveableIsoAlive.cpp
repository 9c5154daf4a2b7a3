/*
 * Remembers the pose a conversation has left a person in and restores it at the next start.
 * lastUsedTrigger_ carries it: doActionAnimate() sets it, a walk or a cancelled action clears it,
 * and fillSceneSpecificUserData() writes it out with the heading. On the way back init() reads
 * both, onFieldReady() looks for a seat, and initOnRigSpawned() plays the trigger on the rig.
 */
#include "lobby/life/AnimSaveableIsoAlive.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/ports/IIdleManager.h"
#include "lobby/save/IsoModelUserData.h"

namespace game {

DESCRIBE(AnimSaveableIsoAlive) { d.base<IsoAlive>(); }

void AnimSaveableIsoAlive::init(std::shared_ptr<IsoModel> model) {
    if (auto data = model ? model->isoUserData() : nullptr) {
        if (rotatableBody) rotatableBody->setLocalEuler({0, data->angle(), 0});
        lastUsedTrigger_ = data->lastTrigger();
    }
    // The model is moved away here, so its data has to be read above.
    IsoAlive::init(std::move(model));
}

// They were saved on the tile before their seat.
void AnimSaveableIsoAlive::onFieldReady() {
    IsoAlive::onFieldReady();
    // Only a sitting pose needs a seat. If none is free nearby, the person stays on the saved
    // tile.
    auto seat = sits(lastUsedTrigger_) ? IsoSpots::freeSeatNear(*this, 2.5f) : std::nullopt;
    if (!seat) return;
    reserveSeat(*seat);
    sitDown(true);
}

void AnimSaveableIsoAlive::initOnRigSpawned() {
    IsoAlive::initOnRigSpawned();
    if (!haveSavedAnimation()) return;
    if (auto rig = currentAnimRig()) rig->setActionTrigger(lastUsedTrigger_, {}, true);
}

void AnimSaveableIsoAlive::markBusy(bool isBusy) const {
    auto idles = S::di<IIdleManager>();
    // Does nothing if the manager already has the wanted state, so a person isn't marked twice.
    if (!idles || !isCharacterEnabled() || idles->isCharacterBusy(name) == isBusy) return;
    isBusy ? idles->markBusy(name, false) : idles->markFree(name);
}

void AnimSaveableIsoAlive::doActionMove(int x, int y, const std::string& specialBool, float time,
                                        float finalDirection) {
    lastUsedTrigger_.clear();
    IsoAlive::doActionMove(x, y, specialBool, time, finalDirection);
}

// Only what lasts: nobody waves for ever.
void AnimSaveableIsoAlive::doActionAnimate(const std::string& trigger) {
    auto rig = currentAnimRig();
    // Within a conversation a trigger without a lasting pose wipes the one before: sitting down
    // and then waving leaves nothing to save. Outside one the remembered trigger stays as it is.
    if (isInConversation() && rig) lastUsedTrigger_ = rig->leadsToPose(trigger) ? trigger : "";
    IsoAlive::doActionAnimate(trigger);
}

void AnimSaveableIsoAlive::cancelAction(Action<> onCancel) {
    // Cleared before save(), since what is stored depends on it.
    lastUsedTrigger_.clear();
    save();
    IsoAlive::cancelAction(std::move(onCancel));
}

void AnimSaveableIsoAlive::onConversationEnded() {
    IsoAlive::onConversationEnded();
    save();
    // A kept pose makes the person busy, and without one they are free again.
    markBusy(haveSavedAnimation());
}

void AnimSaveableIsoAlive::fillSceneSpecificUserData(JSONNode& scene) const {
    using Keys = IsoModelUserData::Keys;
    IsoAlive::fillSceneSpecificUserData(scene);
    if (haveSavedAnimation()) {
        scene[Keys::lastTrigger] = lastUsedTrigger_;
        scene[Keys::angle] = heading();
    } else {
        // The scene may still hold the keys of an earlier pose, which would come back at the next
        // start.
        scene.remove(Keys::lastTrigger);
        scene.remove(Keys::angle);
    }
}

}
