/*
 * Describes the price row to the model layer: three fields carry a modelField tag, while `empty`
 * isn't described at all.
 */
#include "data/products/ProductPriceModel.h"

namespace game {

DESCRIBE(ProductPriceModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("product_id", &ProductPriceModel::product_id).tag(modelField, "product_id");
    d.field("currency", &ProductPriceModel::currency).tag(modelField, "currency");
    d.field("price", &ProductPriceModel::price).tag(modelField, "price");
}

}
