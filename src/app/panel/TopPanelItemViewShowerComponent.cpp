/*
 * Ties some signs of the scene's panel to the time for which its node is enabled. The signs are
 * looked up by name, and names that the panel doesn't know are passed over.
 */
#include "app/panel/TopPanelItemViewShowerComponent.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(TopPanelItemViewShowerComponent) {
    d.base<Scriptlet>();
    d.field("showOnEnable", &TopPanelItemViewShowerComponent::showOnEnable);
    d.field("topPanelResources", &TopPanelItemViewShowerComponent::topPanelResources);
    d.field("standIn", &TopPanelItemViewShowerComponent::standIn);
}

void TopPanelItemViewShowerComponent::onEnable() {
    auto panel = S::di<UIPanelItemsController>();
    if (standIn)
        standIn->setActive(!panel || std::ranges::none_of(topPanelResources, [&](auto& name) {
            return bool(panel->getTutorialObject(name));
        }));
    if (!showOnEnable || !panel) return;
    for (auto& name : topPanelResources) panel->showItem(name, true);
}

void TopPanelItemViewShowerComponent::onDisable() {
    auto panel = S::di<UIPanelItemsController>();
    if (!showOnEnable || !panel) return;
    for (auto& name : topPanelResources) panel->hideItem(name, true);
}

}
