/*
 * Switches the continue button in the present display settings off or back, and has the view of a
 * running conversation follow at once.
 */
#include "dialogue/running/SequencerCommandSetContinueMode.h"

#include "core/log/DebugConsole.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE(SequencerCommandSetContinueMode) { d.base<SequencerCommand>(); }

void SequencerCommandSetContinueMode::play(const Value&) {
    stop();
    auto& mode = DialogueManager::displaySettings().subtitleSettings.continueButton;
    auto isOn = Text::parse<bool>(getParameter(0));
    if (!isOn)
        return DebugConsole::log(
            "Parlivo: Sequencer: SetContinueMode(true|false) requires a true/false parameter",
            LogType::Warning);
    // Never itself isn't saved, so a second "false" in a row keeps the mode to go back to.
    if (*isOn)
        mode = saved_;
    else if (mode != ContinueButtonMode::Never)
        saved_ = std::exchange(mode, ContinueButtonMode::Never);
    if (auto view = DialogueManager::conversationView()) view->setupContinueButton();
}

}
