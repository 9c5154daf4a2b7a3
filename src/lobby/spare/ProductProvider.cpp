/*
 * Picks a product by name and, at the start, hands it to the BaseProductController on the same
 * node. onStart calls the virtual getProduct, so the derived classes change only the choice: both
 * try a name made by numbered and fall back to the plain defaultProductName.
 */
#include "lobby/spare/ProductProvider.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "goods/products/BaseProductController.h"
#include "models/catalogue/EpisodeUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/scenarios/LoseScenario.h"

namespace game {

DESCRIBE(ProductProvider) {
    d.base<Scriptlet>();
    d.field("defaultProductName", &ProductProvider::defaultProductName).tag("names", "products");
}
DESCRIBE(MovesProductProvider) { d.base<ProductProvider>(); }
DESCRIBE(EpisodeProductProvider) { d.base<ProductProvider>(); }

static std::shared_ptr<ProductModel> find(const std::string& name) {
    return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(name);
}

void ProductProvider::onStart() {
    // If no product is found, the controller is left as it is.
    if (auto product = getProduct()) node()->get<BaseProductController>()->updateProduct(product);
}

std::shared_ptr<ProductModel> ProductProvider::getProduct() const { return find(defaultProductName); }

std::shared_ptr<ProductModel> ProductProvider::numbered(int number) const {
    return find(defaultProductName + "_" + std::to_string(number));
}

std::shared_ptr<ProductModel> MovesProductProvider::getProduct() const {
    auto loss = S::di<LoseScenario>();
    // Steps down until the catalogue has one: a counter of 3 with only _1 and _2 there gives _2.
    // Without a LoseScenario, or at 0, the plain product is taken.
    for (int count = loss ? loss->preloseCounter() : 0; count > 0; --count)
        if (auto product = numbered(count)) return product;
    return ProductProvider::getProduct();
}

std::shared_ptr<ProductModel> EpisodeProductProvider::getProduct() const {
    auto levels = RuxaLevelManager::instance();
    // Tries one number only: 4 open episodes of the main season ask for _4, and if that is missing
    // the plain product is taken, not _3.
    auto product = numbered(
        int(std::ranges::count_if(levels->getSeasonEpisodes(levels->mainSeason()),
                                  [](auto& episode) { return episode->episodeUserData()->isOpened(); })));
    return product ? product : ProductProvider::getProduct();
}

}
