/*
 * Runs the conversation screen by adding to the steps of AbstractDialogueUI: it wires the buttons,
 * plays the opening sound, preloads faces and times the fading of alerts. onCreate must come
 * first, since it fills root_, which uiRootControls() dereferences. After that, showSubtitle and
 * showContinueButton only set the state, and onFrame compares it with the typing of the line to
 * decide when nextButton appears. The background picture is independent of this and changes only
 * through setBack and unsetBack.
 */
#include "story/dialogue/ui/DialogueUI.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "engine/base/Log.h"
#include "story/dialogue/database/DialogueDatabaseController.h"
#include "story/dialogue/lines/ConversationTrace.h"
#include "story/dialogue/running/DialogueManager.h"
#include "ui/bundles/PicturesList.h"
#include "ui/bundles/SpriteUtils.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(DialogueUI) {
    d.base<AbstractDialogueUI>();
    d.field("backTextureDialogue", &DialogueUI::backTextureDialogue);
    d.field("showBlobSound", &DialogueUI::showBlobSound);
    d.field("uiRoot", &DialogueUI::uiRoot);
    d.field("nextButton", &DialogueUI::nextButton);
    d.field("skipButton", &DialogueUI::skipButton);
    d.field("dialogue", &DialogueUI::dialogue);
    d.field("qteIndicators", &DialogueUI::qteIndicators);
    d.field("alert", &DialogueUI::alert);
    d.field("deactivateUIRootWhenHidden", &DialogueUI::deactivateUIRootWhenHidden);
    d.call("Skip", &DialogueUI::skip);
}

void DialogueUI::onCreate() {
    SceneComponentProvider::registerComponent<IDialogueUI>(this);
    if (!uiRoot && node()->childCount()) uiRoot = node()->child(0);
    // Only logged: the set-up goes on, and root_ is made with a null root.
    if (!uiRoot)
        Log::error("Parlivo: NGUIDialogueUI can't find UIRoot and won't be able to display dialogue.");
    root_.emplace(uiRoot, deactivateUIRootWhenHidden);
    qtes_ = QTEControls(qteIndicators);
    // The menu keeps the address of this subtitle, so the subtitle must not move while the menu is
    // in use.
    dialogue.responseMenu().reminder = &dialogue.npcSubtitle();
    setupContinueButton(dialogue.npcSubtitle().continueButton);
    setupContinueButton(dialogue.pcSubtitle().continueButton);
    setupContinueButton(alert.continueButton);
    DialogueManager::instance()->languageChanged.add({this, &DialogueUI::onLanguageChanged});
}

void DialogueUI::onStart() {
    AbstractDialogueUI::onStart();
    startSteplet(loadFaces());
}

// Before they are needed: a conversation begins without a stop.
Steplet DialogueUI::loadFaces() {
    for (auto& actor : DialogueDatabaseController::instance()->masterDatabase()->actors) {
        // The references are loaded one after the other. The list grows only after the last load
        // has ended, so a reference isn't moved while it is loading.
        faces_.emplace_back(actor->actorBlueprint.pathToAsset());
        co_yield faces_.back().loadAssetAsyncSteplet();
    }
}

void DialogueUI::onDestroy() {
    // The manager may be gone before this screen when everything is torn down, hence the check.
    if (auto manager = DialogueManager::instance())
        manager->languageChanged.remove({this, &DialogueUI::onLanguageChanged});
}

void DialogueUI::setupContinueButton(const Ref<Button>& button) {
    if (!button) return;
    // False tells onContinue that the player tapped, and that it didn't go on by itself.
    button->onClick.add({this, [this] { onContinue(false); }});
    button->node()->setActive(false);
}

void DialogueUI::open() {
    ConversationTrace::log("DialogueUI.Open");
    AbstractDialogueUI::open();
    dialogue.npcSubtitle().hide();
    dialogue.pcSubtitle().hide();
    dialogue.responseMenu().hide();
    // setupContinueButton left the button hidden, so it has to be switched on for each
    // conversation; close() hides it again.
    if (auto& button = dialogue.npcSubtitle().continueButton) button->node()->setActive(true);
    DialogueUIControls::setControlActive(skipButton, true);
}

void DialogueUI::close() {
    ConversationTrace::log("DialogueUI.Close");
    AbstractDialogueUI::close();
    dialogue.npcSubtitle().clear();
    if (auto& button = dialogue.npcSubtitle().continueButton) button->node()->setActive(false);
    DialogueUIControls::setControlActive(skipButton, false);
}

void DialogueUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) {
    ConversationTrace::log("DialogueUI.ShowSubtitle");
    // This sound is the one thing here that depends on the first line. The base gets false below
    // in every case.
    if (firstSubtitleInConversation && !showBlobSound.empty())
        AudioManager::instance()->soundController().play(showBlobSound);
    hideResponses(); // before the line, since both are on the same panel
    dialogue.responseMenu().layOut(0);
    // A new line takes the sign away, even if the last one was still waiting; onFrame brings it
    // back once this line is written out.
    DialogueUIControls::setControlActive(nextButton, false);
    AbstractDialogueUI::showSubtitle(std::move(subtitle), false);
}

void DialogueUI::onFrame() {
    AbstractDialogueUI::onFrame();
    dialogue.responseMenu().update();
    voice_.update(dialogue.npcSubtitle());
    // exchange stores the present state and returns that of the last frame, and && evaluates from
    // left to right, so !isTyping_ already reads the new value. The condition therefore holds only
    // in the frame where typing ends: true before and false now shows the button, while false and
    // false does nothing.
    if (std::exchange(isTyping_, isTyping()) && !isTyping_ && isContinueAwaited_)
        DialogueUIControls::setControlActive(nextButton, true);
}

void DialogueUI::showContinueButton(bool isShown) {
    // Kept because the request may come while the line is still being typed; onFrame looks at it
    // when the typing ends.
    isContinueAwaited_ = isShown;
    AbstractDialogueUI::showContinueButton(isShown);
}

void DialogueUI::onLanguageChanged() {
    dialogue.npcSubtitle().updateLanguage();
    dialogue.responseMenu().updateLanguage();
}

void DialogueUI::showAlert(const std::string& message, float duration) {
    // A fade still running for the last message would otherwise fade the new one as well.
    fadingOut_.stop();
    AbstractDialogueUI::showAlert(message, duration);
    // The timer of an earlier message must go too, or it would end this one early. The fade is
    // counted within the duration: with a duration of 3 and a fadeOutDuration of 0.5 it starts
    // after 2.5 seconds.
    StepletRunner::instance()->cancelDelayedCall({this, &DialogueUI::fadeOutAlert});
    StepletRunner::instance()->delayedCall({this, &DialogueUI::fadeOutAlert},
                                           duration - alert.fadeOutDuration, true);
}

void DialogueUI::onContinue(bool isAutomatic) {
    // Going on drops a fade that is still waiting to start; one already running isn't touched
    // here.
    StepletRunner::instance()->cancelDelayedCall({this, &DialogueUI::fadeOutAlert});
    AbstractDialogueUI::onContinue(isAutomatic);
}

void DialogueUI::fadeOutAlert() { fadingOut_ = startSteplet(alert.fadeOut()); }

void DialogueUI::skip() {
    // Without a conversation there is no view, and the call does nothing.
    if (auto view = DialogueManager::conversationView()) view->skip();
}

bool DialogueUI::setBack(const std::string& pictureName) {
    backTextureDialogue->node()->setActive(true);
    auto pictures = PicturesList::instance();
    // A missing list is treated like an unknown name: both give a null link and end in the same
    // error.
    auto* link = pictures ? pictures->getPictureInfo(pictureName) : nullptr;
    if (!link) {
        DebugConsole::log("Unknown pictureName " + pictureName, LogType::Error);
        return false;
    }
    auto texture = D::i<ILoadedBundles>()->loadAssetFromBundle<Texture>(*link);
    if (!texture) {
        DebugConsole::log("Failed to load picture " + pictureName, LogType::Error);
        return false;
    }
    backTextureDialogue->sprite = SpriteUtils::createSprite(texture);
    return true;
}

void DialogueUI::unsetBack() {
    backTextureDialogue->sprite = nullptr;
    backTextureDialogue->node()->setActive(false);
}

}
