/*
 * Fits a product's modifications to what the player has at the moment of asking.
 * applicableModifications() takes the list and replaces its entries one by one through adapt(),
 * which looks up the resource and shortens the delta. Without a manager or its models the list is
 * returned as it was.
 */
#include "data/spare/DynamicProductModificationsBehaviour.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceUserData.h"

namespace game {

namespace {

// The name goes before the id, which is used only when the name is empty. The result is null when
// neither leads to a resource, also when the entity found is of another kind.
std::shared_ptr<ResourceUserData> findResource(const AbstractGEModelManager& models,
                                               const UDModification& modification) {
    std::shared_ptr<GEModel> model;
    if (!modification.model_name_id.empty())
        model = models.getModelByName(*modification.modelType, modification.model_name_id);
    else if (modification.model_id)
        model = models.getModelById(*modification.modelType, *modification.model_id);
    auto resource = std::dynamic_pointer_cast<ResourceModel>(model);
    return resource ? resource->resourceUserData() : nullptr;
}

UDModification::Pointer adapt(const AbstractGEModelManager& models, const UDModification::Pointer& base) {
    if (!base->modelType) return base;
    UDChange change = base->change;
    // Only relative changes of the amount are fitted; other fields and changes without a delta
    // keep their change.
    if (change.delta && base->field_name == ResourceUserData::valueFieldName) {
        auto resource = findResource(models, *base);
        if (!resource) {
            std::string id = base->model_id ? Text::toText(*base->model_id) : "null";
            DebugConsole::log(Text::format("Failed to find resource {0}|{1}", id, base->model_name_id),
                              LogType::Error);
            return base;
        }
        int64_t value = resource->value();
        // With 3 of 5, a delta of 4 becomes clamp(7, 0, 5) - 3 = 2. With 8 of 5 the upper bound is
        // 8, so the delta becomes 0 and not -3.
        int64_t most = std::max<int64_t>(value, resource->incrementalMaxValue()); // nothing is taken away
        change.delta = int(std::clamp<int64_t>(value + *change.delta, resource->minValue(), most) - value);
    }
    return UDModification::createUDModification(*base->modelType, {base->model_id, base->model_name_id},
                                                base->field_name, change);
}

}

UDModifications DynamicProductModificationsBehaviour::applicableModifications() const {
    UDModifications modifications = this->modifications();
    auto manager = D::i<AbstractGEManager>();
    auto models = manager ? manager->getModelManager() : nullptr;
    if (models)
        for (auto& modification : modifications) modification = adapt(*models, modification);
    return modifications;
}

}
