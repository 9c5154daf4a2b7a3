// Finds what blocks of one colour form together: a row of three and everything larger. What it forms decides which bonus
// it leaves behind.
#pragma once

#include "level/session/grid/InGameGrid.h"

namespace game {

struct MatchFigure {
    std::vector<Ref<CellPosition>> cellPositions; // each once
    std::string bonusView;                        // empty: none
};

class MatchFigures {
public:
    explicit MatchFigures(const InGameGrid& grid) : grid_(grid) {}

    // Through this position; without positions when there is none.
    MatchFigure At(const CellPosition& position) const;
    // Of the active sector.
    std::vector<MatchFigure> All() const;

private:
    using Group = std::vector<CellPosition*>;
    Group groupOf(CellPosition& start, std::set<CellPosition*>& seen) const;
    MatchFigure figureOf(const Group& group) const;

    const InGameGrid& grid_;
};

}
