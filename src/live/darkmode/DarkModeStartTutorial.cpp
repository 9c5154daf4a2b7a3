#include "live/darkmode/DarkModeStartTutorial.h"

#include "core/registry/ComponentProvider.h"
#include "engine/ui/UiRect.h"
#include "ui/popups/IPopupManager.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(DarkModeStartTutorial) {
    d.base<AbstractLobbyTutorial>();
    d.field("tutorial", &DarkModeStartTutorial::tutorial);
    d.field("darkness", &DarkModeStartTutorial::darkness);
}

void DarkModeStartTutorial::startTutorial() {
    darkness->node()->setActive(false);
    tutorial->node()->setActive(false);
    startSteplet(showTutorialSteplet());
}

Steplet DarkModeStartTutorial::showTutorialSteplet() {
    co_yield nullptr;
    while (D::i<IPopupManager>()->isPopupOpenedOrOpening()) co_yield nullptr;
    if (!icon_ || !icon_->isActiveInTree()) co_return completeTutorial();
    follow();
    darkness->node()->setActive(true);
    tutorial->node()->setActive(true);
    tutorial->showTutorial({this, [this](const Ref<AbstractLobbyTutorial>&) { completeTutorial(); }});
}

// It ends with the island.
void DarkModeStartTutorial::onLateFrame() {
    if (!icon_) return destroy(node());
    if (darkness->node()->isActive()) follow();
}

// The icon's column may still be on its way.
void DarkModeStartTutorial::follow() {
    constexpr float width = 108;
    Vec3 place = CameraExtension::getPosition(*node(), *icon_);
    place.z = tutorial->node()->position().z;
    tutorial->node()->setPosition(place);
    Vec3 middle = tutorial->node()->localPosition();
    darkness->holes = {{middle.x - width / 2, middle.y - width / 2, width, width}};
}

}
