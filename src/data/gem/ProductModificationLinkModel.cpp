#include "data/gem/ProductModificationLinkModel.h"

namespace game {

DESCRIBE(ProductModificationLinkModel) {
    d.base<GEModel>().creates<GEModel, int, std::string>();
    d.field("Modification", &ProductModificationLinkModel::Modification).tag(ModelField, "modification_id");
    d.field("Product", &ProductModificationLinkModel::Product).tag(ModelField, "product_id");
}

DESCRIBE(ProductInGameCurrencyLinkModel) {
    d.base<ProductModificationLinkModel>().creates<GEModel, int, std::string>();
}

}
