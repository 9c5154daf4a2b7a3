#include "data/products/ProductModificationLinkModel.h"

namespace game {

DESCRIBE(ProductModificationLinkModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("Modification", &ProductModificationLinkModel::modification).tag(modelField, "modification_id");
    d.field("Product", &ProductModificationLinkModel::product).tag(modelField, "product_id");
}

DESCRIBE(ProductInGameCurrencyLinkModel) {
    d.base<ProductModificationLinkModel>().creates<GEModel, int, std::string>();
}

}
