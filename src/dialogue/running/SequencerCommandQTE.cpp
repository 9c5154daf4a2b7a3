/*
 * Shows the sign of one button, then waits frame by frame for the press or the end of the time.
 * The variable is emptied at the start, so it stays empty if nobody presses in time.
 */
#include "dialogue/running/SequencerCommandQTE.h"

#include "dialogue/DialogueLua.h"
#include "dialogue/lines/DialogueTime.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/sequencer/SequencerTools.h"
#include "engine/device/Input.h"

namespace game {

DESCRIBE(SequencerCommandQTE) { d.base<ExtendedSequencerCommand>(); }

void SequencerCommandQTE::play(const Value&) {
    auto& buttons = DialogueManager::displaySettings().inputSettings.qteButtons;
    // A negative number becomes a huge one here, so the check below refuses it too.
    size_t index = size_t(getParameterAsInt(0));
    if (index >= buttons.size()) return stop();
    button_ = buttons[index];
    end_ = DialogueTime::time() + getParameterAsFloat(1);
    DialogueLua::setVariable(getParameter(2), "");
    if (auto ui = DialogueManager::dialogueUI()) ui->showQTEIndicator(int(index));
}

void SequencerCommandQTE::onFrame() {
    if (!isPlaying()) return;
    if (Input::button(button_)) {
        stop();
        DialogueLua::setVariable(getParameter(2), SequencerTools::toValue(getParameter(3)));
        if (auto view = DialogueManager::conversationView()) view->onConversationContinue();
    } else if (DialogueTime::time() >= end_) {
        stop();
    }
}

void SequencerCommandQTE::onDestroy() {
    // An empty button_ means that play() stopped before showing a sign.
    auto ui = button_.empty() ? Ref<IDialogueUI>() : DialogueManager::dialogueUI();
    if (ui) ui->hideQTEIndicator(getParameterAsInt(0));
}

}
