/*
 * Fills a dropdown with resource names, tracks the chosen one and shows its balance. The add
 * button changes nothing itself but sends an "add" act with the name and the amount, while
 * resourceModification applies a change to the player's data directly.
 */
#include "tools/debug/player/ResourcesGiver.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/entities/Resources.h"
#include "goods/claims/PlayerWallet.h"
#include "tools/debug/ToolHand.h"

namespace game {

DESCRIBE(ResourcesGiver) {
    d.base<BaseDebugComponent>();
    d.field("resourcesDropdown", &ResourcesGiver::resourcesDropdown);
    d.field("currentValue", &ResourcesGiver::currentValue);
    d.field("resourcesQuantityInputField", &ResourcesGiver::resourcesQuantityInputField);
    d.call("AddResource", &ResourcesGiver::addResource);
}

std::vector<std::string> ResourcesGiver::resourceNames() {
    // These three are offered even while there is no model manager. The loop below skips names
    // that are already in, so none of them is listed twice.
    std::vector<std::string> names{Resources::goldResourceName, PlayerWallet::starResource, "life"};
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    if (!models) return names;
    for (auto& resource : models->getModels<ResourceModel>())
        if (std::ranges::find(names, resource->name()) == names.end()) names.push_back(resource->name());
    return names;
}

// At once, also while somebody talks.
bool ResourcesGiver::resourceModification(const std::string& name, int amount) {
    auto resource = PlayerWallet::of(name);
    if (resource)
        Player::data()->applyUDModifications(resource->createModificationByValue(amount), {.mayWait = false});
    return resource != nullptr;
}

void ResourcesGiver::init() {
    BaseDebugComponent::init();
    resourcesDropdown->options = resourceNames();
    // Added before the first entry is chosen, so that the listener is in place for that choice
    // too.
    resourcesDropdown->onChange.add({this, &ResourcesGiver::onResourceSelected});
    resourcesDropdown->setValue(0);
}

void ResourcesGiver::onResourceSelected(int) {
    trackedResource_ = PlayerWallet::of(resourcesDropdown->chosen());
}

void ResourcesGiver::onFrame() {
    // Read anew in each frame, so changes made elsewhere show up as well. The text is empty while
    // no resource is tracked.
    if (currentValue) currentValue->text = trackedResource_ ? Text::toText(trackedResource_->balance()) : "";
}

void ResourcesGiver::addResource() {
    if (auto amount = Text::parse<int>(resourcesQuantityInputField->text()))
        ToolHand::doActs(Text::format("add {0} {1}", ToolHand::quoted(resourcesDropdown->chosen()), *amount));
}

}
