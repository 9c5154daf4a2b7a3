#include "dialogue/database/Actor.h"

#include "dialogue/IActorPortraitFactory.h"
#include "engine/base/Describe.h"

namespace game::parlivo {

DESCRIBE(Actor) {
    d.base<Asset>().space("Parlivo");
    d.field("mainCharacter", &Actor::mainCharacter);
    d.field("actorBlueprint", &Actor::actorBlueprint);
    d.field("portraitSprite", &Actor::portraitSprite);
    d.field("alternatePortraitSprites", &Actor::alternatePortraitSprites);
}

Ref<SceneNode> Actor::getPortraitBlueprint() const {
    auto blueprint = AssetReference(actorBlueprint).asset<SceneNode>();
    auto factory = blueprint ? blueprint->get<IActorPortraitFactory>() : Ref<IActorPortraitFactory>();
    return factory ? factory->getBlueprint() : Ref<SceneNode>();
}

Ref<Sprite> Actor::getPortraitTexture(int number) const {
    if (number == defaultPortraitIndex) return AssetReference(portraitSprite).asset<Sprite>();
    size_t place = size_t(number - defaultPortraitIndex - 1);
    return place < alternatePortraitSprites.size()
               ? AssetReference(alternatePortraitSprites[place]).asset<Sprite>()
               : Ref<Sprite>();
}

}
