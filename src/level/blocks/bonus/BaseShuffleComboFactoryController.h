// Which pairs of blocks make a combo when they are swapped, and which one.
//
//   if (auto combo = BaseShuffleComboFactoryController::createCombos(first, second)) combo->activate();
#pragma once

#include "level/blocks/bonus/CommonShuffleCombo.h"

namespace game {

class BaseShuffleComboFactoryController {
public:
    static const ComboRule* validateCombo(const CellPosition& first, const CellPosition& second); // or null
    static bool areBonuses(const CellPosition& first, const CellPosition& second); // both of them
    // Null when the pair makes none. What joins in a blast does so at the first one.
    static std::shared_ptr<CommonShuffleCombo> createCombos(const Ref<CellPosition>& first,
                                                            const Ref<CellPosition>& second);

    // The free uncovered blocks of the colour of which the sector has most, or else fewest.
    static CellPositions plainColour(bool most);
};

}
