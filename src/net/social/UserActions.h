// Does something for one user of a network after the other. One who fails doesn't hold up the rest.
#pragma once

#include "core/ports/ISocialNetworkService.h"
#include "net/social/BaseSocialAPI.h"

namespace game {

// Walks through the users by asking the API for one, noting the answer and only then asking for
// the next. The count of results doubles as the position. Instances must be held by a shared_ptr,
// since each pending callback keeps the object alive.
class UserActions : public std::enable_shared_from_this<UserActions> {
public:
    using Request = void (BaseSocialAPI::*)(const std::string& uid, const std::string& text);

    virtual ~UserActions() = default;
    // Not to be called from a constructor, where shared_from_this() doesn't work yet.
    void start() { sendMore(); } // lives until it is done

protected:
    UserActions(std::shared_ptr<BaseSocialAPI> api, SocialUsers users, std::string text,
                Action<UserActionResults> done, Event<bool> BaseSocialAPI::*finished, Request request)
        : api_(std::move(api)), users_(std::move(users)), text_(std::move(text)), done_(std::move(done)),
          finished_(finished), request_(request) {}

private:
    void sendMore() {
        // With no users this is true at once, and done_ gets an empty list.
        if (result_.size() == users_.size()) return done_(result_);
        // With three users and one result so far, this is users_[1], the second.
        auto& user = users_[result_.size()];
        api_->ask(
            finished_, request_,
            Action<std::optional<bool>, std::string>(
                [self = shared_from_this(), user](const std::optional<bool>& isDone, const std::string&) {
                    // No value counts as a failure; the user still gets an entry, which is what
                    // moves the walk forward.
                    self->result_.push_back({user, isDone.value_or(false)});
                    self->sendMore();
                }),
            user->id(), text_);
    }

    const std::shared_ptr<BaseSocialAPI> api_;
    const SocialUsers users_;
    const std::string text_;
    const Action<UserActionResults> done_;
    // Which event of the API answers request_; the subclasses choose the pair.
    Event<bool> BaseSocialAPI::*const finished_;
    const Request request_;
    UserActionResults result_;
};

class AppInviter : public UserActions {
public:
    AppInviter(std::shared_ptr<BaseSocialAPI> api, SocialUsers users, std::string text,
               Action<UserActionResults> done)
        : UserActions(std::move(api), std::move(users), std::move(text), std::move(done),
                      &BaseSocialAPI::friendInviteFinished, &BaseSocialAPI::inviteFriend) {}
};

class NotificationSender : public UserActions {
public:
    NotificationSender(std::shared_ptr<BaseSocialAPI> api, SocialUsers users, std::string text,
                       Action<UserActionResults> done)
        : UserActions(std::move(api), std::move(users), std::move(text), std::move(done),
                      &BaseSocialAPI::sendNotificationFinished, &BaseSocialAPI::sendNotification) {}
};

}
