// Makes products. Some decide by themselves what they grant; those have a behaviour that names them:
//
//   DESCRIBE(PiggyBankModificationsBehaviour) {
//       d.base<ProductModificationsBehaviour>().creates<ProductModificationsBehaviour>().tag("products", "piggy_bank");
//   }
#pragma once

#include "data/entities/ModelFactory.h"

namespace game {

class ProductModelFactory : public ModelFactory {
public:
    ProductModelFactory();
    std::shared_ptr<GEModel> createModel(const Type& type, int id, const std::string& name,
                                         const std::optional<std::string>& description = {}) const override;
    static void describe(Describe<ProductModelFactory>&);

private:
    const std::map<std::string, const Type*> customBehaviours_; // by product
};

}
