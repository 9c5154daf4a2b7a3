/*
 * Turns ids of the game into the names used in reports, by tables that are described as fields of
 * an asset. The lookups by name share find, whose caller chooses what an id without an entry
 * becomes: the id itself, or "Unknown" for an item type. The answer of modifyItemId also depends
 * on the popup that is active at the moment of the call.
 */
#include "ui/widgets/GameAnalyticsConstants.h"

#include "core/registry/ComponentProvider.h"
#include "core/settings/ScenesContainer.h"
#include "engine/scene/SceneNode.h"
#include "engine/scene/Scenes.h"
#include "ui/popups/IPopupManager.h"

namespace game {

static constexpr const char* unknown = "Unknown";

DESCRIBE(GameAnalyticsConstants::ItemIdMod) {
    using M = GameAnalyticsConstants::ItemIdMod;
    d.field("itemId", &M::itemId);
    d.field("popupName", &M::popupName);
    d.field("itemIdAppendix", &M::itemIdAppendix);
}
DESCRIBE(GameAnalyticsConstants) {
    using C = GameAnalyticsConstants;
    d.base<Assetlet>();
    d.field("itemIdsAndTypes", &C::itemIdsAndTypes);
    d.field("productIdToGAId", &C::productIdToGAId);
    d.field("idSubStrs", &C::idSubStrs);
    d.field("resourceNames", &C::resourceNames);
    d.field("itemIdMods", &C::itemIdMods);
    d.field("unsendableResourcesProducts", &C::unsendableResourcesProducts);
    d.field("delayedItemIds", &C::delayedItemIds);
}

static std::string find(const GameAnalyticsConstants::Names& names, const std::string& id,
                        const std::string& otherwise) {
    auto found = names.find(id);
    return found == names.end() ? otherwise : found->second;
}

std::string GameAnalyticsConstants::toGAId(const std::string& productId) const {
    // A full match goes before a match by beginning. An entry that maps an id to itself counts as
    // none here, so the beginnings are still tried.
    if (std::string own = find(productIdToGAId, productId, productId); own != productId) return own;
    // The name found replaces the whole id, not just its beginning: with "gem_" mapped to "Gems",
    // "gem_100" becomes "Gems". Where several beginnings fit, the first in the map's order wins.
    auto beginning =
        std::ranges::find_if(idSubStrs, [&](auto& one) { return productId.starts_with(one.first); });
    return beginning == idSubStrs.end() ? productId : beginning->second;
}

std::string GameAnalyticsConstants::convertResourceName(const std::string& name) const {
    return find(resourceNames, name, name);
}

std::string GameAnalyticsConstants::modifyItemId(const std::string& itemId) const {
    auto popups = D::i<IPopupManager>();
    auto popup = popups ? popups->activePopup() : nullptr;
    if (!popup) return itemId;
    // Both the item and the name of the popup's node must match, so renaming that node switches
    // the entry off. Only the first match counts, and its appendix is joined without a separator.
    auto mod = std::ranges::find_if(
        itemIdMods, [&](auto& one) { return one.itemId == itemId && one.popupName == popup->node()->name; });
    return mod == itemIdMods.end() ? itemId : itemId + mod->itemIdAppendix;
}

std::string GameAnalyticsConstants::getItemTypeById(const std::string& itemId) const {
    // A delayed item is its own type, even if itemIdsAndTypes has an entry for it.
    bool isDelayed = std::ranges::find(delayedItemIds, itemId) != delayedItemIds.end();
    return isDelayed ? itemId : find(itemIdsAndTypes, itemId, unknown);
}

bool GameAnalyticsConstants::checkForSendability(const std::string& product) const {
    return std::ranges::find(unsendableResourcesProducts, product) == unsendableResourcesProducts.end();
}

std::string GameAnalyticsConstants::getCartBySceneName(const std::string& sceneName) {
    auto scene = ScenesContainer::instance()->getSceneDescription(sceneName);
    // A scene without a description is treated like one of unknown type.
    switch (scene ? scene->type : SceneType::Unknown) {
    case SceneType::InGame:
        return "Ingame";
    case SceneType::Lobby:
        return "Lobby";
    case SceneType::Preloader:
        return "Preloader";
    default:
        return unknown;
    }
}

std::string GameAnalyticsConstants::getCurrentCart() { return getCartBySceneName(Scenes::activeName()); }

}
