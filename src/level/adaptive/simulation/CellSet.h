// A set of cells of the board, one bit for each. Cells are numbered row by row, and a walk over the set visits them in
// that order.
#pragma once

#include "level/adaptive/simulation/Codes.h"

namespace game::simulation {

// The directions as constants of their own types, so that a step of a whole set is compiled for each.
template<int number> struct Direction : std::integral_constant<int, number> {
    static constexpr bool isVertical = number == directionUp || number == directionDown;
};
inline constexpr Direction<directionUp> up;
inline constexpr Direction<directionDown> down;
inline constexpr Direction<directionLeft> left;
inline constexpr Direction<directionRight> right;
template<int number> constexpr Direction<number ^ 1> opposite(Direction<number>) { return {}; }
template<class Do> constexpr void forEachDirection(Do act) { act(up), act(down), act(left), act(right); }

class CellSet {
    using Bits = unsigned __int128;

public:
    constexpr CellSet() = default;
    // Cells 0 to 63, and those from 64.
    constexpr CellSet(uint64_t first, uint64_t rest) : bits_(Bits(rest) << 64 | first) {}

    static constexpr CellSet all() { return CellSet((Bits(1) << numCells) - 1); }
    static constexpr CellSet where(auto holds) { // holds(cell)
        auto part = [&](int first, int end) {
            uint64_t bits = 0;
            for (int cell = end - 1; cell >= first; --cell) bits = bits << 1 | bool(holds(cell));
            return bits;
        };
        return CellSet(part(0, 64), part(64, numCells));
    }
    static constexpr CellSet column(int j) {
        CellSet cells;
        for (int i = 0; i < numRows; ++i) cells.add(i * numCols + j);
        return cells;
    }

    constexpr bool has(int cell) const { return bits_ >> cell & 1; }
    constexpr void add(int cell) { bits_ |= Bits(1) << cell; }
    constexpr void remove(int cell) { bits_ &= ~(Bits(1) << cell); }

    constexpr explicit operator bool() const { return bits_ != 0; }
    constexpr int size() const { return std::popcount(low()) + std::popcount(high()); }
    constexpr int first() const { return low() ? std::countr_zero(low()) : 64 + std::countr_zero(high()); }
    constexpr int last() const {
        return 127 - (high() ? std::countl_zero(high()) : 64 + std::countl_zero(low()));
    }
    constexpr int at(int n) const { // the n-th from 0
        Bits left = bits_;
        while (n-- > 0) left &= left - 1;
        return CellSet(left).first();
    }

    // All cells one step in a direction; those that would leave the board are gone.
    template<int direction> constexpr CellSet moved(Direction<direction>) const {
        if constexpr (direction == directionUp) return CellSet(bits_ >> numCols);
        if constexpr (direction == directionDown) return CellSet(bits_ << numCols) & all();
        constexpr Bits edge = column(direction == directionLeft ? 0 : numCols - 1).bits_;
        if constexpr (direction == directionLeft) return CellSet((bits_ & ~edge) >> 1);
        if constexpr (direction == directionRight) return CellSet((bits_ & ~edge) << 1);
    }

    friend constexpr CellSet operator|(CellSet a, CellSet b) { return CellSet(a.bits_ | b.bits_); }
    friend constexpr CellSet operator&(CellSet a, CellSet b) { return CellSet(a.bits_ & b.bits_); }
    friend constexpr CellSet operator-(CellSet a, CellSet b) { return CellSet(a.bits_ & ~b.bits_); }
    constexpr CellSet& operator|=(CellSet b) { return *this = *this | b; }
    constexpr CellSet& operator&=(CellSet b) { return *this = *this & b; }
    constexpr CellSet& operator-=(CellSet b) { return *this = *this - b; }
    friend constexpr bool operator==(CellSet a, CellSet b) = default;

    // for (int cell : cells) visits the set as it was at the start.
    class Walk {
    public:
        using value_type = int;
        using difference_type = std::ptrdiff_t;

        constexpr explicit Walk(Bits bits) : left_(bits) {}
        constexpr int operator*() const { return CellSet(left_).first(); }
        constexpr Walk& operator++() {
            left_ &= left_ - 1;
            return *this;
        }
        constexpr void operator++(int) { ++*this; }
        constexpr bool operator==(std::default_sentinel_t) const { return left_ == 0; }

    private:
        Bits left_;
    };
    constexpr Walk begin() const { return Walk(bits_); }
    constexpr std::default_sentinel_t end() const { return {}; }

private:
    constexpr explicit CellSet(Bits bits) : bits_(bits) {}
    constexpr uint64_t low() const { return static_cast<uint64_t>(bits_); }
    constexpr uint64_t high() const { return static_cast<uint64_t>(bits_ >> 64); }

    Bits bits_ = 0;
};

}
