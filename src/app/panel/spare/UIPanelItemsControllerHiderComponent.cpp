/*
 * Starts the animated hiding once, in onStart(), and does nothing where the lookup finds no panel
 * controller.
 */
#include "app/panel/spare/UIPanelItemsControllerHiderComponent.h"

#include "app/panel/UIPanelItemsController.h"
#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(UIPanelItemsControllerHiderComponent) { d.base<Scriptlet>(); }

void UIPanelItemsControllerHiderComponent::onStart() {
    if (auto panel = S::di<UIPanelItemsController>()) panel->hide(true);
}

}
