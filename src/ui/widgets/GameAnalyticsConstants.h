// What the reports call the items, products, resources and scenes of the game.
#pragma once

#include "core/registry/SingletonAssetlet.h"
#include "engine/base/OrderedMap.h"

namespace game {

class GameAnalyticsConstants : public SingletonAssetlet<GameAnalyticsConstants> {
public:
    using Names = OrderedMap<std::string, std::string>;
    struct ItemIdMod { // an item that has a name of its own in this popup
        std::string itemId, popupName, itemIdAppendix;
        static void describe(Describe<ItemIdMod>&);
    };

    Names itemIdsAndTypes, productIdToGAId, resourceNames;
    Names idSubStrs; // by how the id of a product begins
    std::vector<ItemIdMod> itemIdMods;
    std::vector<std::string> unsendableResourcesProducts, delayedItemIds;

    // What has no name of its own keeps its id.
    std::string toGAId(const std::string& productId) const;
    std::string convertResourceName(const std::string& name) const;
    std::string modifyItemId(const std::string& itemId) const; // as the popup on top has it
    // "Unknown" for an unknown one.
    std::string getItemTypeById(const std::string& itemId) const;
    bool checkForSendability(const std::string& product) const;

    static std::string getCartBySceneName(const std::string& sceneName); // "Ingame", "Lobby" …
    static std::string getCurrentCart();

    static void describe(Describe<GameAnalyticsConstants>&);
};

}
