/*
 * Lays the needs of a conversation screen around SceneDialogueUI: the overrides let the base class
 * do its work and add their own steps before or after it. Faces are loaded when the screen starts,
 * postcards when the first line of a conversation is shown, and the cards are let go in close(). A
 * gesture is remembered with its line, so that showResponses can play it again when that line
 * turns into a question. Every frame drives the answer menu, which waits for the written text, and
 * the voice of the speaker.
 */
#include "dialogue/ui/screen/DialogueUI.h"

#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/lines/ConversationTrace.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/ui/screen/DialogueUITweenController.h"
#include "engine/assets/Assets.h"
#include "engine/ui/UiRect.h"
#include "ui/sound/AudioManager.h"

namespace game {

DESCRIBE(DialogueUI) {
    d.base<SceneDialogueUI>();
    d.field("showBlobSound", &DialogueUI::showBlobSound);
    d.field("thing", &DialogueUI::thing);
    d.field("skipButton", &DialogueUI::skipButton);
    d.field("dialogue", &DialogueUI::dialogue);
    d.call("Skip", &DialogueUI::skip);
}

void DialogueUI::onCreate() {
    SceneDialogueUI::onCreate();
    // The menu keeps the line of the NPC as its reminder, and its update() waits for the
    // typewriter of that same subtitle before the answers come.
    dialogue.responseMenu().reminder = &dialogue.npcSubtitle();
    setupContinueButton(dialogue.npcSubtitle().continueButton);
    setupContinueButton(dialogue.pcSubtitle().continueButton);
}

void DialogueUI::onStart() {
    SceneDialogueUI::onStart();
    startSteplet(loadFaces());
}

// Before they are needed: a conversation begins without a stop.
Steplet DialogueUI::loadFaces() {
    for (auto& actor : DialogueDatabaseController::instance()->masterDatabase()->actors) {
        // The references live in a member, so they last as long as the screen and not only as long
        // as this loading.
        faces_.emplace_back(actor->actorBlueprint.pathToAsset());
        co_yield faces_.back().loadAssetAsyncSteplet();
    }
}

// While the first line is read.
Steplet DialogueUI::loadCards(int conversationId) {
    auto conversation =
        DialogueDatabaseController::instance()->masterDatabase()->getConversation(conversationId);
    if (!conversation) co_return;
    for (auto& entry : conversation->dialogueEntries) {
        std::string picture = parlivo::Field::lookupValue(entry->fields, "Picture");
        if (picture.empty()) continue;
        AssetLoad card = Assets::loadAsync(PostcardView::folder + picture);
        co_yield card;
        // PostcardView::take asks for the same path later, without waiting. The nodes are held
        // here until close().
        cards_.push_back(card.result<SceneNode>());
    }
}

void DialogueUI::open() {
    ConversationTrace::log("DialogueUI.Open");
    SceneDialogueUI::open();
    DialogueUIControls::setControlActive(skipButton, true);
}

void DialogueUI::close() {
    ConversationTrace::log("DialogueUI.Close");
    SceneDialogueUI::close();
    dialogue.npcSubtitle().clear();
    cards_.clear();
    forgetPlaces();
    DialogueUIControls::setControlActive(skipButton, false);
    // The empty name is not looked up: with isShown false no sprite is loaded and the image is
    // only hidden.
    showThing("", false);
    if (auto& gold = dialogue.responseMenu().goldPanel) gold->setActive(false); // the island has its own
}

void DialogueUI::hide() {
    SceneDialogueUI::hide();
    forgetPlaces();
}

// Whoever speaks next comes with the panel: nobody has to leave their place first.
void DialogueUI::forgetPlaces() {
    // Without a last speaker and without anybody on a side, the controller puts newcomers in their
    // place at once instead of sliding them in.
    if (auto tweens = S::di<DialogueUITweenController>()) tweens->clear();
}

void DialogueUI::showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) {
    ConversationTrace::log("DialogueUI.ShowSubtitle");
    if (firstSubtitleInConversation && !showBlobSound.empty())
        AudioManager::instance()->soundController().play(showBlobSound);
    // The id has to be read here, because the subtitle is moved away below.
    if (firstSubtitleInConversation) startSteplet(loadCards(subtitle->dialogueEntry->conversationID));
    // Gives the text the room back that the last answers took, and lets the panel return to its
    // height without extra rows.
    dialogue.responseMenu().layOut(0);
    SceneDialogueUI::showSubtitle(std::move(subtitle), false);
}

void DialogueUI::hideSubtitle(std::shared_ptr<Subtitle> subtitle) {
    // Otherwise the gesture of a line that has gone would be played again with the next answers.
    gesture_.clear();
    SceneDialogueUI::hideSubtitle(std::move(subtitle));
}

void DialogueUI::showResponses(std::shared_ptr<Subtitle> subtitle,
                               const ConversationState::Responses& responses, float timeout) {
    SceneDialogueUI::showResponses(std::move(subtitle), responses, timeout);
    // The line that is answered was begun before it could be seen.
    if (!gesture_.empty()) playGesture(gesturePerson_, std::exchange(gesture_, {}));
}

void DialogueUI::playGesture(const std::string& person, const std::string& gesture) {
    // Kept even when no portrait is there to play it, so that showResponses can try once more.
    gesturePerson_ = person;
    gesture_ = gesture;
    auto portrait = dialogue.npcSubtitle().portrait(person);
    auto face = portrait ? portrait->sceneNode()->inChildren<ILivingPortrait>() : nullptr;
    if (face) face->playGesture(gesture);
}

void DialogueUI::setActorPortrait(const std::string& actorName, int pic) {
    SceneDialogueUI::setActorPortrait(actorName, pic);
    auto portrait = dialogue.npcSubtitle().portrait(actorName);
    // A portrait that is switched off is left as it is here.
    if (portrait && portrait->sceneNode()->isActive()) portrait->setPortrait(pic);
}

void DialogueUI::showThing(const std::string& name, bool isShown) {
    if (!thing) return;
    if (isShown) {
        thing->sprite = Assets::load<Sprite>("story/things/" + name);
        uiRootControls().show(); // nobody may have spoken yet
    }
    constexpr float scale = 100; // a sprite's unit is so many of the screen's
    // A sprite of 1.5 by 2 units gets a rectangle of 150 by 200.
    if (thing->sprite) thing->node()->get<UiRect>()->setSizeDelta(thing->sprite->size() * scale);
    // When no sprite was found the image stays hidden, even if it was to be shown.
    DialogueUIControls::setControlActive(thing->node(), isShown && thing->sprite);
}

void DialogueUI::onFrame() {
    SceneDialogueUI::onFrame();
    // This call is what brings the answers up; setActive of the menu only prepares them.
    dialogue.responseMenu().update();
    voice_.update(dialogue.npcSubtitle());
}

void DialogueUI::skip() {
    if (auto view = DialogueManager::conversationView()) view->skip();
}

}
