/*
 * Writes each three bytes as four characters of six bits and reads them back, with = filling up a
 * last group that is short.
 */
#include "core/util/Base64.h"

namespace game {

static constexpr std::string_view digits = "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789+/";

std::string Base64::encode(std::span<const uint8_t> bytes) {
    std::string text;
    for (size_t i = 0; i < bytes.size(); i += 3) {
        // Places past the end read as 0, so the last group is always full.
        auto at = [&](size_t place) { return place < bytes.size() ? bytes[place] : 0; };
        unsigned group = at(i) << 16 | at(i + 1) << 8 | at(i + 2);
        for (int shift : {18, 12, 6, 0}) text += digits[group >> shift & 63];
    }
    // One byte left over puts = in the last two places, two bytes only in the last one.
    for (size_t i = bytes.size(); i % 3; i++) text[text.size() - 3 + i % 3] = '=';
    return text;
}

std::optional<Bytes> Base64::decode(std::string_view text) {
    Bytes bytes;
    unsigned group = 0;
    int count = 0, fill = 0;
    for (char c : text) {
        if (std::isspace(static_cast<unsigned char>(c))) continue;
        size_t digit = c == '=' ? 0 : digits.find(c);
        // After the first = only further ones are accepted.
        if (digit == digits.npos || (fill && c != '=')) return {};
        fill += c == '=';
        group = group << 6 | unsigned(digit);
        if (++count % 4) continue;
        for (int shift : {16, 8, 0}) bytes.push_back(uint8_t(group >> shift));
        group = 0;
    }
    if (count % 4 || fill > 2) return {};
    // Each = stood for a missing byte: "QQ==" is decoded to three bytes, of which the first stays,
    // an "A".
    bytes.resize(bytes.size() - fill);
    return bytes;
}

}
