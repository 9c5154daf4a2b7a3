// The player's resources in this game: from which level on a boost may be used, by the table BoostOpenings and the player's
// focus group, and stars that neither grow by themselves nor have a limit. Tells the other parts of the game how the gold changes.
#pragma once

#include "data/resources/BaseResourcesController.h"

namespace game {

class FMResourcesController : public BaseResourcesController {
public:
    using BaseResourcesController::BaseResourcesController;
    void init() override;

    bool isSkillAvailable(const std::string& name) const override;
    // Counted from 1; the largest int for what no level opens.
    static int getUnlockingLvlNumber(std::string_view resource);
    static bool isLevelForUnlock(int level);

private:
    void onFocusGroupChanged();
    void changeStars();
    void onGoldChanged(int64_t before, int64_t now);

    std::map<std::string, int, std::less<>> groupLevels_; // by resource, of the player's focus group
};

}
