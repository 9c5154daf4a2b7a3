// Asks a network for many people, so many at once. Those whom it doesn't know are left out.
#pragma once

#include "net/social/BaseSocialAPI.h"

namespace game {

class UserInfoLoader : public std::enable_shared_from_this<UserInfoLoader> {
public:
    static constexpr size_t maxUsersPerRequest = 100;
    using Done = Action<std::optional<SocialUsers>, std::string>; // without any: why

    UserInfoLoader(std::shared_ptr<BaseSocialAPI> api, BaseSocialAPI::Ids ids, Done done,
                   size_t maxUsers = maxUsersPerRequest)
        : api_(std::move(api)), ids_(std::move(ids)), done_(std::move(done)), maxUsers_(maxUsers) {}
    void startLoading() { loadMore(); } // lives until it is done

private:
    void loadMore();
    void onLoaded(size_t asked, const std::optional<SocialUsers>& users, const std::string& reason);

    const std::shared_ptr<BaseSocialAPI> api_;
    const BaseSocialAPI::Ids ids_;
    const Done done_;
    const size_t maxUsers_;
    size_t loaded_ = 0; // ids that were asked for
    SocialUsers result_;
};

}
