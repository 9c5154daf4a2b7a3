/*
 * Reads numbers and versions out of texts, compares words and builds request bodies, keeping
 * nothing between calls. The number parsers bring their input down to a plain form before
 * Text::parse sees it. Extraction and word distance work on the letters of Text::letters, not on
 * bytes, while idOf() takes bytes. didYouMean() builds on nearest(), and both on
 * levensteinDistance().
 */
#include "core/util/StringTools.h"

#include "engine/base/Text.h"
#include "engine/base/Value.h"
#include "engine/libs/Web.h"

namespace game {

namespace {

// Each comma turns into a point, also one that parts thousands: "1,299" becomes "1.299" here,
// while tryExtractFloat() reads 1299.
std::string withPoint(std::string_view text) {
    return Text::replace(Text::replace(text, ",", "."), "\u066B", ".");
}

// Only 0 to 9, so digits of other scripts end a number, and the cast to char in tryExtractFloat()
// loses nothing.
bool isDigit(char32_t c) { return c >= '0' && c <= '9'; }

// Goes on from the end of a number to that of the next, when a single character stands between them.
size_t endOfNext(const std::u32string& text, size_t end) {
    if (end + 1 >= text.size() || !isDigit(text[end + 1])) return end;
    return std::find_if_not(text.begin() + end + 1, text.end(), isDigit) - text.begin();
}

}

std::optional<float> StringTools::floatTryParse(std::string_view text) {
    return Text::parse<float>(withPoint(text));
}

float StringTools::floatParse(std::string_view text) {
    if (text.empty()) return 0;
    if (auto number = floatTryParse(text)) return *number;
    throw BadValue(Text::format("\"{0}\" is no number", text));
}

std::optional<float> StringTools::tryExtractFloat(std::string_view source) {
    constexpr std::u32string_view points = U".,\u066B", gaps = U" \u00A0\u2009\u202F'\u2019\u066C";
    auto text = Text::letters(source);
    auto endOfDigits = [&](size_t start) {
        return size_t(std::find_if_not(text.begin() + start, text.end(), isDigit) - text.begin());
    };
    size_t start = std::find_if(text.begin(), text.end(), isDigit) - text.begin();
    if (start == text.size()) return {};

    size_t end = endOfDigits(start), group = start; // the digits after the last mark
    while (end + 1 < text.size()) {
        size_t next = endOfDigits(end + 1), count = next - end - 1;
        // A point or comma needs at least one digit after it, a space or apostrophe exactly three,
        // so "5 20" stops at 5.
        bool isMark = points.find(text[end]) != points.npos ? count > 0
                                                            : gaps.find(text[end]) != gaps.npos && count == 3;
        if (!isMark) break;
        group = end + 1;
        end = next;
    }
    // Only the last mark can be the decimal sign: "12,500" gives 12500, but "0,125" gives 0.125
    // and "1.299,00" gives 1299.00.
    bool hasPoint = group > start && points.find(text[group - 1]) != points.npos &&
                    (end - group <= 2 || text.substr(start, group - 1 - start) == U"0");
    std::string number = start > 0 && text[start - 1] == '-' ? "-" : "";
    for (size_t i = start; i < end; i++) {
        if (isDigit(text[i])) number += char(text[i]);
        if (hasPoint && i == group - 1) number += '.';
    }
    return Text::parse<float>(number);
}

std::optional<std::string> StringTools::tryExtractVersion(std::string_view source) {
    auto text = Text::letters(source);
    size_t start = std::find_if(text.begin(), text.end(), isDigit) - text.begin();
    if (start == text.size()) return {};
    size_t end = std::find_if_not(text.begin() + start, text.end(), isDigit) - text.begin();
    // Up to three more numbers join the first. "1.2.3 (45)" ends after the 3, because a bracket
    // and no digit follows the space.
    for (int i = 0; i < 3; i++) end = endOfNext(text, end);
    return Text::fromLetters(text.substr(start, end - start));
}

std::string StringTools::byteToHex(std::span<const uint8_t> bytes) {
    std::string text;
    for (uint8_t byte : bytes) text += Text::toText(byte, "X2");
    return text;
}

int StringTools::levensteinDistance(std::string_view first, std::string_view second) {
    auto s = Text::letters(first), t = Text::letters(second);
    std::vector<int> row(t.size() + 1); // distances of the first letters of s to all beginnings of t
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 0; i < s.size(); i++) {
        // row[0] becomes i + 1, the cost of dropping all letters of s so far; diagonal keeps the
        // old value for the first column.
        int diagonal = row[0]++;
        for (size_t j = 0; j < t.size(); j++) {
            int changed = diagonal + (s[i] != t[j]);
            diagonal = row[j + 1];
            row[j + 1] = std::min({row[j] + 1, diagonal + 1, changed});
        }
    }
    return row.back();
}

std::vector<std::string> StringTools::nearest(const std::string& word, std::vector<std::string> words,
                                              size_t count) {
    std::ranges::stable_sort(words, {}, [&](auto& one) { return levensteinDistance(word, one); });
    words.resize(std::min(words.size(), count));
    return words;
}

std::string StringTools::didYouMean(const std::string& word, const std::vector<std::string>& words) {
    auto found = nearest(word, words, 1);
    // The limit is half the word's bytes, but at least 2: "hapy" allows 2 changes, a word of ten
    // bytes 5.
    bool isNear = !found.empty() && levensteinDistance(word, found[0]) <= std::max(2, int(word.size()) / 2);
    return isNear ? ", did you mean " + found[0] + "?" : "";
}

int StringTools::idOf(std::string_view name) {
    uint32_t sum = 2166136261u;
    // FNV-1a. Without the cast, bytes above 127 would give other numbers where char is signed.
    for (char c : name) sum = (sum ^ uint8_t(c)) * 16777619u;
    // The top bit is folded into the lowest before it is cut off, so the result is never negative.
    return int((sum ^ (sum >> 31)) & 0x7fffffff);
}

std::string StringTools::escape(std::string_view text) { return Web::escape(text); }

std::string StringTools::escapeAndSerialize(const OrderedMap<std::string, std::string>& parameters,
                                            bool dontUseLegacy) {
    if (dontUseLegacy && parameters.contains("data")) return parameters.at("data");
    std::string body;
    for (auto& [name, value] : parameters) {
        // The body is empty only before the first pair, as even an empty name and value leave a
        // "=".
        if (!body.empty()) body += '&';
        body += escape(name) + '=' + escape(value);
    }
    return body;
}

}
