// One line of a conversation as it is shown: who says what to whom, and what happens with it.
#pragma once

#include "story/dialogue/lines/CharacterInfo.h"
#include "story/dialogue/lines/FormattedText.h"

namespace game {

struct Subtitle {
    std::shared_ptr<CharacterInfo> speakerInfo, listenerInfo; // null when there is none
    FormattedText formattedText;
    std::string sequence, responseMenuSequence; // for the Sequencer
    std::shared_ptr<parlivo::DialogueEntry> dialogueEntry;
    std::string entrytag;
    std::string debugEntryInfo; // for logs: conversation|title|id
    parlivo::ActorPosition actorPosition = parlivo::ActorPosition::Left;

    bool isTalkingWithNPC() const;
    bool isTalkingWithPlayer() const;

    Ref<SceneNode> getSpeakerPortrait() const;
    Ref<SceneNode> getListenerPortrait() const;
    Ref<SceneNode> getPortrait(bool speaker) const;
    Ref<Sprite> getSpeakerPortraitSprite() const;
    Ref<Sprite> getListenerPortraitSprite() const;
};

}
