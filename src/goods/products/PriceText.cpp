/*
 * Rewrites store prices for display, and writes a new amount in the style of a given price by
 * reusing its currency sign, decimal mark and thousands mark.
 */
#include "goods/products/PriceText.h"

#include "engine/base/Text.h"

namespace game {

static bool isDigit(char32_t letter) { return letter >= '0' && letter <= '9'; }

std::string PriceText::shown(std::string price) {
    // Matches only whole sums with a no-break space before the sign; "1 799,50 ₽" stays as it is.
    price = Text::replace(price, ",00\u00a0₽", " р.");
    price = Text::replace(price, "￥", "¥");
    return Text::replace(price, "₱", "PhP");
}

std::string PriceText::like(const std::string& price, double amount) {
    std::u32string text = Text::letters(price);
    auto first = std::ranges::find_if(text, isDigit);
    // A price without digits offers no pattern and comes back unchanged.
    if (first == text.end()) return price;
    auto last = std::find_if(text.rbegin(), text.rend(), isDigit).base();
    std::u32string number(first, last);

    // One or two digits after a mark are cents; any other mark parts thousands.
    size_t cents = number.size() - 1;
    while (cents > 0 && isDigit(number[cents])) --cents;
    size_t decimals = number.size() - 1 - cents;
    // "4,99" has two decimals; "1,200" has three digits after its mark, so that mark parts
    // thousands and there are none.
    if (isDigit(number[cents]) || decimals > 2) decimals = 0;
    auto mark = std::ranges::find_if_not(number, isDigit);
    size_t beforeMark = size_t(mark - number.begin());
    bool hasThousands = mark != number.end() && (!decimals || beforeMark < cents);

    auto digits = Text::letters(std::to_string(std::llround(amount * std::pow(10, decimals))));
    // 0.05 with two decimals gives "5", padded to "005" so that the mark can go after the first
    // digit.
    if (digits.size() <= decimals) digits.insert(0, decimals + 1 - digits.size(), '0');
    size_t whole = digits.size() - decimals;
    if (decimals) digits.insert(whole, 1, number[cents]);
    // Goes leftwards from the end of the whole part, so places still to come don't shift:
    // "3598,00" becomes "3 598,00".
    for (size_t place = whole; hasThousands && place > 3;) digits.insert(place -= 3, 1, *mark);
    return Text::fromLetters(std::u32string(text.begin(), first) + digits + std::u32string(last, text.end()));
}

}
