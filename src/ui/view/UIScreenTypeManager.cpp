/*
 * Registers itself for its scene and raises the event with the fitting type whenever it is enabled
 * or the resolution changes. The type isn't stored but worked out at each call of
 * currentScreenType, which needs the device status that onCreate fetches.
 */
#include "ui/view/UIScreenTypeManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE_ENUM(ScreenType, Phone, Tablet);
DESCRIBE(UIScreenTypeManager) { d.base<Scriptlet>(); }

void UIScreenTypeManager::onCreate() {
    SceneComponentProvider::registerComponent<UIScreenTypeManager>(this);
    deviceStatus_ = ComponentProvider::registerInSingleScope<DeviceStatus>();
    deviceStatus_->onResolutionChange.add({this, &UIScreenTypeManager::init});
}

void UIScreenTypeManager::init() { selectScreenType(currentScreenType()); }

// Only tells the listeners: a type chosen here by hand lasts until the next init.
void UIScreenTypeManager::selectScreenType(ScreenType screenType) { screenTypeChangeEvent.raise(screenType); }

ScreenType UIScreenTypeManager::currentScreenType() const {
    bool isWide = deviceStatus_->aspectRationHigherThan(DeviceStatus::AspectRatioSupport::Aspect3by2);
    return isWide ? ScreenType::Phone : ScreenType::Tablet;
}

}
