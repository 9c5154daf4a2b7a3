// Choose the product that the button on their node sells: of a family "<name>_1", "<name>_2" the one that fits, else the
// plain one.
#pragma once

#include "data/products/ProductModel.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class ProductProvider : public Scriptlet {
public:
    std::string defaultProductName;

    virtual std::shared_ptr<ProductModel> getProduct() const; // null when the catalogue has none

    void onStart() override;
    static void describe(Describe<ProductProvider>&);

protected:
    std::shared_ptr<ProductModel> numbered(int number) const;
};

// By how often this level was nearly lost.
class MovesProductProvider : public ProductProvider {
public:
    std::shared_ptr<ProductModel> getProduct() const override;
    static void describe(Describe<MovesProductProvider>&);
};

// By how many episodes are open.
class EpisodeProductProvider : public ProductProvider {
public:
    std::shared_ptr<ProductModel> getProduct() const override;
    static void describe(Describe<EpisodeProductProvider>&);
};

}
