// A search for a small pattern inside a two-dimensional array. Arrays are anything that is read as array[x][y].
#pragma once

#include "core/game.h"

namespace game {

class ArrayUtils {
public:
    struct MapCoordinates {
        int x = std::numeric_limits<int>::max();
        int y = std::numeric_limits<int>::max();
        bool isValid() const { return *this != MapCoordinates(); }
        bool operator==(const MapCoordinates&) const = default;
    };

    // Whether comparison(arr, subArr) holds for all elements of the part of arr that starts at the shift.
    template<class Array, class SubArray, class Comparison>
    static bool compareArray(const Array& arr, const SubArray& subArr, int subArrW, int subArrH, int xShift,
                             int yShift, const Comparison& comparison) {
        for (int i = 0; i < subArrW; i++)
            for (int j = 0; j < subArrH; j++)
                if (!comparison(arr[xShift + i][yShift + j], subArr[i][j])) return false;
        return true;
    }

    // The first place where the pattern fits: the least x, and the least y there. Invalid when there is none.
    template<class Array, class SubArray, class Comparison>
    static MapCoordinates findSubArray(const Array& arr, int arrW, int arrH, const SubArray& subArr,
                                       int subArrW, int subArrH, const Comparison& comparison) {
        for (int x = 0; x <= arrW - subArrW; x++)
            for (int y = 0; y <= arrH - subArrH; y++)
                if (compareArray(arr, subArr, subArrW, subArrH, x, y, comparison)) return {x, y};
        return {};
    }
    template<class Array, class SubArray, class Comparison = std::equal_to<>>
    static MapCoordinates findSubArray(const Array& arr, const SubArray& subArr,
                                       const Comparison& comparison = {}) {
        auto height = [](const auto& array) { return std::empty(array) ? 0 : int(std::size(array[0])); };
        return findSubArray(arr, int(std::size(arr)), height(arr), subArr, int(std::size(subArr)),
                            height(subArr), comparison);
    }
};

}
