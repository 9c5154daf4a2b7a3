/*
 * Adds a scene's own parts to the flow of AbstractDialogueUI: the sign that asks for a tap, the
 * message that fades, and the picture behind which a new one is loaded. onCreate() has to run
 * first, since uiRootControls() hands out what it puts into root_. From then on showSubtitle()
 * marks a line as being typed, onFrame() notices when the typing ends and shows the sign, and
 * onContinue() takes it away again. Pictures and fading messages run as steplets held in members,
 * so that a later call can stop them.
 */
#include "dialogue/ui/screen/SceneDialogueUI.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/base/DialogueUITweener.h"
#include "engine/base/Log.h"
#include "ui/bundles/PicturesList.h"
#include "ui/bundles/SpriteUtils.h"

namespace game {

DESCRIBE(SceneDialogueUI) {
    d.base<AbstractDialogueUI>();
    d.field("backTextureDialogue", &SceneDialogueUI::backTextureDialogue);
    d.field("uiRoot", &SceneDialogueUI::uiRoot);
    d.field("nextButton", &SceneDialogueUI::nextButton);
    d.field("qteIndicators", &SceneDialogueUI::qteIndicators);
    d.field("alert", &SceneDialogueUI::alert);
    d.field("deactivateUIRootWhenHidden", &SceneDialogueUI::deactivateUIRootWhenHidden);
}

void SceneDialogueUI::onCreate() {
    SceneComponentProvider::registerComponent<IDialogueUI>(this);
    if (!uiRoot && node()->childCount()) uiRoot = node()->child(0);
    if (!uiRoot)
        Log::error("Parlivo: NGUIDialogueUI can't find UIRoot and won't be able to display dialogue.");
    // This is done even without a uiRoot, because uiRootControls() dereferences root_
    // unconditionally.
    root_.emplace(uiRoot, deactivateUIRootWhenHidden);
    qtes_ = QTEControls(qteIndicators);
    setupContinueButton(alert.continueButton);
    listen(DialogueManager::instance()->languageChanged, {this, &SceneDialogueUI::onLanguageChanged});
}

void SceneDialogueUI::onLanguageChanged() {
    dialogueControls().npcSubtitle().updateLanguage();
    dialogueControls().responseMenu().updateLanguage();
}

void SceneDialogueUI::setupContinueButton(const Ref<Button>& button) {
    if (!button) return;
    button->onClick.add({this, [this] { onContinue(false); }});
    button->node()->setActive(false);
}

void SceneDialogueUI::open() {
    AbstractDialogueUI::open();
    auto& dialogue = dialogueControls();
    dialogue.npcSubtitle().hide();
    dialogue.pcSubtitle().hide();
    dialogue.responseMenu().hide();
    dialogue.npcSubtitle().showContinueButton();
}

void SceneDialogueUI::hide() {
    AbstractDialogueUI::hide();
    DialogueUIControls::setControlActive(nextButton, false);
}

void SceneDialogueUI::close() {
    AbstractDialogueUI::close();
    DialogueUIControls::setControlActive(nextButton, false);
    dialogueControls().npcSubtitle().hideContinueButton();
    unsetBack();
}

void SceneDialogueUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, bool) {
    hideResponses(); // before the line, since both are on the same panel
    DialogueUIControls::setControlActive(nextButton, false);
    // The base is told false for each line, whatever the caller says about its being the first of
    // the conversation.
    AbstractDialogueUI::showSubtitle(std::move(subtitle), false);
    isTyping_ = true; // also of a text that stands there at once
}

void SceneDialogueUI::hideSubtitle(std::shared_ptr<Subtitle> subtitle) {
    DialogueUIControls::setControlActive(nextButton, false);
    AbstractDialogueUI::hideSubtitle(std::move(subtitle));
}

void SceneDialogueUI::showResponses(std::shared_ptr<Subtitle> subtitle,
                                    const ConversationState::Responses& responses, float timeout) {
    DialogueUIControls::setControlActive(nextButton, false);
    AbstractDialogueUI::showResponses(std::move(subtitle), responses, timeout);
}

void SceneDialogueUI::showContinueButton(bool isShown) {
    isContinueAwaited_ = isShown;
    AbstractDialogueUI::showContinueButton(isShown);
}

void SceneDialogueUI::onFrame() {
    AbstractDialogueUI::onFrame();
    // The exchange stores the new state and gives back the old one, so this is true for a single
    // frame per line. showSubtitle() sets true; if the next frame finds no typing, the sign
    // appears then, and a frame later the old state is already false. Continuing has to be awaited
    // by that frame for the sign to appear.
    if (std::exchange(isTyping_, isTyping()) && !isTyping_ && isContinueAwaited_)
        DialogueUIControls::setControlActive(nextButton, true);
}

void SceneDialogueUI::showAlert(const std::string& message, float duration) {
    // A fade of the message before would otherwise go on and take the new one with it.
    fadingOut_.stop();
    AbstractDialogueUI::showAlert(message, duration);
    auto runner = StepletRunner::instance();
    // The call that waits for the earlier message is dropped, or it would cut this one short. The
    // fade is part of the duration: with 3 seconds and a fade of 0.5 it starts after 2.5.
    runner->cancelDelayedCall({this, &SceneDialogueUI::fadeOutAlert});
    runner->delayedCall({this, &SceneDialogueUI::fadeOutAlert}, duration - alert.fadeOutDuration, true);
}

void SceneDialogueUI::onContinue(bool isAutomatic) {
    if (!isTyping())
        DialogueUIControls::setControlActive(nextButton, false); // the next line may take its time
    StepletRunner::instance()->cancelDelayedCall({this, &SceneDialogueUI::fadeOutAlert});
    AbstractDialogueUI::onContinue(isAutomatic);
}

void SceneDialogueUI::fadeOutAlert() {
    // The steplet is kept so that showAlert() can stop it halfway. The root is looked at only
    // after the fade, as the message is on it until then.
    fadingOut_ = startSteplet(alert.fadeOut({this, [this] { hideUnusedRoot(); }}));
}

bool SceneDialogueUI::setBack(const std::string& pictureName) {
    auto pictures = PicturesList::instance();
    auto* link = pictures ? pictures->getPictureInfo(pictureName) : nullptr;
    if (!link) {
        DebugConsole::log("Unknown pictureName " + pictureName, LogType::Error);
        return false;
    }
    // Of two pictures asked for in quick succession the later one wins. True is returned as soon
    // as loading starts; a failure after that is only logged.
    loadingPicture_.stop();
    loadingPicture_ = startSteplet(showPicture(AssetReference(*link)));
    return true;
}

// It is large: it is loaded, made and shown in frames of their own.
Steplet SceneDialogueUI::showPicture(AssetReference picture) {
    co_yield picture.loadAssetAsyncSteplet();
    co_yield nullptr;
    // The former living picture stays in view until the new asset is loaded, and goes only now.
    if (livingPicture_) destroy(livingPicture_);
    auto blueprint = picture.asset<SceneNode>();
    if (blueprint) livingPicture_ = instantiate(blueprint, backTextureDialogue->node());
    co_yield nullptr;
    // Only the image itself is disabled, not its node, because the living picture is a child of
    // that node and has to stay visible. A plain texture enables the image again.
    backTextureDialogue->setEnabled(!blueprint);
    auto texture = blueprint ? nullptr : picture.asset<Texture>();
    if (texture) backTextureDialogue->sprite = SpriteUtils::createSprite(texture);
    if (blueprint || texture)
        DialogueUIControls::setControlActive(backTextureDialogue->node(), true);
    else
        DebugConsole::log("Failed to load picture " + picture.pathToAsset().fullPath, LogType::Error);
}

void SceneDialogueUI::unsetBack() {
    // This comes before the check below, since a picture that is still loading may not have made
    // the node active yet and would otherwise open after the conversation has ended.
    loadingPicture_.stop();
    if (!backTextureDialogue || !backTextureDialogue->node()->isActive()) return;
    auto clear = [this] {
        if (livingPicture_) destroy(livingPicture_);
        backTextureDialogue->sprite = nullptr;
        backTextureDialogue->node()->setActive(false);
    };
    // With a tweener the picture is cleared only once it has played back, so that it can still be
    // seen while it leaves.
    auto tweener = backTextureDialogue->node()->get<DialogueUITweener>();
    tweener ? tweener->playBackward({this, clear}) : clear();
}

}
