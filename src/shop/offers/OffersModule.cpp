/*
 * Ties the offer model to its user data type, supplies the offers that ship with the game, and
 * turns the names inside them into pointers to other models.
 */
#include "shop/offers/OffersModule.h"

#include "data/providers/ShippedModelsProvider.h"
#include "shop/offers/OfferModelVersionUtility.h"
#include "shop/offers/OfferUserData.h"

namespace game {

DESCRIBE(OffersModule) { d.base<GEModule>().creates<GEModule>(); }

GEModule::Types OffersModule::modelTypes() const {
    return {{&Type::of<OfferModel>(), &Type::of<OfferUserData>()}};
}

std::shared_ptr<AbstractModelProvider> OffersModule::createModelProvider() const {
    // The offers are read when the provider calls the function, not when it is created.
    return std::make_shared<ShippedModelsProvider>(Type::of<OfferModel>(), [] {
        ModelMap models;
        models.add(OfferModelVersionUtility::readShipped());
        return models;
    });
}

// Needs a manager that already holds both offers and products. Names are looked up among all its
// models, so an offer may link to one that comes later in the list. Each call sets the pointers
// anew.
void OffersModule::linkModels(const AbstractGEModelManager& manager) const {
    for (auto& offer : manager.getModels<OfferModel>()) {
        for (auto& link : offer->links)
            link.nextOfferModel = manager.getModel<OfferModel>(link.nextOfferName);
        for (auto& list : offer->offerProducts)
            for (auto& product : list->products) {
                product->productModel = manager.getModel<ProductModel>(product->productName);
                product->fullPriceProductModel =
                    manager.getModel<ProductModel>(product->fullPriceProductName);
            }
    }
}

}
