// Steps along gravity, by its direction.
#pragma once

#include "models/elements/CellModel.h"
#include "models/ingame/IntVector2.h"

namespace game {

inline constexpr IntVector2 gravityToFallDir[] = {{0, -1}, {-1, 0}, {0, 1}, {1, 0}};   // where a block falls
inline constexpr IntVector2 gravityToSearchDir[] = {{0, 1}, {1, 0}, {0, -1}, {-1, 0}}; // where it comes from

// Two for each direction: 2 * gravity and the one after it.
inline constexpr IntVector2 gravityToDiagonalFallDir[] = {{1, -1}, {-1, -1}, {-1, 1}, {-1, -1},
                                                          {1, 1},  {-1, 1},  {1, 1},  {1, -1}};
inline constexpr IntVector2 gravityToDiagonalSearchDir[] = {{-1, 1},  {1, 1},  {1, -1}, {1, 1},
                                                            {-1, -1}, {1, -1}, {-1, 1}, {-1, -1}};

}
