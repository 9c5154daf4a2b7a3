/*
 * Writes and reads numbers, fills patterns, cuts and joins texts and converts between UTF-8 and
 * code points. formatParts() reads each place in braces with Place and hands its format to
 * Part::toText(); for numbers formatted() then chooses between shortest(), fixed(), hexadecimal
 * digits and pictured(). Changes of case and the padding of places go through letters(), so they
 * count code points, not bytes. Numbers go through to_chars and from_chars, which don't depend on
 * the locale.
 */
#include "engine/base/Text.h"

namespace engine {

namespace {

template<class... Args> std::string written(Args... args) {
    // With a sign, a point and the 60 decimals that the callers allow at most, that makes 371
    // characters.
    char buffer[400]; // the largest double has 309 digits
    return {buffer, std::to_chars(buffer, std::end(buffer), args...).ptr};
}

template<class T> std::string fixed(T n, int decimals) {
    if constexpr (std::floating_point<T>) {
        std::string text = written(static_cast<double>(n), std::chars_format::fixed, decimals);
        // With two decimals -0.004 is written as "-0.00"; where only zeros are left, the sign
        // goes.
        bool isZero = text.find_first_not_of("-0.") == text.npos;
        return isZero && text[0] == '-' ? text.substr(1) : text;
    } else {
        return written(n) + (decimals > 0 ? '.' + std::string(decimals, '0') : "");
    }
}

template<class T> std::string shortest(T n) {
    if constexpr (std::floating_point<T>) {
        if (std::isnan(n)) return "NaN";
        if (std::isinf(n)) return n > 0 ? "Infinity" : "-Infinity";
        // From 0.00001 to below 1e15 the digits are written out; 1e15 itself gives "1e+15". The
        // number keeps its own type here: 0.1f gives "0.1", but widened to double it would give
        // 0.10000000149011612.
        bool isPlain = n == 0 || (std::abs(n) >= T(1e-5) && std::abs(n) < T(1e15));
        return written(n, isPlain ? std::chars_format::fixed : std::chars_format::scientific);
    } else {
        return written(n);
    }
}

// A 0 stands for a digit that is always shown, a # for one shown only if needed; text around them
// is kept. So "0.0#" turns 2.5 into "2.5" and 0.126 into "0.13".
template<class T> std::string pictured(T n, std::string_view picture) {
    size_t start = picture.find_first_of("0#.");
    if (start == picture.npos) return std::string(picture);
    size_t end = std::min(picture.find_first_not_of("0#.", start), picture.size());
    std::string_view digits = picture.substr(start, end - start);
    size_t point = std::min(digits.find('.'), digits.size());
    std::string_view whole = digits.substr(0, point),
                     decimals = digits.substr(std::min(point + 1, digits.size()));
    // Counts from the first 0 to the point: 2 for "#00", none for "##".
    size_t fewestWhole = whole.size() - std::min(whole.find('0'), whole.size());
    size_t fewestDecimals = decimals.rfind('0') + 1; // 0 when there is none

    std::string text = fixed(n, std::min<int>(decimals.size(), 60));
    std::string sign;
    // Taken off so that the zeros go in behind it: -5 in "00" gives "-05".
    if (text[0] == '-') sign = "-", text.erase(0, 1);
    size_t dot = std::min(text.find('.'), text.size());
    std::string shown = text.substr(0, dot), rest = text.substr(std::min(dot + 1, text.size()));
    while (rest.size() > fewestDecimals && rest.back() == '0') rest.pop_back();
    // A lone 0 before the point counts as no digit: 0.5 in "#.0" gives ".5", and 0 in "#" gives an
    // empty text.
    if (shown == "0") shown.clear();
    if (shown.size() < fewestWhole) shown.insert(0, fewestWhole - shown.size(), '0');
    if (!rest.empty()) shown += '.' + rest;
    return sign.append(picture.substr(0, start)).append(shown).append(picture.substr(end));
}

template<class T> std::string formatted(T n, std::string_view format) {
    if (format.empty()) return shortest(n);
    if constexpr (std::floating_point<T>) {
        if (!std::isfinite(n)) return shortest(n);
    }
    int digits = 0;
    char kind = format[0];
    auto last = format.data() + format.size();
    // True for a first character with a number or nothing behind it, as "F", "F1" or "X8". A
    // picture such as "00" passes too, but matches no letter below and goes on to pictured().
    if (std::from_chars(format.data() + 1, last, digits).ptr == last) {
        digits = std::clamp(digits, 0, 60);
        if (kind == 'F') return fixed(n, format.size() > 1 ? digits : 2);
        if constexpr (std::integral<T>) {
            if (kind == 'X' || kind == 'x') {
                // A negative number shows as its 64-bit two's complement; 255 with "X4" gives
                // "00FF".
                std::string text = written(static_cast<uint64_t>(n), 16);
                if (kind == 'X') text = Text::upper(text);
                return std::string(std::max<int>(0, digits - static_cast<int>(text.size())), '0') + text;
            }
        }
    }
    return pictured(n, format);
}

// "3" or "3,-5" or "3,5:0.0", as it stands between braces.
struct Place {
    unsigned number = 0;
    int width = 0;
    std::string_view format;

    // Refuses whatever doesn't fit the form, such as "a", "1 " or "1,x". The format is a view into
    // the text read, so the pattern must outlive it.
    bool read(std::string_view text) {
        auto colon = text.find(':');
        if (colon != text.npos) format = text.substr(colon + 1);
        const char *at = text.data(), *end = at + std::min(colon, text.size());
        auto [next, error] = std::from_chars(at, end, number);
        if (error != std::errc()) return false;
        if (next == end) return true;
        if (*next++ != ',') return false;
        while (next != end && *next == ' ') ++next;
        auto width = std::from_chars(next, end, this->width);
        return width.ec == std::errc() && width.ptr == end && std::abs(this->width) < 1000;
    }
};

struct LetterRange {
    char32_t firstUpper, lastUpper, firstLower;
};
// Within a range upper and lower letters lie at one fixed distance, which is why the Cyrillic ones
// need two: 80 for the first, 32 for the second. The gap after Ö leaves out the multiplication
// sign. Letters outside these ranges stay as they are.
constexpr LetterRange letterRanges[] = {
    {U'A', U'Z', U'a'}, {U'À', U'Ö', U'à'}, {U'Ø', U'Þ', U'ø'}, {U'Œ', U'Œ', U'œ'},
    {U'Ÿ', U'Ÿ', U'ÿ'}, {U'Ѐ', U'Џ', U'ѐ'}, {U'А', U'Я', U'а'},
};

// The two member pointers set the direction, so one loop serves lower() and upper(). Malformed
// bytes come back as U+FFFD, since the text passes through letters().
std::string turned(std::string_view text, char32_t LetterRange::*from, char32_t LetterRange::*to) {
    std::u32string letters = Text::letters(text);
    for (char32_t& c : letters) {
        for (const LetterRange& r : letterRanges) {
            if (c >= r.*from && c - r.*from <= r.lastUpper - r.firstUpper) {
                c = c - r.*from + r.*to;
                break;
            }
        }
    }
    return Text::fromLetters(letters);
}

}

// Only numbers heed the format.
std::string Text::Part::toText(std::string_view format) const {
    return std::visit(
        [&](const auto& value) -> std::string {
            using T = std::decay_t<decltype(value)>;
            if constexpr (std::same_as<T, std::string>)
                return value;
            else if constexpr (std::same_as<T, bool>)
                return value ? "True" : "False";
            else
                return formatted(value, format);
        },
        value_);
}

// A pattern with a mistake comes back whole and unfilled: a lone closing brace, an opening one
// without its end, an unreadable place or a number with no part.
std::string Text::formatParts(std::string_view pattern, const std::vector<Part>& parts) {
    std::string result;
    for (size_t i = 0; i < pattern.size(); ++i) {
        char c = pattern[i];
        bool isDouble = pattern.substr(i, 2) == std::string(2, c);
        // Of a doubled brace one is skipped here and the other is added at the end of the loop.
        if ((c == '{' || c == '}') && isDouble)
            ++i;
        else if (c == '}')
            return std::string(pattern);
        else if (c == '{') {
            size_t end = pattern.find('}', i);
            Place place;
            if (end == pattern.npos || !place.read(pattern.substr(i + 1, end - i - 1)) ||
                place.number >= parts.size()) {
                return std::string(pattern);
            }
            std::string text = parts[place.number].toText(place.format);
            // A text longer than the width isn't cut. A positive width puts the blanks in front, a
            // negative one behind: 5 gives "  5" for "{0,3}" and "5  " for "{0,-3}".
            int blanks = std::max(0, std::abs(place.width) - static_cast<int>(letters(text).size()));
            result += place.width > 0 ? std::string(blanks, ' ') + text : text + std::string(blanks, ' ');
            i = end;
            continue;
        }
        result += c;
    }
    return result;
}

// The whole trimmed text must be the value: "12a", an empty text and a number too large for T all
// give nothing.
template<class T> std::optional<T> Text::parse(std::string_view source) {
    std::string text = trim(source);
    if constexpr (std::same_as<T, bool>) {
        text = lower(text);
        if (text == "true") return true;
        if (text == "false") return false;
        return {};
    } else {
        const char *start = text.data(), *end = start + text.size();
        // from_chars takes no plus sign. The look at the next character keeps "+-5" from being
        // read as -5.
        if (text.size() > 1 && text[0] == '+' && text[1] != '-') ++start;
        T result{};
        auto [next, error] = std::from_chars(start, end, result);
        if (error != std::errc() || next != end) return {};
        if constexpr (std::floating_point<T>) {
            // from_chars also reads "inf" and "nan".
            if (!std::isfinite(result)) return {};
        }
        return result;
    }
}

// The template's body is visible only here, so a type needs its line in this list to be linked
// from elsewhere.
template std::optional<bool> Text::parse(std::string_view);
template std::optional<int> Text::parse(std::string_view);
template std::optional<unsigned> Text::parse(std::string_view);
template std::optional<long> Text::parse(std::string_view);
template std::optional<unsigned long> Text::parse(std::string_view);
template std::optional<float> Text::parse(std::string_view);
template std::optional<double> Text::parse(std::string_view);

// Gives at least one piece: "a,,b" makes "a", "" and "b", and an empty text makes one empty piece.
// An empty separator leaves the text whole; searching for it would find it at 0 again and again
// without end.
std::vector<std::string> Text::split(std::string_view text, std::string_view separator) {
    std::vector<std::string> pieces;
    for (size_t end; !separator.empty() && (end = text.find(separator)) != text.npos;) {
        pieces.emplace_back(text.substr(0, end));
        text.remove_prefix(end + separator.size());
    }
    pieces.emplace_back(text);
    return pieces;
}

std::string Text::join(const std::vector<std::string>& pieces, std::string_view separator) {
    std::string result;
    for (const std::string& piece : pieces) {
        // Compares addresses, not contents, so a later piece equal to the first still gets its
        // separator.
        if (&piece != pieces.data()) result += separator;
        result += piece;
    }
    return result;
}

std::string Text::replace(std::string_view text, std::string_view from, std::string_view to) {
    // What was put in isn't searched again, so `to` may contain `from`. Matches are taken from the
    // left: "aaa" with "aa" turned into "b" gives "ba".
    return join(split(text, from), to);
}

std::string Text::trim(std::string_view text, std::string_view characters) {
    size_t first = text.find_first_not_of(characters);
    // Without this, substr() would throw for a text with nothing but such characters.
    if (first == text.npos) return {};
    return std::string(text.substr(first, text.find_last_not_of(characters) - first + 1));
}

std::string Text::lower(std::string_view text) {
    return turned(text, &LetterRange::firstUpper, &LetterRange::firstLower);
}

std::string Text::upper(std::string_view text) {
    return turned(text, &LetterRange::firstLower, &LetterRange::firstUpper);
}

std::u32string Text::letters(std::string_view text) {
    std::u32string result;
    result.reserve(text.size());
    for (size_t i = 0; i < text.size();) {
        auto first = static_cast<unsigned char>(text[i++]);
        // The number of bytes that must follow. -1 marks bytes that can't begin a letter:
        // following bytes, 0xc0 and 0xc1, which could only begin an overlong form, and those from
        // 0xf5 on.
        int more = first < 0x80   ? 0
                   : first < 0xc2 ? -1
                   : first < 0xe0 ? 1
                   : first < 0xf0 ? 2
                   : first < 0xf5 ? 3
                                  : -1;
        // Keeps the bits that belong to the letter: five, four or three for one, two or three
        // following bytes. For E2 82 AC that is 2, then 0x82, then 0x20AC, the euro sign.
        char32_t letter = more <= 0 ? first : first & (0x3f >> more);
        size_t next = i;
        for (; more > 0 && next < text.size() && (text[next] & 0xc0) == 0x80; --more) {
            letter = letter << 6 | (text[next++] & 0x3f);
        }
        bool isTooLong = (next - i == 2 && letter < 0x800) || (next - i == 3 && letter < 0x10000);
        // Incomplete and overlong forms, halves of surrogate pairs and values past the last code
        // point give U+FFFD. Then i stays just behind the first byte, so a good letter after a
        // broken one isn't lost: E2 82 41 gives two U+FFFD and "A".
        if (more != 0 || isTooLong || letter > 0x10ffff || (letter >= 0xd800 && letter < 0xe000)) {
            result += U'\ufffd';
        } else {
            result += letter;
            i = next;
        }
    }
    return result;
}

std::string Text::fromLetters(std::u32string_view letters) {
    std::string result;
    for (char32_t c : letters) {
        auto add = [&](char32_t byte) { result += static_cast<char>(byte); };
        // Writes the six bits from `shift` up as a following byte: 0xE9 becomes C3 A9.
        auto rest = [&](int shift) { add(0x80 | (c >> shift & 0x3f)); };
        if (c < 0x80)
            add(c);
        else if (c < 0x800)
            add(0xc0 | c >> 6), rest(0);
        else if (c < 0x10000)
            add(0xe0 | c >> 12), rest(6), rest(0);
        else
            add(0xf0 | c >> 18), rest(12), rest(6), rest(0);
    }
    return result;
}

std::string Text::error(const std::error_code& code) {
    // Comparing with std::errc matches by meaning, so a system code fits as well as a generic one.
    if (code == std::errc::no_space_on_device) return "Disk full";
    if (code == std::errc::device_or_resource_busy || code == std::errc::text_file_busy)
        return "Sharing violation";
    return code.message();
}

}
