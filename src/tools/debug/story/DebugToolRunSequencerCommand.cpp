#include "tools/debug/story/DebugToolRunSequencerCommand.h"

#include "core/ports/Toast.h"
#include "core/registry/ComponentProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "tools/debug/ToolHand.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(DebugToolRunSequencerCommand) {
    d.base<DebugSceneDependedTool>();
    d.field("command", &DebugToolRunSequencerCommand::command);
    d.field("button", &DebugToolRunSequencerCommand::button);
    d.call("TurnOff", &DebugToolRunSequencerCommand::stopCommand);
}

void DebugToolRunSequencerCommand::init() {
    DebugSceneDependedTool::init();
    button->onClick.add({this, &DebugToolRunSequencerCommand::runCommand});
}

void DebugToolRunSequencerCommand::runCommand() {
    if (activeSequencer_) return;
    button->interactable = false;
    ToolHand::tell("stage " + ToolHand::quoted(command->text()));
    if (D::i<IPopupManager>()->activePopup())
        Toast::log("It plays as soon as no window is open.", Toast::LogLevel::Warning, 4);
    activeSequencer_ = DialogueManager::playSequence(command->text());
    activeSequencer_->finishedSequenceHandler.add({this, &DebugToolRunSequencerCommand::turnOff});
}

void DebugToolRunSequencerCommand::stopCommand() {
    if (activeSequencer_) ToolHand::tell("stage stop");
    turnOff();
}

void DebugToolRunSequencerCommand::turnOff() {
    if (auto sequencer = std::exchange(activeSequencer_, nullptr)) {
        sequencer->finishedSequenceHandler.remove({this, &DebugToolRunSequencerCommand::turnOff});
        sequencer->close();
    }
    button->interactable = true;
}

}
