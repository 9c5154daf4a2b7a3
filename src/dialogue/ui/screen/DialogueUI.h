// The screen on which the people of the story talk; its template is Widgets/Conversation.
#pragma once

#include "dialogue/ui/screen/DialogueControls.h"
#include "dialogue/ui/screen/SceneDialogueUI.h"
#include "dialogue/ui/screen/SpeakerVoice.h"

namespace game {

class DialogueUI : public SceneDialogueUI {
public:
    std::string showBlobSound; // heard when a conversation begins
    Ref<Image> thing;          // what somebody holds up
    Ref<SceneNode> skipButton; // seen as long as people talk, also while the rest is hidden
    DialogueControls dialogue;

    DialogueControls& dialogueControls() override { return dialogue; }

    void open() override;
    void close() override;
    void hide() override;
    void showSubtitle(std::shared_ptr<Subtitle> subtitle, bool firstSubtitleInConversation) override;
    void hideSubtitle(std::shared_ptr<Subtitle> subtitle) override;
    void showResponses(std::shared_ptr<Subtitle> subtitle, const ConversationState::Responses& responses,
                       float timeout) override;
    void skip(); // to the next answers, or to the end

    void showThing(const std::string& name, bool isShown) override; // of resources/story/things/
    void playGesture(const std::string& person, const std::string& gesture) override;
    void setActorPortrait(const std::string& actorName, int pic) override;

    void onCreate() override;
    void onStart() override;
    void onFrame() override;
    static void describe(Describe<DialogueUI>&);

private:
    Steplet loadFaces();
    Steplet loadCards(int conversationId);
    void forgetPlaces();

    SpeakerVoice voice_;
    std::vector<AssetReference> faces_;   // of all who may speak
    std::vector<Ref<SceneNode>> cards_;   // of this conversation
    std::string gesturePerson_, gesture_; // of the present line
};

}
