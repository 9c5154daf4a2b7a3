// Bottle Post, the game's own little social network, which the game server plays. It stands in for the kit of another one where the
// device has none, and remembers the player over a restart.
//
// Each call is answered within `patience`, whatever the server does.
#pragma once

#include "core/json/JSONNode.h"
#include "core/ports/IStartService.h"
#include "engine/base/Described.h"
#include "engine/device/sdk/SocialSdk.h"

namespace game {

class BottlePost : public SocialSdk, public IStartService {
public:
    static constexpr const char *sessionPref = "bottlePost", *window = "LoginPopup/fm_LoginPopup";
    static constexpr double patience = 10, // seconds
        retryPause = 30;                   // to tell the server of a log-out that it didn't hear

    // What the server says no with; empty: it worked, "Silent": there was no answer that makes sense.
    using Refusal = std::string;

    void make() override;         // in place of a missing kit, if there is a server
    static BottlePost* current(); // null where there is another network

    void start(Action<> done) override;
    std::string appId() const override { return "bottle"; }
    std::optional<Session> session() const override;
    void logIn(const std::vector<std::string>& permissions, Action<Answer> done) override; // by the window
    void logOut(Action<Answer> done) override; // here, whether the server hears of it or not
    void call(Method method, const std::string& path, const Parameters& parameters,
              Action<Answer> done) override;
    std::string pictureUrl(const std::string& userId) const override;
    void request(const AppRequest& request, Action<Answer> done) override;

    // For the window.
    std::string name() const { return session_["name"].value(); } // of who is connected, or was last
    std::string islandName() const;    // whose island is here; empty: nobody's who was connected
    bool knowsWord() const;            // it isn't the one that was offered
    void offer(Action<JSONNode> done); // a free name and a secret word, or nothing
    void connect(const std::string& name, const std::string& word, Action<Refusal> done);
    void changeWord(const std::string& word, Action<Refusal> done);
    void onWindowClosed(); // who waits for a log-in hears that the player doesn't want one

    static void describe(Describe<BottlePost>&);

private:
    struct Reply {
        std::string text; // JSON
        Refusal refusal;
    };
    void ask(const std::string& method, const std::string& path, const JSONNode& data, Action<Reply> done);
    void tellNews(const Answer& answer);
    void keep(const JSONNode& session);
    JSONNode islandOwner() const;
    void endLeftSessions();

    // Name, userId, token, whether the player knows the word; those tokens that the server has yet to forget; and who was
    // connected before.
    JSONNode session_ = JSONClass();
    std::string offeredWord_;
    bool isEnding_ = false;
    std::vector<Action<Answer>> loggingIn_;
};

}
