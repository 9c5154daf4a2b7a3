/*
 * Offers its node to the popup manager as a parent while enabled and withdraws it when disabled;
 * without a manager at that moment, the call is simply skipped.
 */
#include "ui/spare/PopupParentRegistrator.h"

#include "engine/scene/Scenes.h"
#include "ui/popups/PopupManager.h"

namespace game {

DESCRIBE(PopupParentRegistrator) { d.base<Scriptlet>(); }

void PopupParentRegistrator::onEnable() {
    if (auto manager = Scenes::find<PopupManager>()) manager->registerPopupParent(node());
}

void PopupParentRegistrator::onDisable() {
    if (auto manager = Scenes::find<PopupManager>()) manager->unregisterPopupParent(node());
}

}
