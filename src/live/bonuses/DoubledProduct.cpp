/*
 * Makes a product under a new name whose deltas are twice those of the given one.
 */
#include "live/bonuses/DoubledProduct.h"

namespace game {

std::shared_ptr<ProductModel> doubledProduct(const ProductModel& product, const std::string& name) {
    auto goods = product.modifications();
    for (auto& part : goods) {
        // The list holds shared pointers, so each part is copied first; otherwise the doubling
        // would reach everyone who shares it.
        part = std::make_shared<UDModification>(*part);
        if (part->change.delta) *part->change.delta *= 2;
    }
    auto doubled = std::make_shared<ProductModel>(-1, name);
    doubled->setModifications(std::move(goods));
    return doubled;
}

}
