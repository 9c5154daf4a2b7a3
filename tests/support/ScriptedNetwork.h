// The kit of a social network that says what the test has written down, and remembers what it was asked.
//
//   auto& network = ScriptedNetwork::put();
//   network.things["me/friends"] = R"({"data": [{"id": "greta"}]})";       by path; what isn't there fails
#pragma once

#include "engine/base/Text.h"
#include "engine/device/sdk/Sdk.h"

namespace engine {

// Answers for a social SDK out of fields that a test can change while the game runs. Calls and
// messages are noted, then their answers go through reply(), as those of logins and links do: it
// hands them to later(), or keeps them in `waiting_` until answerLate(). Events and purchases are
// only written down. The answers hold `this`, so the network has to be there still when they run.
class ScriptedNetwork : public SocialSdk {
public:
    static ScriptedNetwork& put() {
        auto network = std::make_unique<ScriptedNetwork>();
        // Taken before the pointer is moved away. Sdk owns the network from then on, so the
        // reference isn't to be used after takeAway() or another put().
        auto& put = *network;
        Sdk::set(std::unique_ptr<SocialSdk>(std::move(network)));
        return put;
    }
    static void takeAway() { Sdk::set(std::make_unique<SocialSdk>()); }

    std::map<std::string, std::string> things{{"ann", R"({"id": "ann", "name": "Ann"})"},
                                              {"app", R"({"id": "app", "namespace": "nearly"})"}};
    std::optional<Session> who;                                           // is logged in
    Session next{"ann", "token of ann", {"email"}};                       // who logs in
    Answer loginAnswer;                                                   // with an error nobody does
    Answer requestAnswer{.text = R"({"request": "7", "to": ["greta"]})"}; // to messages
    AppLink link, deferredLink;
    std::vector<std::string> asked, events; // paths, and names with parameters: "level 5=fb_level"
    std::vector<AppRequest> sent;
    bool isSilent = false; // `answerLate` gives all answers at once

    void answerLate() {
        // Cleared first, so that a question asked from within an answer isn't held back again. The
        // exchange empties the list before the answers run, so none runs twice.
        isSilent = false;
        for (auto& answer : std::exchange(waiting_, {})) answer();
    }

    std::string appId() const override { return "app"; }
    std::optional<Session> session() const override { return who; }
    void logIn(const std::vector<std::string>& permissions, Action<Answer> done) override {
        // All this is decided when the answer runs, so a test can still set loginAnswer while the
        // network is silent. Who is logged in already stays and only gains permissions; otherwise
        // logIn({"user_friends"}) gives ann "email" and "user_friends".
        reply([=, this] {
            if (!loginAnswer.error) {
                if (!who) who = next;
                who->permissions.insert(who->permissions.end(), permissions.begin(), permissions.end());
            }
            done(loginAnswer);
        });
    }
    void logOut(Action<Answer> done) override {
        // Takes effect at once, even while the network is silent; only the answer waits.
        who.reset();
        reply([=] { done({}); });
    }
    void call(Method, const std::string& path, const Parameters&, Action<Answer> done) override {
        asked.push_back(path);
        // Unlike a login's, this answer is fixed now: a later change to `things` doesn't reach it.
        auto thing = things.find(path);
        Answer answer;
        if (thing == things.end())
            answer.error = "Unknown";
        else
            answer.text = thing->second;
        reply([=] { done(answer); });
    }
    void request(const AppRequest& request, Action<Answer> done) override {
        sent.push_back(request);
        reply([=, this] { done(requestAnswer); });
    }
    void appLink(Action<AppLink> done) override {
        reply([=, this] { done(link); });
    }
    void deferredAppLink(Action<AppLink> done) override {
        reply([=, this] { done(deferredLink); });
    }
    void logEvent(const std::string& name, const Parameters& parameters) override {
        std::string line = name;
        for (auto& [key, value] : parameters) line += " " + key + "=" + value;
        events.push_back(line);
    }
    void logPurchase(float amount, const std::string& currency) override {
        events.push_back("purchase " + Text::toText(amount) + " " + currency);
    }

private:
    void reply(Action<> answer) { isSilent ? waiting_.push_back(answer) : later(answer); }

    std::vector<Action<>> waiting_;
};

}
