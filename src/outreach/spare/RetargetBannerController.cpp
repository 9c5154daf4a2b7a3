/*
 * Registers itself for the scene and then destroys its node, as checkCondition() always says no.
 * Were the banner kept, onClick() would open the popup named in popupName.
 */
#include "outreach/spare/RetargetBannerController.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(RetargetBannerController) {
    d.base<Scriptlet>();
    d.field("popupName", &RetargetBannerController::popupName).tag("names", "popups");
    d.call("OnClick", &RetargetBannerController::onClick);
}

void RetargetBannerController::onCreate() {
    SceneComponentProvider::registerComponent<RetargetBannerController>(this);
    if (!checkCondition()) destroy(node());
}

void RetargetBannerController::onClick() { D::i<IPopupManager>()->openPopup(popupName); }

}
