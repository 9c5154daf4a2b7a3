/*
 * Registers the story's four kinds of entities and supplies them from ModelsCollection through one
 * composite provider. linkModels() then joins them, which needs a manager that already has the
 * models.
 */
#include "dialogue/database/QuestModule.h"

#include "data/providers/CompositeModelProvider.h"
#include "data/providers/ShippedModelsProvider.h"
#include "dialogue/database/ConversationLink.h"
#include "dialogue/database/ConversationModel.h"
#include "dialogue/database/ModelsCollection.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/database/Transition.h"

namespace game {

DESCRIBE(QuestModule) { d.base<GEModule>().creates<GEModule>(); }

GEModule::Types QuestModule::modelTypes() const {
    // Each model type is paired with the type of its player data; links and transitions have none,
    // hence the null.
    return {{&Type::of<QuestModel>(), &Type::of<QuestModelUserData>()},
            {&Type::of<ConversationModel>(), &Type::of<ConversationModelUserData>()},
            {&Type::of<ConversationLink>(), nullptr},
            {&Type::of<Transition>(), nullptr}};
}

std::shared_ptr<AbstractModelProvider> QuestModule::createModelProvider() const {
    auto provider = std::make_shared<CompositeModelProvider>();
    auto add = [&]<class T>(std::vector<std::shared_ptr<T>> ModelsCollection::*list) {
        // The collection is read when the provider runs this function, not while the module is set
        // up. The member pointer is captured by value because the parameter is gone by then.
        provider->addProvider(std::make_shared<ShippedModelsProvider>(Type::of<T>(), [list] {
            ModelMap models;
            models.add(ModelsCollection::instance().*list);
            return models;
        }));
    };
    add(&ModelsCollection::questModels);
    add(&ModelsCollection::conversationModels);
    add(&ModelsCollection::conversationLinks);
    add(&ModelsCollection::transitions);
    return provider;
}

void QuestModule::linkModels(const AbstractGEModelManager& manager) const { ModelsCollection::link(manager); }

}
