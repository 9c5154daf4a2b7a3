#include "live/darkmode/DarkModeStartTutorial.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "quests/questlog/QuestNotificationPanel.h"
#include "ui/popups/IPopupManager.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(DarkModeStartTutorial) {
    d.base<AbstractLobbyTutorial>();
    d.field("words", &DarkModeStartTutorial::words);
    d.field("darkness", &DarkModeStartTutorial::darkness);
    d.field("secondsToRead", &DarkModeStartTutorial::secondsToRead);
}

void DarkModeStartTutorial::startTutorial() {
    darkness->node()->setActive(false);
    words->setActive(false);
    startSteplet(show());
}

bool DarkModeStartTutorial::isCovered() const {
    auto notes = S::di<QuestNotificationPanel>();
    return D::i<IPopupManager>()->isPopupOpenedOrOpening() || (notes && notes->isTelling());
}

Steplet DarkModeStartTutorial::show() {
    co_yield nullptr;
    while (isCovered()) co_yield nullptr;
    if (!icon_ || !icon_->isActiveInTree()) co_return completeTutorial();
    wasSeen_ = true;
    follow();
    darkness->node()->setActive(true);
    words->setActive(true);
    for (double left = secondsToRead; left > 0 && !isCovered() && Input::touches().empty();
         left -= Time::unscaledDelta())
        co_yield nullptr;
    completeTutorial();
}

// It ends with the island.
void DarkModeStartTutorial::onLateFrame() {
    if (!icon_) return destroy(node());
    if (darkness->node()->isActive()) follow();
}

// The icon's column may still be on its way.
void DarkModeStartTutorial::follow() {
    constexpr float width = 116;
    Vec3 place = CameraExtension::getPosition(*node(), *icon_);
    place.z = words->position().z;
    words->setPosition(place);
    Vec3 middle = words->localPosition();
    darkness->holes = {{middle.x - width / 2, middle.y - width / 2, width, width}};
}

}
