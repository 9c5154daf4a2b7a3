#include "net/social/FacebookAppInfo.h"

#include "engine/device/sdk/Sdk.h"

namespace game {

std::shared_ptr<FacebookAppInfo> FacebookAppInfo::load() {
    auto info = std::make_shared<FacebookAppInfo>();
    if (!Sdk::social().session()) return info;
    info->setObjectId(Sdk::social().appId());
    info->get();
    return info;
}

bool FacebookAppInfo::parse(const JSONNode& data) {
    isAppInfoLoaded_ = data.isObject();
    if (!isAppInfoLoaded_) return false;
    const std::pair<const char*, std::string&> fields[] = {
        {"category", category},
        {"daily_active_users", dailyActiveUsers},
        {"daily_active_users_rank", dailyActiveUsersRank},
        {"icon_url", iconUrl},
        {"link", link},
        {"logo_url", logoUrl},
        {"monthly_active_users", monthlyActiveUsers},
        {"monthly_active_users_rank", monthlyActiveUsersRank},
        {"name", name},
        {"namespace", appNamespace},
        {"subcategory", subcategory},
        {"weekly_active_users", weeklyActiveUsers},
    };
    for (auto& [key, field] : fields) field = data[key].value();
    return true;
}

void FacebookAppInfo::onGetAction(const JSONNode& answer) {
    parse(answer);
    FacebookGraphNode::onGetAction(answer);
}

}
