#include "data/products/ProductModel.h"

namespace game {

DESCRIBE(ProductModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("title", &ProductModel::title).tag(modelField, "title");
    d.field("description", &ProductModel::description).tag(modelField, "description");
    d.field("image", &ProductModel::image).tag(modelField, "image");
}

ProductModel::ProductModel(int id, std::string name, std::shared_ptr<ProductModificationsBehaviour> behaviour)
    : GEModel(id, std::move(name)), behaviour_(std::move(behaviour)) {
    productName = this->name();
}

std::shared_ptr<ProductModel> ProductModel::withGoods(UDModifications goods) const {
    auto copy = std::make_shared<ProductModel>(*this);
    copy->behaviour_ = std::make_shared<ProductModificationsBehaviour>();
    copy->setModifications(std::move(goods));
    return copy;
}

std::shared_ptr<ProductModel> ProductModel::asGift() const {
    auto copy = std::make_shared<ProductModel>(*this);
    copy->inGameCurrencyModifications.clear();
    return copy;
}

BaseProductPrice ProductModel::getProductPrice(PriceType priceType) const {
    if (priceType == PriceType::InAppCurrency) return {};
    if (!price) return {.value = "0", .numericValue = "0", .empty = true};
    return {price->currency, price->price + " " + price->currency, price->price, price->empty};
}

}
