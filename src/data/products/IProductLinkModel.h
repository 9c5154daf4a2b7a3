// An entity that belongs to a product.
#pragma once

#include "data/entities/GEModel.h"

namespace game {

class IProductLinkModel {
public:
    virtual ~IProductLinkModel() = default;
    virtual int getProductID() const = 0;
};

}
