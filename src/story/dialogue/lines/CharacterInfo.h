// Somebody who takes part in a running conversation.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/scene/SceneNode.h"
#include "story/dialogue/database/DialogueDatabase.h"

namespace game {

struct CharacterInfo {
    int id = 0;                 // of the actor in the database
    std::string nameInDatabase; // "captain", as on the island
    parlivo::CharacterType characterType = parlivo::CharacterType::NPC;
    bool mainCharacter = false;
    Ref<SceneNode> transform; // where they stand, if anywhere
    Ref<Sprite> sprite;
    Ref<SceneNode> portrait; // the template of their face

    std::string name() const; // as the player reads it, in their language
    bool isPlayer() const { return characterType == parlivo::CharacterType::PC; }
    bool isNPC() const { return characterType == parlivo::CharacterType::NPC; }
    Ref<SceneNode> getPicOverride(int picNum);
    Ref<Sprite> getPicOverrideSprite(int picNum) const;
};

}
