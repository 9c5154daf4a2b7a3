/*
 * Creates product models and gives those with an entry in the table a behaviour of their own. The
 * table is collected once, on construction, from the types tagged "products".
 */
#include "models/config/ProductModelFactory.h"

#include "core/registry/Subclasses.h"
#include "data/products/ProductModel.h"

namespace game {

DESCRIBE(ProductModelFactory) { d.base<ModelFactory>().creates<ModelFactory>().tag("makes", "ProductModel"); }

ProductModelFactory::ProductModelFactory()
    : customBehaviours_(Subclasses<ProductModificationsBehaviour>::by("products")) {}

// A name that is not in the table takes the first entry that contains it: "lives" is one of "lives_5".
std::shared_ptr<GEModel> ProductModelFactory::createModel(const Type&, int id, const std::string& name,
                                                          const std::optional<std::string>&) const {
    // The exact name goes first, so that a product with its own entry isn't caught by an earlier
    // one that merely contains its name. The empty name is kept from the search, since every text
    // contains it.
    auto custom = customBehaviours_.find(name);
    if (custom == customBehaviours_.end() && !name.empty())
        custom = std::ranges::find_if(
            customBehaviours_, [&](auto& entry) { return entry.first.find(name) != entry.first.npos; });
    return custom == customBehaviours_.end()
               ? std::make_shared<ProductModel>(id, name)
               : std::make_shared<ProductModel>(id, name,
                                                custom->second->create<ProductModificationsBehaviour>());
}

}
