#include "lobby/life/IsoAlivesContainer.h"

#include "core/ports/NeededBundles.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/save/IsoModel.h"
#include "lobby/save/IsoModelUserData.h"
#include "ui/view/OneByChance.h"

namespace game {

DESCRIBE(IsoAlivesContainer) { d.base<Scriptlet>(); }

// Lives there by the player's data, which counts in levels, too.
static bool isIslander(const Ref<IsoAlive>& person) {
    auto manager = D::i<AbstractGEManager>();
    auto model = manager ? manager->getModelManager()->getModel<IsoModel>(person->name) : nullptr;
    return model && model->isoUserData()->json()[IsoModelUserData::Keys::active].asBool();
}

void IsoAlivesContainer::onCreate() {
    ComponentProvider::registerComponent<IsoAlivesContainer>(this);
    listen(Scenes::loaded, {this, &IsoAlivesContainer::enter});
    listen(Scenes::unloaded, {this, &IsoAlivesContainer::leave});
    listen(NeededBundles::forProgress, {this, &IsoAlivesContainer::addNeededBundles});
    listen(OneByChance::choosing, {this, &IsoAlivesContainer::leaveOutStrangers});
}

const std::vector<Ref<IsoAlive>>& IsoAlivesContainer::alives() {
    if (alives_.empty())
        for (auto& child : node()->children())
            if (auto person = child->get<IsoAlive>()) alives_.push_back(person);
    return alives_;
}

void IsoAlivesContainer::enter() {
    if (!S::di<IsoFieldController>()) return;
    for (auto& person : alives()) person->onIsoSceneEntered();
    for (auto& person : alives()) person->onFieldReady();
}

void IsoAlivesContainer::leave() {
    for (auto& person : alives()) person->onIsoSceneExited();
}

void IsoAlivesContainer::leaveOutStrangers(std::vector<Ref<SceneNode>>& people) {
    if (std::ranges::none_of(alives(), isIslander)) return; // the island hasn't been seen yet
    std::erase_if(people, [&](auto& one) {
        auto person = std::ranges::find(alives(), Text::lower(one->name), &IsoAlive::name);
        return person != alives().end() && !isIslander(*person);
    });
}

void IsoAlivesContainer::addNeededBundles(std::vector<std::string>& names) {
    for (auto& person : alives())
        if (!person->rigsSettings.empty() && person->rigsSettings[0] && isIslander(person))
            names.push_back(person->rigsSettings[0]->rigObject.pathToAsset().assetBundleName);
}

std::shared_ptr<IdleItem> IsoAlivesContainer::idle(const std::string& idleName, const std::string& place) {
    auto& idle = idles_[{idleName, place}];
    if (!idle) idle = std::make_shared<IdleItem>();
    return idle;
}

}
