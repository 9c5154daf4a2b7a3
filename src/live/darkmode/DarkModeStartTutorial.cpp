/*
 * Dims everything around one icon and shows a text there, until the time is over, a touch comes or
 * something covers it. startTutorial hides both parts and starts show, which waits for a free
 * view, places them with follow and drives the darkness with dim. The icon has to be given by
 * pointAt before, as onLateFrame destroys the node without one.
 */
#include "live/darkmode/DarkModeStartTutorial.h"

#include "core/ports/IDayTime.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"
#include "quests/questlog/QuestNotificationPanel.h"
#include "ui/popups/IPopupManager.h"
#include "ui/view/CameraExtension.h"

namespace game {

DESCRIBE(DarkModeStartTutorial) {
    d.base<AbstractLobbyTutorial>();
    d.field("words", &DarkModeStartTutorial::words);
    d.field("text", &DarkModeStartTutorial::text);
    d.field("textByDay", &DarkModeStartTutorial::textByDay);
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
    // The icon may have gone or been hidden during the wait. Then wasSeen_ stays false, so
    // isTutorialCompleted doesn't count it as seen.
    if (!icon_ || !icon_->isActiveInTree()) co_return completeTutorial();
    wasSeen_ = true;
    follow();
    if (auto time = S::di<IDayTime>(); time && time->isDay()) text->key = textByDay;
    // The alpha from the scene is the darkest value, and it has to be read before dim(0)
    // overwrites it.
    mostDark_ = darkness->colour.a;
    dim(0);
    darkness->node()->setActive(true);
    words->setActive(true);
    for (double time = 0; time < secondsToRead && !isCovered() && Input::touches().empty();
         time += Time::unscaledDelta()) {
        dim(time);
        co_yield nullptr;
    }
    completeTutorial();
}

void DarkModeStartTutorial::dim(double sinceStart) {
    constexpr double coming = 0.4, until = 1.8, leaving = 0.6; // seconds
    // The lower of two ramps counts: 0.2 s gives 0.2 / 0.4 = 0.5, and 1.5 s gives 0.3 / 0.6 = 0.5.
    // From 0.4 to 1.2 s both are at least 1, which is clamped to full darkness. After 1.8 s the
    // share is negative, so the darkness is gone while the words stay.
    double share = std::min(sinceStart / coming, (until - sinceStart) / leaving);
    darkness->colour = darkness->colour.withAlpha(lerpClamped(0, mostDark_, float(share)));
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
    // Read after the move, so that the hole is centred on the new place: around 0 it reaches from
    // -58 to 58.
    Vec3 middle = words->localPosition();
    darkness->holes = {{middle.x - width / 2, middle.y - width / 2, width, width}};
}

}
