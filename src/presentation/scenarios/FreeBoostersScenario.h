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
    std::vector<FreeBoosterRotation> freeBoosters{
        {"boostHammer", 2, "_won"}, {"boostSwapElements", 2, "_won"}, {"boostCross", 2, "_won"}};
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
