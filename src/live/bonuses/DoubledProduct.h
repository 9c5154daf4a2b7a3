// The same goods twice, for who has earned that: amounts and times are doubled, what sets a value stays.
#pragma once

#include "data/products/ProductModel.h"

namespace game {

std::shared_ptr<ProductModel> doubledProduct(const ProductModel& product, const std::string& name);

}
