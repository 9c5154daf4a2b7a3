#include "models/config/EntityKind.h"

#include "data/prefs/PersistentPrefModel.h"
#include "data/products/ProductModificationLinkModel.h"
#include "data/resources/ResourceUserData.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/InGameSelectorModel.h"
#include "models/catalogue/LvlModificationLinkModel.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

const std::vector<EntityKind>& EntityKind::all() {
    static const std::vector<EntityKind> kinds{
        {Type::of<UDModification>(), "modifications", "modifications"},
        {Type::of<ProductModel>(), "products", "products"},
        {Type::of<ProductPriceModel>(), "productPrices", "product_prices"},
        {Type::of<ProductModificationLinkModel>(), "productModifications", "product_modifications"},
        {Type::of<ProductInGameCurrencyLinkModel>(), "ingamePriceModifications", "product_ingame_prices"},
        {Type::of<SeasonModel>(), "seasons", "seasons"},
        {Type::of<EpisodeModel>(), "episodes", "episodes", &Type::of<EpisodeUserData>()},
        {Type::of<LvlModel>(), "levels", "levels", &Type::of<LvlUserData>()},
        {Type::of<StartLvlModificationLinkModel>(), "startLevelModifications", "start_level_modifications"},
        {Type::of<WinLvlModificationLinkModel>(), "winLevelModifications", "win_level_modifications"},
        {Type::of<ResourceModel>(), "resources", "resources", &Type::of<ResourceUserData>()},
        {Type::of<InGameSelectorModel>(), "levelAdaptations", nullptr},
        {Type::of<PersistentPrefModel>(), nullptr, nullptr, &Type::of<PersistentPrefUserData>()},
    };
    return kinds;
}

}
