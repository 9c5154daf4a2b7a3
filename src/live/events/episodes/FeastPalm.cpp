/*
 * An object of the island that takes up its tiles from the start, and answers each short tap with
 * a small bounce. It opens the window of the event named in eventName only while that is really
 * activated and not finished.
 */
#include "live/events/episodes/FeastPalm.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/motion/Tween.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "lobby/objects/IsoFieldController.h"

namespace game {

DESCRIBE(FeastPalm) {
    d.base<BaseIsoFieldObject>();
    d.field("eventName", &FeastPalm::eventName);
}

// Nobody walks through it.
void FeastPalm::onStart() {
    if (auto field = S::di<IsoFieldController>()) field->tiles().place(*isoObject());
}

void FeastPalm::onReleaseShort() {
    Tween::scale(node(), 1, 0.25).from(1.06f).ease(Ease::OutBack);
    auto manager = D::i<SinglePlayerEventManager>();
    auto event = manager ? manager->getEventByName(eventName) : nullptr;
    if (event && event->isReallyActivated() && !event->isFinished()) event->showProgressExternal();
}

}
