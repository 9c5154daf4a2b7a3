/*
 * Passes what a conversation asks for on to four groups of controls (root, dialogue, quick signs
 * and alerts), which a derived screen supplies, and sends the player's input back. Lines go to the
 * NPC's or the player's side by their speaker, answers to the response menu, whose clicks return
 * through onClick and end in selectedResponseHandler. Taps go to the DialogueManager's
 * conversation view. isOpen_ and the visibility of alerts and signs together decide when the root
 * may go, so a part has to be hidden before the root is asked about.
 */
#include "dialogue/ui/base/AbstractDialogueUI.h"

#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/lines/ConversationTrace.h"
#include "dialogue/running/ConversationView.h"
#include "dialogue/running/DialogueManager.h"

namespace game {

DESCRIBE(AbstractDialogueUI) {
    d.base<Scriptlet>().implements<IDialogueUI>();
    // The response menu reaches onClick by this name, since showResponses gives it this node as
    // the target.
    d.call("OnClick", &AbstractDialogueUI::onClick);
    d.call("OnContinue", &AbstractDialogueUI::onContinue);
}

void AbstractDialogueUI::onStart() {
    uiRootControls().show();
    dialogueControls().setActive(false);
    qteControls().setActive(false);
    if (!alertControls().isVisible()) alertControls().setActive(false);
    // open() may have run before the start. The lines above have then just hidden its panel, so it
    // is opened once more.
    if (isOpen_)
        open();
    else if (!alertControls().isVisible())
        uiRootControls().hide();
}

void AbstractDialogueUI::onFrame() {
    // Nothing else here watches the alert's time, so a message goes in the first frame after its
    // end.
    if (alertControls().isVisible() && alertControls().isDone()) hideAlert();
}

void AbstractDialogueUI::open() {
    ConversationTrace::log("AbstractDialogueUI.Open");
    uiRootControls().show();
    dialogueControls().showPanel();
    isOpen_ = true;
}

void AbstractDialogueUI::close() {
    ConversationTrace::log("AbstractDialogueUI.Close");
    // Named with its class, so that closing runs this hide() even where a derived screen overrides
    // it.
    AbstractDialogueUI::hide();
    isOpen_ = false;
}

void AbstractDialogueUI::hide() {
    dialogueControls().setActive(false);
    // Only alerts and signs are asked, not isOpen_: close() calls this while isOpen_ is still
    // true.
    if (!areNonDialogueControlsVisible()) uiRootControls().hide();
}

bool AbstractDialogueUI::areNonDialogueControlsVisible() {
    return alertControls().isVisible() || qteControls().areVisible();
}

void AbstractDialogueUI::showAlert(const std::string& message, float duration) {
    // Outside a conversation the root is shown for the message alone, so the dialogue part is
    // switched off first. In an open one nothing but the message changes.
    if (!isOpen_) {
        dialogueControls().setActive(false);
        uiRootControls().show();
    }
    alertControls().showMessage(message, duration);
}

void AbstractDialogueUI::hideAlert() {
    if (!alertControls().isVisible()) return;
    // Has to come before hideUnusedRoot, which would otherwise still count this alert as visible
    // and keep the root.
    alertControls().setActive(false);
    hideUnusedRoot();
}

void AbstractDialogueUI::hideUnusedRoot() {
    if (!isOpen_ && !areNonDialogueControlsVisible()) uiRootControls().hide();
}

AbstractUISubtitleControls* AbstractDialogueUI::getSubtitleControls(
    const std::shared_ptr<Subtitle>& subtitle) {
    if (!subtitle || !subtitle->speakerInfo) return nullptr;
    auto& dialogue = dialogueControls();
    // The speaker decides, not the listener: an NPC who talks to the player uses the NPC's side.
    return subtitle->speakerInfo->isNPC() ? &dialogue.npcSubtitle() : &dialogue.pcSubtitle();
}

void AbstractDialogueUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, bool) {
    ConversationTrace::log("AbstractDialogueUI.ShowSubtitle");
    if (auto* controls = getSubtitleControls(subtitle)) controls->showSubtitle(subtitle);
}

void AbstractDialogueUI::hideSubtitle(std::shared_ptr<Subtitle> subtitle) {
    ConversationTrace::log("AbstractDialogueUI.HideSubtitle");
    if (auto* controls = getSubtitleControls(subtitle)) controls->setActive(false);
}

void AbstractDialogueUI::showResponses(std::shared_ptr<Subtitle> subtitle,
                                       const ConversationState::Responses& responses, float timeout) {
    // Opens the gate for one click. With an empty list it stays shut, and the menu hides itself.
    isAnswerAwaited_ = !responses.empty();
    auto& menu = dialogueControls().responseMenu();
    menu.showResponses(subtitle, responses, Ref<SceneNode>(node()));
    // A timeout of 0 or less means that the player may think as long as he likes.
    if (timeout > 0) menu.startTimer(timeout);
}

void AbstractDialogueUI::hideResponses() {
    isAnswerAwaited_ = false;
    dialogueControls().responseMenu().setActive(false);
}

void AbstractDialogueUI::onClick(const Value& response) {
    // The first click takes the flag, so a second tap on the same menu, or one after
    // hideResponses, ends here until new answers are shown.
    if (!std::exchange(isAnswerAwaited_, false)) return;
    auto* answer = response.peek<std::shared_ptr<Response>>();
    // A value that holds no response is still reported, as null, so handlers must be ready for
    // that.
    selectedResponseHandler.raise({answer ? *answer : nullptr});
}

void AbstractDialogueUI::onContinue(bool isAutomatic) {
    // A tap also removes a message, even when no conversation is open; only then is it seen
    // whether there is a view to continue.
    hideAlert();
    auto view = isOpen_ ? DialogueManager::conversationView() : nullptr;
    if (view) view->onConversationContinue(isAutomatic);
}

bool AbstractDialogueUI::isTyping() const {
    // dialogueControls() isn't const, though it is only asked here; hence the cast.
    auto& dialogue = const_cast<AbstractDialogueUI*>(this)->dialogueControls();
    return dialogue.npcSubtitle().isTypewriterEffectActive() ||
           dialogue.pcSubtitle().isTypewriterEffectActive();
}

void AbstractDialogueUI::stopSubtitleTypewriterEffect() {
    dialogueControls().npcSubtitle().stopTypeWriterEffect();
    dialogueControls().pcSubtitle().stopTypeWriterEffect();
}

void AbstractDialogueUI::showContinueButton(bool isShown) {
    for (auto* controls : {&dialogueControls().npcSubtitle(), &dialogueControls().pcSubtitle()})
        isShown ? controls->showContinueButton() : controls->hideContinueButton();
}

void AbstractDialogueUI::setPCPortrait(const Ref<Sprite>& portrait, const std::string& name) {
    dialogueControls().responseMenu().setPCPortrait(portrait, name);
}

void AbstractDialogueUI::setActorPortrait(const std::string& actorName, int pic) {
    auto actor = DialogueDatabaseController::instance()->masterDatabase()->getActor(actorName);
    // Pictures are asked for from 1 on: a pic of 0 or -2 becomes 1. An unknown actor changes
    // nothing.
    if (actor) setActorPortraitTexture(actorName, actor->getPortraitTexture(std::max(pic, 1)));
}

void AbstractDialogueUI::setActorPortraitTexture(const std::string& actorName, const Ref<Sprite>& portrait) {
    // Both lines and the menu get the name with the picture; no choice is made here as to which of
    // them shows this actor.
    auto& dialogue = dialogueControls();
    dialogue.npcSubtitle().setActorPortraitTexture(actorName, portrait);
    dialogue.pcSubtitle().setActorPortraitTexture(actorName, portrait);
    dialogue.responseMenu().setActorPortraitTexture(actorName, portrait);
}

Ref<Sprite> AbstractDialogueUI::getValidPortraitTexture(const std::string& actorName,
                                                        const Ref<Sprite>& portrait) {
    if (portrait) return portrait;
    auto actor = DialogueDatabaseController::instance()->masterDatabase()->getActor(actorName);
    // Null if there is no such actor, so the result still needs a check.
    return actor ? actor->getPortraitTexture(parlivo::Actor::defaultPortraitIndex) : nullptr;
}

}
