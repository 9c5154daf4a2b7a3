/*
 * Plays a typed line of commands, one sequence at a time: activeSequencer_ is set while it runs
 * and blocks another start. Both the end of the sequence and the TurnOff call lead to turnOff(),
 * which closes the sequencer and frees the button.
 */
#include "story/quests/commands/DebugToolRunSequencerCommand.h"

#include "engine/scene/Scenes.h"
#include "story/dialogue/running/DialogueManager.h"

namespace game {

DESCRIBE(DebugToolRunSequencerCommand) {
    d.base<Scriptlet>();
    d.field("command", &DebugToolRunSequencerCommand::command);
    d.field("button", &DebugToolRunSequencerCommand::button);
    d.field("firstScene", &DebugToolRunSequencerCommand::firstScene);
    d.call("RunCommand", &DebugToolRunSequencerCommand::runCommand);
    d.call("TurnOff", &DebugToolRunSequencerCommand::turnOff);
}

void DebugToolRunSequencerCommand::onStart() {
    if (!firstScene.empty()) Scenes::load(firstScene);
}

void DebugToolRunSequencerCommand::runCommand() {
    if (activeSequencer_) return;
    button->interactable = false;
    activeSequencer_ = DialogueManager::playSequence(command->text());
    activeSequencer_->finishedSequenceHandler.add({this, &DebugToolRunSequencerCommand::turnOff});
}

void DebugToolRunSequencerCommand::turnOff() {
    // Cleared before closing, so a second call finds null and only enables the button again.
    if (auto sequencer = std::exchange(activeSequencer_, nullptr)) {
        // The handler fires on each frame until the sequencer is closed, so it is taken off first.
        sequencer->finishedSequenceHandler.remove({this, &DebugToolRunSequencerCommand::turnOff});
        sequencer->close();
    }
    button->interactable = true;
}

}
