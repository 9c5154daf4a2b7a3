/*
 * Tells the people under its node when scenes come and go, and keeps shared idle items. It listens
 * to the scene events from onCreate to onDestroy.
 */
#include "lobby/flow/life/IsoAlivesContainer.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/scene/Scenes.h"
#include "lobby/world/objects/IsoFieldController.h"

namespace game {

DESCRIBE(IsoAlivesContainer) { d.base<Scriptlet>(); }

void IsoAlivesContainer::onCreate() {
    ComponentProvider::registerComponent<IsoAlivesContainer>(this);
    Scenes::loaded.add({this, &IsoAlivesContainer::enter});
    Scenes::unloaded.add({this, &IsoAlivesContainer::leave});
}

void IsoAlivesContainer::onDestroy() {
    Scenes::loaded.remove({this, &IsoAlivesContainer::enter});
    Scenes::unloaded.remove({this, &IsoAlivesContainer::leave});
}

// Collected on first use and kept; children added later aren't noticed. While nobody has been
// found, each call searches again.
const std::vector<Ref<IsoAlive>>& IsoAlivesContainer::alives() {
    if (alives_.empty())
        for (auto& child : node()->children())
            if (auto person = child->get<IsoAlive>()) alives_.push_back(person);
    return alives_;
}

void IsoAlivesContainer::enter() {
    if (!S::di<IsoFieldController>()) return;
    for (auto& person : alives()) person->onIsoSceneEntered();
    // A loop of its own, so that everybody has entered the scene before the first one hears that
    // the field is ready.
    for (auto& person : alives()) person->onFieldReady();
}

void IsoAlivesContainer::leave() {
    for (auto& person : alives()) person->onIsoSceneExited();
}

// Made on first request; the same name and place give the same item from then on.
std::shared_ptr<IdleItem> IsoAlivesContainer::idle(const std::string& idleName, const std::string& place) {
    auto& idle = idles_[{idleName, place}];
    if (!idle) idle = std::make_shared<IdleItem>();
    return idle;
}

}
