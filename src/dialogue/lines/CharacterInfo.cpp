/*
 * Finds the name and the face to show for somebody in a conversation, each with fallbacks for what
 * the database lacks.
 */
#include "dialogue/lines/CharacterInfo.h"

#include "dialogue/lines/OverrideActorName.h"

namespace game {

std::string CharacterInfo::name() const {
    std::string name = actor ? parlivo::Field::lookupLocalizedValue(actor->fields, "Display Name") : "";
    if (name.empty()) name = nameInDatabase;
    return name.empty() ? OverrideActorName::getActorName(transform) : name;
}

// Zero stands for the usual mood, `pic`. A mood without a picture gets the default portrait;
// without an actor there is none at all.
Ref<Sprite> CharacterInfo::getPicOverrideSprite(int picNum) const {
    if (!actor) return {};
    if (!picNum) picNum = pic;
    auto mood = picNum > parlivo::Actor::defaultPortraitIndex ? actor->getPortraitTexture(picNum) : nullptr;
    return mood ? mood : actor->getPortraitTexture(parlivo::Actor::defaultPortraitIndex);
}

}
