/*
 * Returns a grid's extensions, adding one component for each described class the first time, in
 * the order of their places.
 */
#include "level/board/GridBuilderExtension.h"

#include "core/registry/Subclasses.h"

namespace game {

DESCRIBE(GridBuilderExtension) { d.base<Scriptlet>(); }

std::vector<Ref<GridBuilderExtension>> GridBuilderExtension::of(const InGameGrid& grid) {
    auto extensions = grid.node()->getAll<GridBuilderExtension>();
    if (!extensions.empty()) return extensions;
    std::map<int, const Type*> byPlace;
    // Integer keys sort 9 before 10, which strings wouldn't. Of two classes with the same place
    // only one would remain.
    for (auto& [place, type] : Subclasses<GridBuilderExtension>::by("place"))
        byPlace[std::stoi(place)] = type;
    for (auto& [place, type] : byPlace) grid.node()->add(*type);
    return grid.node()->getAll<GridBuilderExtension>();
}

}
