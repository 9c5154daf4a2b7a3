/*
 * Opens the panel in which the looks of an object are chosen, and keeps the sequence waiting until
 * its callback has started wait and that has ended. Without a panel or an object, or when the
 * choice was already made, the command stops at once.
 */
#include "quests/commands/SequencerCommandImageSelectUI.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/states/IImageSelectUI.h"

namespace game {

DESCRIBE(SequencerCommandImageSelectUI) { d.base<SequencerCommand>(); }

void SequencerCommandImageSelectUI::play(const Value&) {
    using Flags = ImageSelectionFlags;
    auto panel = S::di<IImageSelectUI>();
    auto field = S::di<IsoFieldController>();
    auto object =
        field ? field->getIsoFieldObjectByName(getParameter(0)).as<AbstractIsoStaticObject>() : nullptr;
    // A build under way counts as a choice, and so does a current state that the player could have
    // selected.
    bool isChosen =
        object && (object->buildingStateInd() >= 0 || object->currentStateSilent()->isSelectableByPlayer);
    if (!panel || !object || isChosen) return stop();
    int lesson = getParameterAsBool(1) ? Flags::showTutorial : 0;
    panel->show(getParameter(0), Flags::isSequence | Flags::freeSelection | Flags::build | lesson,
                {this, [this, object] { startSteplet(wait(object)); }});
}

// What takes no time of the clock is seen to its end.
Steplet SequencerCommandImageSelectUI::wait(Ref<AbstractIsoStaticObject> object) {
    // A build with a duration above 0 isn't waited for, so the story goes on while it runs.
    while (object && object->buildingObject() && object->buildingObject()->buildDuration() == 0)
        co_yield nullptr;
    stop();
}

}
