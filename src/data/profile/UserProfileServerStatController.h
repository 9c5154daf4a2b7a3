// What the game server knows of the player: purchases, and which ads to show. It comes with each log-in.
#pragma once

#include "data/profile/BaseUserProfileInfoController.h"

namespace game {

class UserProfileServerStatController : public BaseUserProfileInfoController {
public:
    void initialize(std::shared_ptr<UserProfileProvider> profile) override;
    // Members that are missing change nothing; but without a last purchase there was none.
    void updateStats(const JSONNode& data);
    static void describe(Describe<UserProfileServerStatController>&);
};

}
