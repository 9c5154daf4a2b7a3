// Parts run from 0 to 1; alpha isn't multiplied in. A new colour is white.
#pragma once

namespace engine {

struct Colour {
    float r = 1, g = 1, b = 1, a = 1;

    constexpr Colour() = default;
    constexpr Colour(float r, float g, float b, float a = 1) : r(r), g(g), b(b), a(a) {}

    static std::optional<Colour> parse(std::string_view); // "#rrggbb" or "#rrggbbaa", else nothing
    std::string toText() const;                           // with alpha only where it isn't full
    constexpr Colour withAlpha(float alpha) const { return {r, g, b, alpha}; }

    friend constexpr bool operator==(const Colour&, const Colour&) = default;
    friend constexpr Colour operator*(const Colour& a, const Colour& b) {
        return {a.r * b.r, a.g * b.g, a.b * b.b, a.a * b.a};
    }
};

constexpr Colour lerp(const Colour& a, const Colour& b, float t) {
    return {a.r + (b.r - a.r) * t, a.g + (b.g - a.g) * t, a.b + (b.b - a.b) * t, a.a + (b.a - a.a) * t};
}

}
