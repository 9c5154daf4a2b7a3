/*
 * Switches the children of its node off and on as the listed popups open and close. Popup events
 * only trigger a fresh look at the manager.
 */
#include "ui/popups/HiderByPopup.h"

#include "core/registry/ComponentProvider.h"
#include "engine/scene/SceneNode.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(HiderByPopup) {
    d.base<Scriptlet>();
    d.field("popups", &HiderByPopup::popups).tag("names", "popups");
}

void HiderByPopup::onStart() {
    auto manager = D::i<IPopupManager>();
    Action<Ref<Popup>> changed{this, [this](const Ref<Popup>&) { follow(); }};
    listen(manager->setPopupEventHandler, changed);
    listen(manager->popupClosed, changed);
}

void HiderByPopup::follow() {
    auto manager = D::i<IPopupManager>();
    if (!manager) return; // the game ends
    bool isOpen = std::ranges::any_of(popups, [&](auto& name) { return manager->isPopupOpened(name); });
    // Children are touched only when the answer changes, so a second listed popup opening over the
    // first does nothing here.
    if (isOpen == std::exchange(isHidden_, isOpen)) return;
    for (SceneNode* child : node()->children()) child->setActive(!isOpen);
}

}
