#include "net/social/BaseSocialAPI.h"

namespace game {

static std::string decoded(const std::string& text) {
    std::string result;
    for (size_t i = 0; i < text.size(); ++i) {
        int code = 0;
        auto end = text.data() + std::min(i + 3, text.size());
        bool isCode = text[i] == '%' && end - text.data() == long(i + 3) &&
                      std::from_chars(text.data() + i + 1, end, code, 16).ptr == end;
        result += isCode ? char(code) : text[i] == '+' ? ' ' : text[i];
        if (isCode) i += 2;
    }
    return result;
}

std::map<std::string, std::string> BaseSocialAPI::parseData(const std::string& data) {
    std::map<std::string, std::string> values;
    for (auto& piece : Text::split(data, "&")) {
        auto parts = Text::split(piece, "=");
        if (parts.size() != 2) throw Error("Malformed URL-coded string");
        values[decoded(parts[0])] = decoded(parts[1]);
    }
    return values;
}

}
