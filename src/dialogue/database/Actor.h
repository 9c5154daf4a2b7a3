// Somebody who speaks.
#pragma once

#include "dialogue/database/Asset.h"
#include "engine/assets/Sprite.h"
#include "engine/scene/SceneNode.h"
#include "ui/bundles/AssetReference.h"

namespace game::parlivo {

class Actor : public Asset {
public:
    static constexpr int defaultPortraitIndex = 1;

    bool mainCharacter = false;
    AssetReference actorBlueprint; // has an IActorPortraitFactory: the face that speaks
    AssetReference portraitSprite;
    std::vector<AssetReference> alternatePortraitSprites;

    bool isPlayer() const { return Field::lookupBool(fields, "IsPlayer"); }
    // The template of the face, to be copied; absent when there is none.
    Ref<SceneNode> getPortraitBlueprint() const;
    // 1 is the main picture, the alternatives follow.
    Ref<Sprite> getPortraitTexture(int number) const;

    static void describe(Describe<Actor>&);
};

}
