#include "core/util/StringTools.h"

#include "engine/base/Text.h"
#include "engine/base/Value.h"

namespace game {

namespace {

std::string withPoint(std::string_view text) {
    return Text::replace(Text::replace(text, ",", "."), "\u066B", ".");
}

std::optional<std::string> firstMatch(std::string_view text, const std::wregex& pattern) {
    auto letters = Text::letters(text);
    std::wstring wide(letters.begin(), letters.end()); // so that "any character" isn't half of one
    std::wsmatch match;
    if (!std::regex_search(wide, match, pattern)) return {};
    return Text::fromLetters(std::u32string(match[0].first, match[0].second));
}

void appendHex(std::string& text, uint8_t byte) {
    constexpr char digits[] = "0123456789ABCDEF";
    text += {digits[byte >> 4], digits[byte & 0xF]};
}

}

std::optional<float> StringTools::FloatTryParse(std::string_view text) {
    return Text::parse<float>(withPoint(text));
}

float StringTools::FloatParse(std::string_view text) {
    if (text.empty()) return 0;
    if (auto number = FloatTryParse(text)) return *number;
    throw BadValue(Text::format("\"{0}\" is no number", text));
}

std::optional<float> StringTools::TryExtractFloat(std::string_view text) {
    static const std::wregex pattern(L"[0-9\\-]+.?[0-9]+");
    auto number = firstMatch(withPoint(text), pattern);
    return number ? Text::parse<float>(*number) : std::nullopt;
}

std::optional<std::string> StringTools::TryExtractVersion(std::string_view text) {
    static const std::wregex pattern(L"[0-9]+(.?[0-9]+){0,3}");
    return firstMatch(text, pattern);
}

std::string StringTools::ByteToHex(std::span<const uint8_t> bytes) {
    std::string text;
    for (uint8_t byte : bytes) appendHex(text, byte);
    return text;
}

int StringTools::LevensteinDistance(std::string_view first, std::string_view second) {
    auto s = Text::letters(first), t = Text::letters(second);
    std::vector<int> row(t.size() + 1); // distances of the first letters of s to all beginnings of t
    std::iota(row.begin(), row.end(), 0);
    for (size_t i = 0; i < s.size(); i++) {
        int diagonal = row[0]++;
        for (size_t j = 0; j < t.size(); j++) {
            int changed = diagonal + (s[i] != t[j]);
            diagonal = row[j + 1];
            row[j + 1] = std::min({row[j] + 1, diagonal + 1, changed});
        }
    }
    return row.back();
}

std::string StringTools::Escape(std::string_view text) {
    std::string result;
    for (char c : text) {
        if (std::isalnum(static_cast<unsigned char>(c)) ||
            std::string_view("-._~").find(c) != std::string_view::npos) {
            result += c;
        } else {
            result += '%';
            appendHex(result, uint8_t(c));
        }
    }
    return result;
}

std::string StringTools::EscapeAndSerialize(const OrderedMap<std::string, std::string>& parameters,
                                            bool dontUseLegacy) {
    if (dontUseLegacy && parameters.contains("data")) return parameters.at("data");
    std::string body;
    for (auto& [name, value] : parameters) {
        if (!body.empty()) body += '&';
        body += Escape(name) + '=' + Escape(value);
    }
    return body;
}

}
