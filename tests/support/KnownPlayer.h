// A social network in which somebody is logged in, or nobody. ServerProgram believes that ann and bob are who they are in the
// network "friends".
//
//   auto network = KnownPlayer::registered("ann");
//   network->enter("bob");                           raises `loginCompleted`
#pragma once

#include "core/registry/ComponentProvider.h"
#include "net/social/BaseSocialClientManager.h"
#include "net/social/FakeSocialUser.h"

namespace game {

class KnownPlayer : public BaseSocialClientManager {
public:
    std::string tag = "vk", token;
    bool knowsEverybody = false; // by the id

    explicit KnownPlayer(const std::string& uid = "") { set(uid); }
    static std::shared_ptr<KnownPlayer> registered(const std::string& uid = "") {
        auto network = std::make_shared<KnownPlayer>(uid);
        ComponentProvider::registerComponent<ISocialNetworkService>(network);
        return network;
    }

    void enter(const std::string& uid) {
        set(uid);
        loginCompleted().raise(true, LoginFailReason::Success, "");
    }
    std::string socialNetworkTag() const override { return tag; }
    std::string accessToken() const override { return token; }

protected:
    SocialUserPtr createSocialUser(const std::string& uid) override {
        return std::make_shared<FakeSocialUser>(uid);
    }
    void loadUserInfo(const std::vector<std::string>& uids, Action<UserActionResults> done) override {
        if (!knowsEverybody) return BaseSocialClientManager::loadUserInfo(uids, done);
        UserActionResults results;
        for (auto& uid : uids) results.push_back({createSocialUser(uid), true});
        done(results);
    }

private:
    void set(const std::string& uid) {
        setUser(uid.empty() ? nullptr : createSocialUser(uid));
        setLogIn(!uid.empty());
        token = uid.empty() ? "" : "token of " + uid;
    }
};

}
