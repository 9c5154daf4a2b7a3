// The end of a level of chests: its star is counted from the beginning.
#pragma once

#include "presentation/popups/WinPopup.h"

namespace game {

class ChestWinPopup : public WinPopup {
public:
    static constexpr const char* blueprintName = "chestLvlCompletePopup";

    static void describe(Describe<ChestWinPopup>&);

protected:
    bool isStarOnTheWay() const override { return false; }
};

}
