/*
 * Two maps that build nothing themselves but pass each request on to another map. The first looks
 * for a map anew at each call, by the length of the list. The second looks through the names in a
 * list until it has found a map, and keeps that in factory_ for later calls. When no map is found,
 * the result is an empty list.
 */
#include "goods/views/ResourceViewFactoryMapSelector.h"

#include "core/log/DebugConsole.h"

namespace game {

DESCRIBE(ResourceViewFactoryMapSelector::MapAndAmountPair) {
    d.field("modsAmount", &ResourceViewFactoryMapSelector::MapAndAmountPair::modsAmount);
    d.field("map", &ResourceViewFactoryMapSelector::MapAndAmountPair::map);
}
DESCRIBE(ResourceViewFactoryMapSelector) {
    d.base<ResourceViewFactoryMap>();
    d.field("maps", &ResourceViewFactoryMapSelector::maps);
}
DESCRIBE(ResourceViewFactoryMapSelectorByResource::MapAndResourceNamePair) {
    d.field("modName", &ResourceViewFactoryMapSelectorByResource::MapAndResourceNamePair::modName);
    d.field("map", &ResourceViewFactoryMapSelectorByResource::MapAndResourceNamePair::map);
}
DESCRIBE(ResourceViewFactoryMapSelectorByResource) {
    d.base<ResourceViewFactoryMap>();
    d.field("maps", &ResourceViewFactoryMapSelectorByResource::maps);
    d.field("defaultFactory", &ResourceViewFactoryMapSelectorByResource::defaultFactory);
}

static void logError(const std::string& text) { DebugConsole::log(text, LogType::Error); }

Ref<ResourceViewFactoryMap> ResourceViewFactoryMapSelector::mapFor(size_t amount) const {
    // The number must match exactly, there is no nearest one: with maps for 1 and 3, a list of 2
    // gets none. Of equal entries the first counts, and if its map is missing that is an error
    // too.
    auto pair = std::ranges::find(maps, int(amount), &MapAndAmountPair::modsAmount);
    if (pair != maps.end() && pair->map) return pair->map;
    logError("Failed to get map for " + std::to_string(amount) + " modifications");
    return {};
}

ResourceViewFactoryMap::Views ResourceViewFactoryMapSelector::buildModificationView(
    const UDModifications& parts, const Ref<SceneNode>& parent, const Colouring& colour) {
    // Every entry counts, also one that is empty or for which the chosen map makes no view.
    auto map = mapFor(parts.size());
    return map ? map->buildModificationView(parts, parent, colour) : Views();
}

Ref<ResourceView> ResourceViewFactoryMapSelector::buildModificationView(const UDModification&,
                                                                        const Ref<SceneNode>&,
                                                                        const Colouring&) {
    logError("Not supported");
    return {};
}

ResourceViewFactoryMap::Views ResourceViewFactoryMapSelector::buildPriceView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    // Goes by the number of prices, not of rewards. A missing product gives an empty list without
    // a message.
    auto map = product ? mapFor(product->inGameCurrencyModifications.size()) : nullptr;
    return map ? map->buildPriceView(product, parent, colour) : Views();
}

ResourceViewFactoryMap::Views ResourceViewFactoryMapSelector::buildProductRewardView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    // The chosen map may then show only the applicable modifications. A product of three with one
    // that can't be applied still gets the map for 3, which is asked to show two.
    auto map = product ? mapFor(product->modifications().size()) : nullptr;
    return map ? map->buildProductRewardView(product, parent, colour) : Views();
}

// Gives true only if factory_ is set, so callers may use it without a check of their own after
// that.
bool ResourceViewFactoryMapSelectorByResource::choose(const UDModifications& parts) {
    for (auto& part : parts) {
        // Once a map is chosen, the rest of this list and all of later lists are passed over.
        if (factory_ || !part) continue;
        auto pair = std::ranges::find(maps, part->model_name_id, &MapAndResourceNamePair::modName);
        // An entry whose map is missing leaves factory_ empty, so the next part gets its turn.
        if (pair != maps.end()) factory_ = pair->map;
    }
    if (!factory_ && defaultFactory) {
        logError("defaultFactory!");
        factory_ = defaultFactory;
    }
    return bool(factory_);
}

// Chooses by what the product holds, for its price as well as for its rewards. A missing product
// is refused without a message; one for which no map is found is logged by name.
bool ResourceViewFactoryMapSelectorByResource::chooseFor(const std::shared_ptr<ProductModel>& product) {
    if (!product) return false;
    if (choose(product->modifications())) return true;
    logError("Failed to get map for " + product->name());
    return false;
}

ResourceViewFactoryMap::Views ResourceViewFactoryMapSelectorByResource::buildModificationView(
    const UDModifications& parts, const Ref<SceneNode>& parent, const Colouring& colour) {
    if (choose(parts)) return factory_->buildModificationView(parts, parent, colour);
    logError("Failed to get factory map!");
    return {};
}

// A single part is refused here, even when a map has been chosen already.
Ref<ResourceView> ResourceViewFactoryMapSelectorByResource::buildModificationView(const UDModification&,
                                                                                  const Ref<SceneNode>&,
                                                                                  const Colouring&) {
    logError("Not supported");
    return {};
}

ResourceViewFactoryMap::Views ResourceViewFactoryMapSelectorByResource::buildPriceView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    // The check runs first, so neither a missing product nor an empty factory_ reaches the call.
    return chooseFor(product) ? factory_->buildPriceView(product, parent, colour) : Views();
}

ResourceViewFactoryMap::Views ResourceViewFactoryMapSelectorByResource::buildProductRewardView(
    const std::shared_ptr<ProductModel>& product, const Ref<SceneNode>& parent, const Colouring& colour) {
    return chooseFor(product) ? factory_->buildProductRewardView(product, parent, colour) : Views();
}

}
