/*
 * Reads a node's text as a number and gives integer types a second try without a fraction of
 * zeros.
 */
#include "core/json/JSONNumbers.h"

namespace game {

template<class T> std::optional<T> JSONNumbers::parse(const JSONNode& node) {
    auto number = Text::parse<T>(node.value());
    if (number || !std::integral<T>) return number;
    std::string text = Text::trim(node.value());
    // "5.00" has its last character other than 0 at index 1, the point, so "5" is parsed; "5.50"
    // and "5." stay without a result.
    size_t point = text.find_last_not_of('0');
    bool isWhole = point != text.npos && text[point] == '.' && point + 1 < text.size();
    return isWhole ? Text::parse<T>(text.substr(0, point)) : number;
}

// The template's body is in a source file, so a type that callers use needs its line here.
template std::optional<int> JSONNumbers::parse(const JSONNode&);
template std::optional<unsigned> JSONNumbers::parse(const JSONNode&);
template std::optional<int64_t> JSONNumbers::parse(const JSONNode&);
template std::optional<float> JSONNumbers::parse(const JSONNode&);
template std::optional<double> JSONNumbers::parse(const JSONNode&);

}
