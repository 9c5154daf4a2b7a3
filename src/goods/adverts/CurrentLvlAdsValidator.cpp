#include "goods/adverts/CurrentLvlAdsValidator.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

DESCRIBE(CurrentLvlAdsValidator) {
    d.base<BaseAdsValidator>();
    d.field("level", &CurrentLvlAdsValidator::level);
}

bool CurrentLvlAdsValidator::validate() {
    auto manager = D::i<AbstractGEManager>();
    auto levels = manager ? manager->getLevelManager() : nullptr;
    return levels && levels->getUserLevel() >= (useParameters ? parameters().currentLvl : level);
}

}
