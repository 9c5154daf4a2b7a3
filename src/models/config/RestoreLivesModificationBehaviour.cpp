/*
 * Works out how many lives the player lacks and grants just that number, together with the other
 * things the product holds.
 */
#include "models/config/RestoreLivesModificationBehaviour.h"

#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Resources.h"
#include "data/resources/ResourceUserData.h"

namespace game {

DESCRIBE(RestoreLivesModificationBehaviour) {
    d.base<ProductModificationsBehaviour>().creates<ProductModificationsBehaviour>().tag("products",
                                                                                         "lives_5");
}

// Gives null as soon as the manager, the models or the resource is absent, so callers have one
// check to make.
static std::shared_ptr<ResourceUserData> lives() {
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    auto model = models ? models->getModel<ResourceModel>(Resources::lifeResourceName) : nullptr;
    return model ? model->resourceUserData() : nullptr;
}

bool RestoreLivesModificationBehaviour::applicableModificationsAvailable() const {
    auto lives = game::lives();
    return lives && !lives->isInfinited() && lives->balance() < lives->incrementalMaxValue();
}

UDModifications RestoreLivesModificationBehaviour::applicableModifications() const {
    auto all = modifications();
    // The product's own amount of lives goes in any case, as the computed one replaces it.
    std::erase_if(all, [](auto& part) { return part->model_name_id == Resources::lifeResourceName; });
    if (!applicableModificationsAvailable()) return all;
    // Can't be null here, as the check above has just passed. With 3 lives of 5, the next line
    // makes a modification of 2.
    auto lives = game::lives();
    auto missing = lives->createModificationByValue(lives->incrementalMaxValue() - lives->balance());
    all.insert(all.begin(), missing.begin(), missing.end());
    return all;
}

}
