// A place on the grid: x the column, y the row. Rows grow upwards.
#pragma once

namespace game {

struct IntVector2 {
    int x = 0, y = 0;

    static const IntVector2 empty; // no place
    std::string toString() const { return "[" + std::to_string(x) + "," + std::to_string(y) + "]"; }

    friend constexpr auto operator<=>(const IntVector2&, const IntVector2&) = default;
    friend constexpr IntVector2 operator+(IntVector2 a, IntVector2 b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr IntVector2 operator-(IntVector2 a, IntVector2 b) { return {a.x - b.x, a.y - b.y}; }
};

inline constexpr IntVector2 IntVector2::empty{std::numeric_limits<int>::min(),
                                              std::numeric_limits<int>::min()};

}
