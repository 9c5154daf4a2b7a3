// Somebody who takes part in a running conversation.
#pragma once

#include "dialogue/database/DialogueDatabase.h"
#include "engine/assets/Sprite.h"
#include "engine/scene/SceneNode.h"

namespace game {

struct CharacterInfo {
    int id = 0;                 // of the actor in the database
    std::string nameInDatabase; // "captain", as on the island
    parlivo::CharacterType characterType = parlivo::CharacterType::NPC;
    bool mainCharacter = false;
    std::shared_ptr<parlivo::Actor> actor; // null when the database has none
    Ref<SceneNode> transform;              // where they stand, if anywhere
    Ref<SceneNode> portrait;               // the template of their face
    int pic = 0;                           // their mood in lines that say none, from 1; 0 for the first

    std::string name() const; // as the player reads it, in their language
    bool isPlayer() const { return characterType == parlivo::CharacterType::PC; }
    bool isNPC() const { return characterType == parlivo::CharacterType::NPC; }
    Ref<Sprite> getPicOverrideSprite(int picNum) const; // a mood, from 1; the first where there is no such
};

}
