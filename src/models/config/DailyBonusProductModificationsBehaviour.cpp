#include "models/config/DailyBonusProductModificationsBehaviour.h"

#include "core/registry/ComponentProvider.h"
#include "data/gem/Resources.h"
#include "models/config/IMultiplier.h"

namespace game {

UDModifications DailyBonusProductModificationsBehaviour::ApplicableModifications() const {
    UDModifications modifications = Modifications();
    auto multiplier = D::I<IMultiplier>();
    if (!multiplier) return modifications;
    for (auto& one : modifications) {
        if (one->model_name_id != Resources::GoldResourceName || !one->change.delta) continue;
        one = std::make_shared<UDModification>(*one);
        *one->change.delta *= multiplier->GetByName(Resources::GoldResourceName);
    }
    return modifications;
}

}
