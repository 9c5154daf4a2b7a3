#include "packer/OfferedProducts.h"

#include "data/entities/Resources.h"
#include "engine/base/Text.h"
#include "packer/Parameters.h"

namespace packer {

using engine::Text;

OfferedProducts::OfferedProducts(const Files& files, const KnownNames& names) : files_(files), names_(names) {
    for (auto& [file, stamp] : files.all()) {
        if (!file.ends_with(".products")) continue;
        for (const std::string& line : Text::split(files.readText(file), "\n")) try {
                if (line.empty() || line[0] == '#') continue;
                auto product = game::ProductText::read(line);
                if (product.things.size() == 1 && product.price && !product.things[0].isUnlimited)
                    prices_.emplace(product.things[0].resource,
                                    double(product.price->amount) / product.things[0].amount);
                products_.emplace(product.name, std::move(product));
            } catch (const std::exception&) { // told when the file was packed
            }
    }
    prices_[game::Resources::goldResourceName] = 1;
    Problems told;
    Source parameters = Parameters::read(files, told);
    for (auto& product : parameters.listOf("billing_products")) inStores_.insert(product.word);
}

const game::ProductText* OfferedProducts::find(const Source& name, Problems& problems) const {
    names_.check("products", name.word, name.place, problems);
    auto product = products_.find(name.word);
    if (product == products_.end()) return nullptr;
    if (!inStores_.contains(name.word))
        problems.error(name.place, "no store has " + name.word + ": it isn't among the billing_products");
    return &product->second;
}

double OfferedProducts::worth(const game::ProductText& product) const {
    double sum = 0;
    for (auto& thing : product.things) {
        auto price = prices_.find(thing.resource);
        if (!thing.isUnlimited && price != prices_.end()) sum += price->second * thing.amount;
    }
    return sum;
}

void OfferedProducts::check(const Source& product, const Source& fullPriceProduct, Problems& problems) const {
    auto *sold = find(product, problems), *full = find(fullPriceProduct, problems);
    for (auto* folder : {"resources/offers/", "resources/offers/buttons/"})
        if (sold && !files_.has(folder + product.word + ".svg"))
            problems.error(product.place, product.word + " has no picture in " + folder);
    if (sold && full && worth(*sold) != worth(*full))
        problems.error(product.place, product.word + " is worth " + Text::toText(worth(*sold)) +
                                          " gold, and " + fullPriceProduct.word + " " +
                                          Text::toText(worth(*full)));
}

}
