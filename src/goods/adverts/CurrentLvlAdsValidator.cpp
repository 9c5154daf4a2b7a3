/*
 * Compares the player's level with the limit of the place or the scene; reaching it is enough, so
 * 5 passes for 5.
 */
#include "goods/adverts/CurrentLvlAdsValidator.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"

namespace game {

DESCRIBE(CurrentLvlAdsValidator) {
    d.base<BaseAdsValidator>();
    d.field("level", &CurrentLvlAdsValidator::level);
}

bool CurrentLvlAdsValidator::validate() {
    return Player::level() >= (useParameters ? parameters().currentLvl : level);
}

}
