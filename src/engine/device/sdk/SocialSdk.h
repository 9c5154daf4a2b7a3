// A social network: who the player is there, the graph of its people and things, and its own windows. Each request gets
// one final answer, in a later frame.
//
// This stand-in starts and knows nobody.
#pragma once

#include "engine/base/Event.h"
#include "engine/device/sdk/LateAnswers.h"

namespace engine {

class SocialSdk : protected LateAnswers {
public:
    struct Session {
        std::string userId;
        std::string token; // never logged
        std::vector<std::string> permissions = {};
        std::string name = {}; // of the player; empty: only the network knows it
    };
    struct Answer {
        std::string text = {};                 // JSON
        std::optional<std::string> error = {}; // why it has failed
        bool isCancelled = false;              // by the player
    };
    enum class Method { Get, Post, Delete };
    using Parameters = std::map<std::string, std::string>;
    enum class RequestAction { Send, AskFor, Turn };
    struct AppRequest { // the network's own message from the player to friends
        std::string message;
        std::vector<std::string> to = {}; // empty: the network lets the player choose
        std::vector<std::string> excluded = {};
        std::optional<int> mostRecipients = {};
        std::string data = {}, title = {};
        std::optional<RequestAction> action = {};
        std::string objectId = {}; // what the action is about
    };
    struct AppLink {
        std::string url = {}, targetUrl = {};
        std::optional<std::string> error = {};
    };

    virtual ~SocialSdk() = default;
    virtual void start(Action<> done);
    virtual bool isStarted() const { return isStarted_; }
    virtual void activate() {} // the program has come to the front
    virtual std::string appId() const { return {}; }

    // Survives a restart, until the log-out.
    virtual std::optional<Session> session() const { return {}; }
    virtual void logIn(const std::vector<std::string>& permissions, Action<Answer> done);
    virtual void logOut(Action<Answer> done); // this device forgets the player, though the game may end soon

    virtual void call(Method method, const std::string& path, const Parameters& parameters,
                      Action<Answer> done);
    virtual std::string pictureUrl(const std::string& /*userId*/) const { return {}; } // of anybody's face
    virtual void request(const AppRequest& request, Action<Answer> done);
    virtual void appLink(Action<AppLink> done);         // which opened the game
    virtual void deferredAppLink(Action<AppLink> done); // touched before the game was installed

    virtual void logEvent(const std::string& /*name*/, const Parameters& /*parameters*/ = {}) {}
    virtual void logPurchase(float /*amount*/, const std::string& /*currency*/) {}

private:
    bool isStarted_ = false;
};

}
