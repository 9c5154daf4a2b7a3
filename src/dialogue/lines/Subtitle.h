// One line of a conversation as it is shown: who says what to whom, and what happens with it.
#pragma once

#include "dialogue/lines/CharacterInfo.h"
#include "dialogue/lines/FormattedText.h"

namespace game {

struct Subtitle {
    std::shared_ptr<CharacterInfo> speakerInfo, listenerInfo; // null when there is none
    FormattedText formattedText;                              // follows the player's language
    std::string sequence, responseMenuSequence;               // for the Sequencer
    std::shared_ptr<parlivo::DialogueEntry> dialogueEntry;
    std::string entrytag;
    std::string debugEntryInfo; // for logs: conversation|title|id
    parlivo::ActorPosition actorPosition = parlivo::ActorPosition::Left;

    bool hasText() const { return !formattedText.text.empty(); }
    bool isSpokenByPlayer() const { return speakerInfo && speakerInfo->isPlayer(); }

    // Moods, from 1; 0 when the line says none.
    int speakerPic() const { return formattedText.pic ? formattedText.pic : formattedText.picActor; }
    int listenerPic() const { return formattedText.picConversant; }
    Ref<SceneNode> getSpeakerPortrait() const { return portraitOf(speakerInfo); }
    Ref<SceneNode> getListenerPortrait() const { return portraitOf(listenerInfo); }
    Ref<Sprite> getSpeakerPortraitSprite() const { return spriteOf(speakerInfo, speakerPic()); }
    Ref<Sprite> getListenerPortraitSprite() const { return spriteOf(listenerInfo, listenerPic()); }

private:
    static Ref<SceneNode> portraitOf(const std::shared_ptr<CharacterInfo>& info) {
        return info ? info->portrait : nullptr;
    }
    static Ref<Sprite> spriteOf(const std::shared_ptr<CharacterInfo>& info, int pic) {
        return info ? info->getPicOverrideSprite(pic) : nullptr;
    }
};

}
