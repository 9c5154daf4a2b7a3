/*
 * Wraps a change of amount as a Gift that carries its mark. The version for a resource takes the
 * resource's own list of modifications and swaps only the first entry, so that a restart of growth
 * behind it is kept.
 */
#include "data/resources/Gift.h"

namespace game {

UDModifications Gift::of(const ResourceUserData& resource, int amount, const std::string& mark) {
    auto sum = UDModification::createUDModification<ResourceModel>(
        resource.model()->name(), ResourceUserData::valueFieldName, {.delta = amount});
    UDModifications changes = resource.createModificationByValue(amount);
    // This relies on createModificationByValue putting the change of amount first.
    changes.front() = of(*sum, mark);
    return changes;
}

std::shared_ptr<UDModification> Gift::of(const UDModification& change, const std::string& mark) {
    auto gift = std::make_shared<Gift>();
    gift->mark = mark;
    gift->modelType = change.modelType;
    gift->model_id = change.model_id;
    gift->model_name_id = change.model_name_id;
    gift->field_name = change.field_name;
    gift->change = change.change;
    gift->isDynamicModification = true;
    return gift;
}

}
