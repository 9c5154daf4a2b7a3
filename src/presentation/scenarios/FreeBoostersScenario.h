// After a won level the player finds more of each tool that has opened: a gift box for each, one after the other, and once
// in his life.
#pragma once

#include "presentation/scenarios/LevelScenario.h"

namespace game {

class FreeBoostersScenario : public LevelScenario {
public:
    struct FreeBoosterRotation {
        std::string resource;
        int amount;
        std::string lvlOfAppearance; // tells several gifts of the same tool apart
    };
    static constexpr const char* afterWin = "_won";
    std::vector<FreeBoosterRotation> freeBoosters{
        {"boostHammer", 2, afterWin}, {"boostSwapElements", 2, afterWin}, {"boostCross", 2, afterWin}};
    std::string freeBoosterPopupName = "FreeBoosterPopup/FreeBoosterPopup";

    void run(Action<> finished);

    static void describe(Describe<FreeBoostersScenario>&);

private:
    bool isDue(const FreeBoosterRotation& gift) const;
    void giveNext();

    Action<> finished_;
    size_t next_ = 0; // of the gifts
};

}
