/*
 * Runs the conversation screen on top of AbstractDialogueUI, whose methods do the main work. The
 * overrides add the clean-up of buttons made from a template, the focus on a button and the timing
 * of alerts. onCreate links the parts before use and warns of those that aren't assigned.
 */
#include "dialogue/spare/VexelUIDialogueUI.h"

#include "core/steplets/StepletRunner.h"
#include "engine/base/Log.h"
#include "engine/ui/Ui.h"

namespace game {

DESCRIBE(VexelUIDialogueUI) {
    d.base<AbstractDialogueUI>();
    d.field("dialogue", &VexelUIDialogueUI::dialogue);
    d.field("qteIndicators", &VexelUIDialogueUI::qteIndicators);
    d.field("alert", &VexelUIDialogueUI::alert);
    d.field("autoFocus", &VexelUIDialogueUI::autoFocus);
}

void VexelUIDialogueUI::onCreate() {
    qtes_ = QTEControls(qteIndicators);
    // The menu gets a pointer to a member of the same object, so it holds as long as this screen
    // lives.
    dialogue.responseMenu().reminder = &dialogue.npcSubtitle();
    auto need = [](bool isThere, const char* what) {
        if (!isThere) Log::warning(std::string("Parlivo: VexelUIDialogueUI ") + what + " to be assigned.");
    };
    need(bool(dialogue.npcSubtitle().line), "NPC Subtitle Line needs");
    need(bool(dialogue.pcSubtitle().line), "PC Subtitle Line needs");
    // Either is enough: a template to copy, or buttons that are already there.
    need(dialogue.responseMenu().buttonTemplate || !dialogue.responseMenu().buttons.empty(),
         "Response buttons need");
    need(bool(alert.line), "Alert Line needs");
}

void VexelUIDialogueUI::onFrame() {
    AbstractDialogueUI::onFrame();
    // The menu is a plain member of the screen, so its update is called from here.
    dialogue.responseMenu().update();
}

void VexelUIDialogueUI::focus(const Ref<Button>& button) {
    if (button) Ui::select(button->node());
}

void VexelUIDialogueUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, bool) {
    // The answers to the last line go before the new line appears.
    hideResponses();
    AbstractDialogueUI::showSubtitle(subtitle, false);
    // The continue button is taken from the side that speaks; focus ignores a missing one.
    if (autoFocus)
        focus((subtitle->isSpokenByPlayer() ? dialogue.pcSubtitle() : dialogue.npcSubtitle()).continueButton);
}

void VexelUIDialogueUI::showResponses(std::shared_ptr<Subtitle> subtitle,
                                      const ConversationState::Responses& responses, float timeout) {
    AbstractDialogueUI::showResponses(std::move(subtitle), responses, timeout);
    if (autoFocus) dialogue.responseMenu().autoFocus();
}

void VexelUIDialogueUI::hideResponses() {
    // May run repeatedly: with no buttons made from the template, nothing is removed.
    dialogue.responseMenu().destroyInstantiatedButtons();
    AbstractDialogueUI::hideResponses();
}

void VexelUIDialogueUI::showAlert(const std::string& message, float duration) {
    AbstractDialogueUI::showAlert(message, duration);
    if (autoFocus) focus(alert.continueButton);
    // The alert closes after its duration unless onContinue cancels this call first.
    StepletRunner::instance()->delayedCall({this, &VexelUIDialogueUI::hideAlert}, duration);
}

void VexelUIDialogueUI::onContinue(bool isAutomatic) {
    // Comes before the base class handles the step, so a timer from showAlert can't strike after
    // it.
    StepletRunner::instance()->cancelDelayedCall({this, &VexelUIDialogueUI::hideAlert});
    AbstractDialogueUI::onContinue(isAutomatic);
}

}
