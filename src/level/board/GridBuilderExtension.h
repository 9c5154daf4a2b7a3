// Adds something of its own to a board: what grows on it, what drives over it, what is drawn around it. Every class below
// this one is found by its description and built once for each board, when there is ground but no block yet:
//
//   DESCRIBE(InGameIvyController) { d.base<GridBuilderExtension>().tag("place", "9"); }
//
// The place says when, since some read what others have built, and those that act after a move do it in this order:
// 0 kegs, 1 conveyers, 3 water, 4 butterflies, 5 arising blocks, 6 conduct, 7 helper blocks, 8 plague, 9 ivy, 10 ice,
// 12 the way home, 13 new blocks, 14 bonuses that come along, 15 ice cubes. Whoever needs the blocks waits for the grid's
// buildComplete.
#pragma once

#include "level/board/InGameGrid.h"

namespace game {

class GridBuilderExtension : public Scriptlet {
public:
    virtual void build(const InGameModel& level) = 0; // done when it returns

    // Those of a grid in their order; they are components beside it.
    static std::vector<Ref<GridBuilderExtension>> of(const InGameGrid& grid);

    static void describe(Describe<GridBuilderExtension>&);

protected:
    Ref<InGameGrid> grid() const { return node()->get<InGameGrid>(); }
};

}
