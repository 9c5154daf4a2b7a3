// The web API of a social network, for networks without a kit. Each has a class of its own, whose requests end in one of the events.
//
//   api->ask(&BaseSocialAPI::friendsGetFinished, &BaseSocialAPI::friendsGet, done);
//
// asks a clone, so that nobody hears what others have asked for, and has one answer.
#pragma once

#include "core/ports/ISocialUser.h"

namespace game {

class BaseSocialAPI {
public:
    using Ids = std::vector<std::string>;

    virtual ~BaseSocialAPI() = default;
    virtual std::shared_ptr<BaseSocialAPI> clone() const = 0;

    virtual void friendsGet() = 0;
    virtual void friendsGetAppUsers() = 0;
    virtual void usersGetInfo(const Ids& ids) = 0;
    virtual void inviteFriend(const std::string& uid, const std::string& text) = 0;
    virtual void sendNotification(const std::string& uid, const std::string& text) = 0;

    Event<std::string, std::string> apiRequestFailed;          // which request, and why
    Event<Ids> friendsGetFinished, friendsGetAppUsersFinished; // all friends; those who play
    Event<SocialUsers> usersGetInfoFinished;
    Event<bool> friendInviteFinished, sendNotificationFinished;

    // Gives the answer, or none and why.
    template<class Answer, class Request, class... Args>
    void ask(Event<Answer> BaseSocialAPI::*finished, Request request,
             Action<std::optional<Answer>, std::string> done, const Args&... args) const {
        auto own = clone(); // held by its events until the answer has come
        auto end = [=](const std::optional<Answer>& answer, const std::string& reason) {
            auto held = own;
            (held.get()->*finished).clear();
            held->apiRequestFailed.clear();
            done(answer, reason);
        };
        (own.get()->*finished).add([end](const Answer& answer) { end(answer, ""); });
        own->apiRequestFailed.add([end](const std::string&, const std::string& reason) { end({}, reason); });
        (own.get()->*request)(args...);
    }

    // "a=1&b=x%20y". Throws an Error for a text of another form.
    static std::map<std::string, std::string> parseData(const std::string& data);
    static std::string getIDString(const Ids& ids) { return Text::join(ids, ","); }
};

}
