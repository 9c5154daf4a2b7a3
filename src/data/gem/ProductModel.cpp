#include "data/gem/ProductModel.h"

namespace game {

DESCRIBE(ProductModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("title", &ProductModel::title).tag(ModelField, "title");
    d.field("description", &ProductModel::description).tag(ModelField, "description");
    d.field("image", &ProductModel::image).tag(ModelField, "image");
}

ProductModel::ProductModel(int id, std::string name, std::shared_ptr<ProductModificationsBehaviour> behaviour)
    : GEModel(id, std::move(name)), behaviour_(std::move(behaviour)) {
    ProductName = Name();
}

BaseProductPrice ProductModel::GetProductPrice(PriceType priceType) const {
    if (priceType == PriceType::InAppCurrency) return {};
    if (!Price) return {.Value = "0", .NumericValue = "0", .Empty = true};
    return {Price->currency, Price->price + " " + Price->currency, Price->price, Price->Empty};
}

}
