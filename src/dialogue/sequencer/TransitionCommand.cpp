/*
 * Moves a share from 0 to 1 along DialogueTime and passes it to show(): first in begin(), then
 * each frame, and at last from finish(), which also stops the command. Until begin() is called,
 * onFrame() and finish() do nothing.
 */
#include "dialogue/sequencer/TransitionCommand.h"

#include "core/log/DebugConsole.h"
#include "dialogue/lines/DialogueTime.h"

namespace game {

DESCRIBE(TransitionCommand) { d.base<ExtendedSequencerCommand>(); }

void TransitionCommand::begin(float duration) {
    // Must be set before finish(), which otherwise returns without showing the end or stopping.
    isMoving_ = true;
    if (duration <= smoothMoveCutoff) return finish();
    start_ = DialogueTime::time();
    end_ = start_ + duration;
    show(0);
}

void TransitionCommand::onFrame() {
    if (!isMoving_) return;
    double now = DialogueTime::time();
    if (now >= end_) return finish();
    // From 10 to 12, the time 10.5 gives 0.25. The divisor is above zero, since begin() finishes
    // short durations at once.
    show(float((now - start_) / (end_ - start_)));
}

void TransitionCommand::finish() {
    // The flag is cleared first, so a second call, such as the one from onDestroy(), does nothing.
    if (!std::exchange(isMoving_, false)) return;
    show(1);
    stop();
}

Ref<SceneNode> TransitionCommand::needSubject(size_t index) {
    auto subject = getSubject(getParameter(index));
    if (!subject) complain("subject '" + getParameter(index) + "' wasn't found.");
    return subject;
}

void TransitionCommand::complain(const std::string& what) {
    std::string name = Type::of(*this).name();
    // "SequencerCommandFade" is told as "Fade()"; a derived class needs that prefix in its name.
    DebugConsole::log("Parlivo: Sequencer: " + name.substr(std::string_view("SequencerCommand").size()) +
                          "() " + what,
                      LogType::Warning);
    stop();
}

}
