#include "models/config/DailyBonusProductModificationsBehaviour.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/Resources.h"
#include "models/config/IMultiplier.h"

namespace game {

UDModifications DailyBonusProductModificationsBehaviour::applicableModifications() const {
    UDModifications modifications = this->modifications();
    auto multiplier = D::i<IMultiplier>();
    if (!multiplier) return modifications;
    for (auto& one : modifications) {
        if (one->model_name_id != Resources::goldResourceName || !one->change.delta) continue;
        one = std::make_shared<UDModification>(*one);
        *one->change.delta *= multiplier->getByName(Resources::goldResourceName);
    }
    return modifications;
}

}
