/*
 * On start, switches on the first node whose name, read as that of a skill, isn't available yet;
 * if all are available or there is no resources controller, nothing changes.
 */
#include "presentation/boosts/ActivateBoost.h"

#include "core/registry/ComponentProvider.h"
#include "data/resources/BaseResourcesController.h"

namespace game {

DESCRIBE(ActivateBoost) {
    d.base<Scriptlet>();
    d.field("boosts", &ActivateBoost::boosts);
}

void ActivateBoost::onStart() {
    auto resources = D::i<BaseResourcesController>();
    if (!resources) return;
    auto next =
        std::ranges::find_if(boosts, [&](auto& boost) { return !resources->isSkillAvailable(boost->name); });
    if (next != boosts.end()) (*next)->setActive(true);
}

}
