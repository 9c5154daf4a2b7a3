// Game servers and players' devices know the rows of products by their numbers. A new row has one that comes from its
// name (StringTools::idOf); here are those that were given by hand before that.
#pragma once

#include "core/game.h"

namespace game {

struct ProductNumbers {
    // Something that it gives, by its resource, or its "price".
    struct Part {
        std::string what;
        int change, link;      // rows of "modifications" (0: a newer one), and of what ties it to the product
        std::string name = {}; // of the change; empty: the product's and what it is, "kit_pack_2_gold"
    };

    std::string product;
    int number;
    std::vector<Part> parts;

    static const ProductNumbers* find(const std::string& product); // null: it is newer
    const Part* part(const std::string& what) const;               // likewise
};

}
