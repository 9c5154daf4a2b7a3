// The player's resources in this game: from which level on a boost may be used, which the player's focus group can change,
// and stars that neither grow by themselves nor have a limit. Tells the other parts of the game how the gold changes.
#pragma once

#include "data/resources/BaseResourcesController.h"

namespace game {

class FMResourcesController : public BaseResourcesController {
public:
    using BaseResourcesController::BaseResourcesController;
    void init() override;

    bool isSkillAvailable(const std::string& name) const override;
    // Counted from 1; the largest int for what no level opens. Before the services have started: the game's own ones.
    static int getUnlockingLvlNumber(std::string_view resource);
    static bool isLevelForUnlock(int level);

private:
    using Levels = std::map<std::string, int, std::less<>>;
    static const Levels& shippedLevels();
    static const Levels& levels();

    void onFocusGroupChanged();
    void changeStars();
    void onGoldChanged(int64_t before, int64_t now);

    Levels unlockingMap_;
};

}
