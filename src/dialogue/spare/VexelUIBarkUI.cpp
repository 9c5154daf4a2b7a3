/*
 * Shows a remark in a bubble and decides when it goes. bark fills the labels, shows the panel and
 * plans a delayed hide, unless the end of the sequence or a button is to close it. The timer,
 * onBarkEnd and onContinue all end in hide. doneTime_ only answers isPlaying and closes nothing.
 */
#include "dialogue/spare/VexelUIBarkUI.h"

#include "core/steplets/StepletRunner.h"
#include "dialogue/lines/DialogueTime.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/base/Text.h"

namespace game {

DESCRIBE_ENUM(VexelUIBarkUI::BarkTextDisplaySetting, SameAsDialogueManager, Show, Hide);
DESCRIBE(VexelUIBarkUI) {
    d.base<Scriptlet>().implements<IBarkUI>();
    describePanel(d);
    d.field("barkText", &VexelUIBarkUI::barkText);
    d.field("nameText", &VexelUIBarkUI::nameText);
    d.field("textDisplaySetting", &VexelUIBarkUI::textDisplaySetting);
    d.field("includeName", &VexelUIBarkUI::includeName);
    d.field("duration", &VexelUIBarkUI::duration);
    d.field("waitUntilSequenceEnds", &VexelUIBarkUI::waitUntilSequenceEnds);
    d.field("waitForContinueButton", &VexelUIBarkUI::waitForContinueButton);
    d.call("OnBarkEnd", &VexelUIBarkUI::onBarkEnd);
    d.call("OnContinue", &VexelUIBarkUI::onContinue);
}

void VexelUIBarkUI::onCreate() {
    if (panel) panel->node()->setActive(false);
    if (nameText) nameText->node()->setActive(includeName);
}

void VexelUIBarkUI::bark(std::shared_ptr<Subtitle> subtitle) {
    using enum BarkTextDisplaySetting;
    // The manager's setting counts only for SameAsDialogueManager; Show and Hide overrule it.
    bool isShown = textDisplaySetting == SameAsDialogueManager
                       ? DialogueManager::displaySettings().subtitleSettings.showNPCSubtitlesDuringLine
                       : textDisplaySetting == Show;
    // Returns before anything changes, so an earlier remark and its timer go on.
    if (!isShown || !subtitle->hasText()) return;
    std::string name = subtitle->speakerInfo ? subtitle->speakerInfo->name() : "";
    std::string text = subtitle->formattedText.text;
    if (nameText) nameText->text = name;
    // Without a label for the name it goes in front: "Ann" and "Hello" give "Ann: Hello".
    barkText->text = includeName && !nameText ? name + ": " + text : text;
    showPanel();
    auto runner = StepletRunner::instance();
    // The timer of the last remark would close this one too early: with 4 seconds each, a remark
    // at 3 would vanish at 4 instead of 7.
    runner->cancelDelayedCall({this, &VexelUIBarkUI::hide});
    if (!waitUntilSequenceEnds && !waitForContinueButton)
        runner->delayedCall({this, &VexelUIBarkUI::hide}, duration);
    doneTime_ = DialogueTime::time() + duration;
}

bool VexelUIBarkUI::isPlaying() const { return isEnabled() && DialogueTime::time() < doneTime_; }

void VexelUIBarkUI::hide() {
    // Makes isPlaying false at once, even if the duration isn't over.
    doneTime_ = 0;
    hidePanel();
}

void VexelUIBarkUI::onBarkEnd() {
    // If both waits are set, the button wins and the end of the sequence closes nothing.
    if (waitUntilSequenceEnds && !waitForContinueButton) hide();
}

}
