/*
 * Picks one of several view factory maps and hands the building of views on to it. The base class
 * does the handing on and asks mapFor, mapForPrice or mapForReward which map to use; where it gets
 * none, the caller gets an empty list. One selector goes by the number of modifications and
 * decides anew for each list. The other goes by resource name and keeps its first choice in
 * factory_, so its answer depends on what it was asked before.
 */
#include "goods/spare/ResourceViewFactoryMapSelector.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(BaseResourceViewFactoryMapSelector) { d.base<ResourceViewFactoryMap>(); }
DESCRIBE(ResourceViewFactoryMapSelector::MapAndAmountPair) {
    d.field("modsAmount", &ResourceViewFactoryMapSelector::MapAndAmountPair::modsAmount);
    d.field("map", &ResourceViewFactoryMapSelector::MapAndAmountPair::map);
}
DESCRIBE(ResourceViewFactoryMapSelector) {
    d.base<BaseResourceViewFactoryMapSelector>();
    d.field("maps", &ResourceViewFactoryMapSelector::maps);
}
DESCRIBE(ResourceViewFactoryMapSelectorByResource::MapAndResourceNamePair) {
    d.field("modName", &ResourceViewFactoryMapSelectorByResource::MapAndResourceNamePair::modName);
    d.field("map", &ResourceViewFactoryMapSelectorByResource::MapAndResourceNamePair::map);
}
DESCRIBE(ResourceViewFactoryMapSelectorByResource) {
    d.base<BaseResourceViewFactoryMapSelector>();
    d.field("maps", &ResourceViewFactoryMapSelectorByResource::maps);
    d.field("defaultFactory", &ResourceViewFactoryMapSelectorByResource::defaultFactory);
}

void BaseResourceViewFactoryMapSelector::logError(const std::string& text) {
    DebugConsole::log(text, LogType::Error);
}

ResourceViewFactoryMap::Views BaseResourceViewFactoryMapSelector::buildModificationView(
    const UDModifications& parts, const Ref<SceneNode>& parent, const Colouring& colour) {
    auto map = mapFor(parts);
    return map ? map->buildModificationView(parts, parent, colour) : Views();
}

// A single thing gives no list to choose by, so this only logs an error and returns null. Callers
// must use the overload that takes a list.
Ref<ResourceView> BaseResourceViewFactoryMapSelector::buildModificationView(const UDModification&,
                                                                            const Ref<SceneNode>&,
                                                                            const Colouring&) {
    logError("Not supported");
    return {};
}

ResourceViewFactoryMap::Views BaseResourceViewFactoryMapSelector::buildPriceView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    // A null product ends in an empty list and, unlike a missing map, leaves no line in the log.
    auto map = product ? mapForPrice(*product) : nullptr;
    return map ? map->buildPriceView(product, parent, colour) : Views();
}

ResourceViewFactoryMap::Views BaseResourceViewFactoryMapSelector::buildProductRewardView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    auto map = product ? mapForReward(*product) : nullptr;
    return map ? map->buildProductRewardView(product, parent, colour) : Views();
}

auto ResourceViewFactoryMapSelector::mapFor(const UDModifications& parts) -> Map {
    // The number must match exactly: with maps for 1 and 3, a list of 2 gets none. Of two entries
    // with the same number the first counts, even if its map is empty.
    auto pair = std::ranges::find(maps, int(parts.size()), &MapAndAmountPair::modsAmount);
    if (pair != maps.end() && pair->map) return pair->map;
    logError("Failed to get map for " + std::to_string(parts.size()) + " modifications");
    return {};
}

// Leaves the choice in factory_ and tells whether there is one. Once it is set, later calls change
// nothing.
bool ResourceViewFactoryMapSelectorByResource::choose(const UDModifications& parts) {
    for (auto& part : parts) {
        // Goes on past absent parts and those without a map. With maps for gems and gold, the list
        // wood, gems, gold takes that of gems.
        if (factory_ || !part) continue;
        auto pair = std::ranges::find(maps, part->model_name_id, &MapAndResourceNamePair::modName);
        // An entry whose map is empty leaves factory_ empty, so the next part gets its chance.
        if (pair != maps.end()) factory_ = pair->map;
    }
    if (!factory_ && defaultFactory) {
        logError("defaultFactory!");
        // The default is kept like any other choice, so the error above is logged once and not for
        // each list.
        factory_ = defaultFactory;
    }
    return bool(factory_);
}

auto ResourceViewFactoryMapSelectorByResource::mapFor(const UDModifications& parts) -> Map {
    if (!choose(parts)) logError("Failed to get factory map!");
    return factory_;
}

// Prices come here too, since mapForPrice calls this, so price and reward of a product share one
// map.
auto ResourceViewFactoryMapSelectorByResource::mapForReward(const ProductModel& product) -> Map {
    if (!choose(product.modifications())) logError("Failed to get map for " + product.name());
    return factory_;
}

}
