/*
 * Goes through the price lines for the first that fits both product and currency and holds a
 * positive number, and rounds that to hundredths.
 */
#include "goods/billing/StorePrices.h"

#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

std::optional<double> StorePrices::find(const ProductModel& product, const std::string& currency) {
    auto manager = D::i<AbstractGEManager>();
    if (!manager || !manager->getModelManager()) return {};
    for (auto& price : manager->getModelManager()->getModels<ProductPriceModel>()) {
        if (price->product_id != product.id || price->currency != currency) continue;
        // A line without a number above 0 is passed over, and the search goes on.
        if (auto amount = StringTools::tryExtractFloat(price->price); amount && *amount > 0)
            return std::round(double(*amount) * 100) / 100;
    }
    return {};
}

}
