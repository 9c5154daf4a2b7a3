/*
 * Starts the lesson when the scene has one, and stops in either case, so the sequence doesn't wait
 * for its end.
 */
#include "quests/commands/SequencerCommandStartSelectUIChangeTutorial.h"

#include "core/registry/SceneComponentProvider.h"
#include "lobby/select/SelectUIChangeTutorial.h"

namespace game {

DESCRIBE(SequencerCommandStartSelectUIChangeTutorial) { d.base<SequencerCommand>(); }

void SequencerCommandStartSelectUIChangeTutorial::play(const Value&) {
    if (auto lesson = S::di<SelectUIChangeTutorial>()) lesson->startTutorial();
    stop();
}

}
