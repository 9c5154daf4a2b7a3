/*
 * Looks a product up by name in the model manager. If there is none, the names of the known
 * products are gathered for the hint that didYouMean adds to the Error.
 */
#include "data/products/Products.h"

#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "data/entities/AbstractGEManager.h"

namespace game {

std::shared_ptr<ProductModel> Products::named(const std::string& name) {
    auto models = D::i<AbstractGEManager>()->getModelManager();
    if (auto product = models->getModel<ProductModel>(name)) return product;
    std::vector<std::string> known;
    for (auto& product : models->getModels<ProductModel>()) known.push_back(product->name());
    throw Error("there is no product " + name + StringTools::didYouMean(name, known));
}

}
