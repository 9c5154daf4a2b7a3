// What offers may sell: products that the stores have, with a picture, and worth as much as the pack of the shop whose price
// stands beside theirs.
#pragma once

#include "data/products/ProductText.h"
#include "packer/Files.h"
#include "packer/KnownNames.h"
#include "packer/Problems.h"

namespace packer {

class OfferedProducts {
public:
    OfferedProducts(const Files& files, const KnownNames& names);

    void check(const Source& product, const Source& fullPriceProduct,
               Problems& problems) const; // by their names

private:
    const game::ProductText* find(const Source& name, Problems& problems) const;
    // In gold, by what the shop wants for boosts. Endless things don't count.
    double worth(const game::ProductText& product) const;

    const Files& files_;
    const KnownNames& names_;
    std::map<std::string, game::ProductText> products_;
    std::map<std::string, double> prices_; // of one, in gold
    std::set<std::string> inStores_;
};

}
