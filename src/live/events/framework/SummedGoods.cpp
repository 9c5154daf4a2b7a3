#include "live/events/framework/SummedGoods.h"

namespace game {

static std::optional<int64_t> sum(std::optional<int64_t> a, std::optional<int64_t> b) {
    return a && b ? std::optional(*a + *b) : std::nullopt;
}

UDModifications summedGoods(const UDModifications& parts) {
    UDModifications all;
    for (auto& part : parts) {
        if (part->model_name_id.empty() || !part->modelType) continue;
        auto same = std::ranges::find_if(all, [&](auto& one) {
            return one->model_name_id == part->model_name_id && one->field_name == part->field_name;
        });
        if (same == all.end())
            all.push_back(UDModification::createUDModification(*part->modelType, part->model_name_id,
                                                               part->field_name, part->change));
        else
            (*same)->change = {sum((*same)->change.value, part->change.value),
                               sum((*same)->change.delta, part->change.delta)};
    }
    return all;
}

}
