/*
 * Turns one line of product text into a ProductText, or throws an Error. read cuts the name off at
 * the first colon, splits the rest into parts and hands each to addThing or, if it begins with
 * "for ", to addPrice. Both try the small readers at the top, which return an empty optional for a
 * text that isn't in their form, so that the caller can word the error.
 */
#include "data/products/ProductText.h"

#include "engine/base/Error.h"
#include "engine/base/Text.h"

namespace game {

namespace {

using Thing = ProductText::Thing;

// "8 additionalMoves"
std::optional<Thing> readAmount(std::string_view text) {
    auto words = Text::split(text, " ");
    auto amount = Text::parse<int>(words[0]);
    if (words.size() != 2 || words[1].empty() || !amount || *amount < 1) return {};
    return Thing{words[1], *amount};
}

// "life for 24 h"
std::optional<Thing> readTime(std::string_view text) {
    auto words = Text::split(text, " ");
    if (words.size() != 4 || words[0].empty() || words[1] != "for") return {};
    auto time = Text::parse<int>(words[2]);
    int unit = words[3] == "h" ? 3600 : words[3] == "min" ? 60 : 0;
    // An unknown unit is 0 and has to be caught before the division. The division keeps the
    // product within int: at most 596523 hours pass, as one more would exceed 2147483647 seconds.
    if (!time || *time < 1 || !unit || *time > std::numeric_limits<int>::max() / unit) return {};
    return Thing{words[0], *time * unit, true};
}

std::optional<ProductText::Money> readMoney(std::string_view text) {
    static constexpr std::pair<std::string_view, const char*> signs[] = {
        {"$", "USD"}, {"€", "EUR"}, {"₽", "RUB"}};
    for (auto& [sign, currency] : signs) {
        if (!text.starts_with(sign) && !text.ends_with(sign)) continue;
        // "1 799,00 ₽" has no-break spaces.
        std::string amount = Text::replace(text, "\u00a0" + std::string(sign), "");
        // The amount is kept as it was written, "1 799,00" with its inner no-break space; only the
        // copy that is parsed becomes "1799.00".
        amount = Text::trim(Text::replace(amount, sign, ""));
        auto value = Text::parse<double>(Text::replace(Text::replace(amount, "\u00a0", ""), ",", "."));
        if (value && *value > 0) return ProductText::Money{currency, amount};
    }
    return {};
}

}

ProductText ProductText::read(std::string_view line) {
    ProductText product;
    size_t colon = line.find(':');
    product.name = Text::trim(line.substr(0, colon));
    // Without a colon, `colon + 1` below would wrap round to 0 and the whole line would be read as
    // parts, so this must throw first.
    if (colon == line.npos || product.name.empty() || product.name.find(' ') != std::string::npos)
        throw Error("wanted a product, such as add_moves_5: 5 additionalMoves, for 50 gold");
    bool isNothing = false, hasPrice = false;
    // The separator includes a space, so the comma in "89,00" doesn't split a price.
    for (auto& part : Text::split(line.substr(colon + 1), ", ")) {
        std::string text = Text::trim(part);
        // exchange returns whether the part before this one was a price, so anything that follows
        // a price throws, a second "for " too.
        if (std::exchange(hasPrice, text.starts_with("for "))) throw Error("the price comes last");
        if (hasPrice)
            product.addPrice(std::string_view(text).substr(4));
        else if (text == "nothing")
            isNothing = true;
        else
            product.addThing(text);
    }
    // Throws in both bad cases: "nothing" beside a thing, and neither of them.
    if (isNothing == !product.things.empty())
        throw Error(product.name + " gives either something or \"nothing\"");
    return product;
}

void ProductText::addThing(std::string_view text) {
    auto thing = readAmount(text);
    if (!thing) thing = readTime(text);
    if (!thing)
        throw Error("wanted what it gives, such as 5 additionalMoves or life for 24 h, got \"" +
                    std::string(text) + '"');
    // Only the resource counts, so "5 life, life for 24 h" is refused as well.
    if (std::ranges::count(things, thing->resource, &Thing::resource))
        throw Error(name + " gives " + thing->resource + " twice");
    things.push_back(*thing);
}

void ProductText::addPrice(std::string_view text) {
    for (auto& one : Text::split(text, " or ")) {
        auto amount = readAmount(one);
        auto sum = readMoney(one);
        if (!amount && !sum) throw Error("\"" + one + "\" is no price: wanted 50 gold, $0.99 or 89,00 ₽");
        // One resource price at most, but it may stand beside money: "50 gold or $0.99" fills both
        // price and money.
        if (amount && price) throw Error("it costs either " + price->resource + " or " + amount->resource);
        if (sum && std::ranges::count(money, sum->currency, &Money::currency))
            throw Error("it has two prices in " + sum->currency);
        if (amount) price = amount;
        if (sum) money.push_back(*sum);
    }
}

}
