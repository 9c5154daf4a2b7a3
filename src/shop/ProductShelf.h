// The cards of some products, side by side. One comes after the other, each with a hop. What the catalogue or the store doesn't
// have is left out.
#pragma once

#include "engine/scene/SceneNode.h"
#include "goods/products/BaseProductController.h"

namespace game {

class ProductShelf : public Scriptlet {
public:
    struct Place {
        std::string product;
        // Stands there until the player may use all that is in the product; empty: nothing does.
        std::string until;
        static void describe(Describe<Place>&);
    };
    std::vector<Place> places;
    Ref<SceneNode> card;      // the template
    bool showsLocked = false; // the cards say themselves from when on something is sold

    bool isEmpty() const; // nothing of it is sold now

    // The level with which all of its goods are open to the player; 0: they are.
    static int opensWith(const ProductModel& product);

    void onStart() override;
    void onFrame() override; // a server may take a product away
    static void describe(Describe<ProductShelf>&);

private:
    Steplet fill();
    std::shared_ptr<ProductModel> choose(const Place& place) const;

    std::vector<Ref<BaseProductController>> cards_;
};

}
