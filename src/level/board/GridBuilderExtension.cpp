#include "level/board/GridBuilderExtension.h"

namespace game {

DESCRIBE(GridBuilderExtension) { d.base<Scriptlet>(); }

std::vector<Ref<GridBuilderExtension>> GridBuilderExtension::of(const InGameGrid& grid) {
    auto extensions = grid.node()->getAll<GridBuilderExtension>();
    if (!extensions.empty()) return extensions;
    std::map<int, const Type*> byPlace;
    for (const Type* type : Type::of<GridBuilderExtension>().subtypes()) {
        if (!type->canMake()) continue;
        int place = std::atoi(type->tag("place").c_str());
        if (!place || !byPlace.emplace(place, type).second)
            throw Error(type->name() + " needs a place of its own among the extensions of a grid");
    }
    for (auto& [place, type] : byPlace) grid.node()->add(*type);
    return grid.node()->getAll<GridBuilderExtension>();
}

}
