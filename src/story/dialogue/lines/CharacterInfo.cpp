/*
 * Finds the name and the picture to show for somebody in a conversation, with fallbacks where the
 * actor has none.
 */
#include "story/dialogue/lines/CharacterInfo.h"

namespace game {

std::string CharacterInfo::name() const {
    std::string name = actor ? parlivo::Field::lookupLocalizedValue(actor->fields, "Display Name") : "";
    return name.empty() ? nameInDatabase : name;
}

Ref<Sprite> CharacterInfo::getPicOverrideSprite(int picNum) const {
    if (!actor) return {};
    // A mood without a picture ends at the default portrait, as does any number up to the default
    // index.
    auto mood = picNum > parlivo::Actor::defaultPortraitIndex ? actor->getPortraitTexture(picNum) : nullptr;
    return mood ? mood : actor->getPortraitTexture(parlivo::Actor::defaultPortraitIndex);
}

}
