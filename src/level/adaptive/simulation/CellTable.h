// One value for each cell of the board, read as table[row][column] or, row by row, as cells[n].
#pragma once

#include "level/adaptive/simulation/Codes.h"

namespace game::simulation {

template<class T> struct CellTable {
    std::array<T, numCells> cells{};

    constexpr T* operator[](int row) { return &cells[row * numCols]; }
    constexpr const T* operator[](int row) const { return &cells[row * numCols]; }

    friend bool operator==(const CellTable&, const CellTable&) = default;
};

constexpr bool onBoard(int i, int j) { return i >= 0 && i < numRows && j >= 0 && j < numCols; }

// The numbers of a cell's neighbours on the board, in the order of the directions.
struct Neighbours {
    std::array<uint8_t, 4> cells{};
    int count = 0;

    constexpr const uint8_t* begin() const { return cells.data(); }
    constexpr const uint8_t* end() const { return cells.data() + count; }
};

inline constexpr CellTable<Neighbours> neighbours = [] {
    CellTable<Neighbours> table;
    for (int i = 0; i < numRows; ++i)
        for (int j = 0; j < numCols; ++j)
            for (int d = 0; d < 4; ++d)
                if (onBoard(i + di[d], j + dj[d]))
                    table[i][j].cells[table[i][j].count++] = (i + di[d]) * numCols + j + dj[d];
    return table;
}();

}
