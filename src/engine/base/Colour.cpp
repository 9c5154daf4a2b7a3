/*
 * Reads and writes a colour as hexadecimal text with one byte for each part, so finer steps than
 * 1/255 are lost.
 */
#include "engine/base/Colour.h"

namespace engine {

std::optional<Colour> Colour::parse(std::string_view text) {
    if ((text.size() != 7 && text.size() != 9) || text[0] != '#') return {};
    uint32_t n = 0;
    auto [end, error] = std::from_chars(text.data() + 1, text.data() + text.size(), n, 16);
    if (error != std::errc() || end != text.data() + text.size()) return {};
    // Full alpha is appended, so that both lengths unpack alike: ff8000 becomes ff8000ff.
    if (text.size() == 7) n = n << 8 | 0xff;
    return Colour((n >> 24) / 255.f, (n >> 16 & 0xff) / 255.f, (n >> 8 & 0xff) / 255.f, (n & 0xff) / 255.f);
}

std::string Colour::toText() const {
    auto byte = [](float part) {
        return static_cast<unsigned>(std::lround(std::clamp(part, 0.f, 1.f) * 255));
    };
    char text[10];
    std::snprintf(text, sizeof text, byte(a) == 255 ? "#%02x%02x%02x" : "#%02x%02x%02x%02x", byte(r), byte(g),
                  byte(b), byte(a));
    return text;
}

}
