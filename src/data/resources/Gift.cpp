#include "data/resources/Gift.h"

namespace game {

UDModifications Gift::of(const ResourceUserData& resource, int amount, const std::string& mark) {
    auto gift = std::make_shared<Gift>();
    gift->mark = mark;
    gift->modelType = &Type::of<ResourceModel>();
    gift->model_name_id = resource.model()->name();
    gift->field_name = ResourceUserData::valueFieldName;
    gift->change.delta = amount;
    gift->isDynamicModification = true;
    UDModifications changes = resource.createModificationByValue(amount);
    changes.front() = gift;
    return changes;
}

}
