// What the social network knows of this game.
#pragma once

#include "net/social/FacebookGraphNode.h"

namespace game {

class FacebookAppInfo : public FacebookGraphNode {
public:
    std::string category, dailyActiveUsers, dailyActiveUsersRank, iconUrl, link, logoUrl, monthlyActiveUsers,
        monthlyActiveUsersRank, name, appNamespace, subcategory, weeklyActiveUsers;

    // Of the game that the player is logged in to, and asks for it.
    static std::shared_ptr<FacebookAppInfo> load();

    bool isAppInfoLoaded() const { return isAppInfoLoaded_; }
    bool parse(const JSONNode& data) override;

protected:
    void onGetAction(const JSONNode& answer) override;

private:
    bool isAppInfoLoaded_ = false;
};

}
