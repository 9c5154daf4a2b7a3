/*
 * Switches two lists of nodes by the screen type, once on being enabled and again with each event
 * of the manager. Without a manager the nodes stay as they are.
 */
#include "ui/view/VisibilityByScreenTypeObjects.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(VisibilityByScreenTypeObjects) {
    d.base<Scriptlet>();
    d.field("mobileObjects", &VisibilityByScreenTypeObjects::mobileObjects);
    d.field("tabletObjects", &VisibilityByScreenTypeObjects::tabletObjects);
}

void VisibilityByScreenTypeObjects::onEnable() {
    screenTypeManager_ = S::di<UIScreenTypeManager>();
    if (!screenTypeManager_) return;
    listen(screenTypeManager_->screenTypeChangeEvent, {this, &VisibilityByScreenTypeObjects::show});
    // The event may have been raised before this one listened, so the present type is asked for
    // too.
    show(screenTypeManager_->currentScreenType());
}

void VisibilityByScreenTypeObjects::show(ScreenType type) const {
    for (auto& one : mobileObjects)
        if (one) one->setActive(type == ScreenType::Tablet);
    for (auto& one : tabletObjects)
        if (one) one->setActive(type == ScreenType::Phone);
}

}
