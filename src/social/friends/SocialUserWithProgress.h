// A friend together with how far he is. As an entry of a list it can be ticked.
#pragma once

#include "social/friends/UserResult.h"

namespace game {

class SocialUserWithProgress {
public:
    explicit SocialUserWithProgress(SocialUserPtr user) : user_(std::move(user)) {}
    explicit SocialUserWithProgress(const UserResult& result) : user_(result.user), result_(result) {}

    const SocialUserPtr& user() const { return user_; }
    void setUser(SocialUserPtr user) { // once
        if (!user_) user_ = std::move(user);
    }
    const std::optional<UserResult>& result() const { return result_; }
    void setResult(const UserResult& result) { // likewise
        if (!result_) result_ = result;
    }

    std::string name() const;                                      // as it is shown
    int level() const { return result_ ? result_->level + 1 : 1; } // the one to be won next
    bool isStuck() const { return result_ && result_->isStuck; }
    bool isPictureLoaded() const;

    bool marked = false, alreadyMarked = false; // ticked now, and before

private:
    SocialUserPtr user_;
    std::optional<UserResult> result_;
};
using SocialUsersWithProgress = std::vector<SocialUserWithProgress>;

}
