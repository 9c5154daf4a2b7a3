// Clients of networks that have no kit.
#include "core/registry/ComponentProvider.h"
#include "engine/device/Prefs.h"
#include "engine/ui/Gui.h"
#include "net/social/APISocialClientManager.h"
#include "net/social/FakeSocialClientManager.h"
#include "net/social/FakeSocialUser.h"
#include "net/social/WebGLDataCollector.h"
#include "net/social/WebGLSocialClientManager.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A network of 250 friends, numbered from 1. Every second one plays, and nobody knows the 7th.
class ScriptedApi : public BaseSocialAPI {
public:
    // Shared by the test, the api and its clones, so that requests made through a clone are noted
    // and answered here as well. Nothing is answered until the test calls answerAll().
    struct Log {
        std::vector<size_t> pages;
        std::string failing; // a request
        std::vector<Action<>> answers;
        void answerAll() {
            // An answer may make the next request, which adds to the list. So the list is taken
            // out before its answers run, and the outer loop goes on until no new ones have come.
            while (!answers.empty())
                for (auto& answer : std::exchange(answers, {})) answer();
        }
    };
    explicit ScriptedApi(std::shared_ptr<Log> log) : log_(std::move(log)) {}
    std::shared_ptr<BaseSocialAPI> clone() const override { return std::make_shared<ScriptedApi>(log_); }

    void friendsGet() override { answer("friends", friendsGetFinished, numbers(1)); }
    void friendsGetAppUsers() override { answer("players", friendsGetAppUsersFinished, numbers(2)); }
    void usersGetInfo(const Ids& ids) override {
        // Notes how many ids were asked for, before the unknown one is dropped.
        log_->pages.push_back(ids.size());
        SocialUsers users;
        for (auto& id : ids)
            if (id != "7") users.push_back(std::make_shared<FakeSocialUser>(id));
        answer("users", usersGetInfoFinished, users);
    }
    void inviteFriend(const std::string& uid, const std::string&) override {
        // The network answers for "2" but says no, which is another case than a request that
        // fails.
        answer("invite " + uid, friendInviteFinished, uid != "2");
    }
    void sendNotification(const std::string& uid, const std::string&) override {
        answer("tell " + uid, sendNotificationFinished, true);
    }

private:
    // Counts from step to 250 in steps, so 1 gives all 250 ids and 2 gives the 125 even ones.
    static Ids numbers(int step) {
        Ids ids;
        for (int i = step; i <= 250; i += step) ids.push_back(std::to_string(i));
        return ids;
    }
    template<class Answer> void answer(const std::string& request, Event<Answer>& event, Answer answer) {
        // Whether the request fails is decided when the answer is given, so a test can set it
        // after asking. The answer keeps the address of this api and its event, so the api has to
        // live until then.
        log_->answers.push_back([=, this, &event] {
            if (request == log_->failing)
                apiRequestFailed.raise(request, "broken");
            else
                event.raise(answer);
        });
    }
    std::shared_ptr<Log> log_;
};

class ScriptedClient : public APISocialClientManager {
public:
    explicit ScriptedClient(std::shared_ptr<ScriptedApi::Log> log) : log_(std::move(log)) {}
    // Each log-in gets a new api on the same log, and loading the friends begins with it, before
    // the test asks for any list.
    void logIn() override {
        api_ = std::make_shared<ScriptedApi>(log_);
        setLogIn(true);
        onLogInSuccess();
    }
    std::string socialNetworkTag() const override { return "ok"; }
    SocialUserPtr createSocialUser(const std::string& uid) override {
        return std::make_shared<FakeSocialUser>(uid);
    }

private:
    std::shared_ptr<ScriptedApi::Log> log_;
};

// Writes a plus after those for whom it worked and a minus after the others, as in "1- 2+ ".
std::string namesOf(const UserActionResults& results) {
    std::string text;
    for (auto& [user, isDone] : results) text += user->id() + (isDone ? "+ " : "- ");
    return text;
}

}

class ApiClientTest : public testing::Test {
protected:
    TestGame game;
    std::shared_ptr<ScriptedApi::Log> log = std::make_shared<ScriptedApi::Log>();
    std::shared_ptr<ScriptedClient> client = std::make_shared<ScriptedClient>(log);
};

TEST_F(ApiClientTest, asksForFriendsAHundredAtATime) {
    std::string lists;
    client->friendsListLoaded().add([&](const std::optional<SocialUsers>& friends, FriendsType) {
        lists += (friends ? std::to_string(friends->size()) : "none") + " ";
    });
    client->logIn();
    // The log-in is already loading the friends, and a second load beside it is refused.
    EXPECT_THROW(client->getFriends(FriendsType::AllFriends), ConcurrentCallException);
    log->answerAll();
    // The 125 players are looked up first, as 100 and 25, then all 250 friends as 100, 100 and 50.
    EXPECT_EQ(log->pages, (std::vector<size_t>{100, 25, 100, 100, 50}));
    // Of 250 friends 125 play, and the 7th, who doesn't, is unknown: 250 - 125 - 1 = 124.
    EXPECT_EQ(lists, "124 ") << "who can be invited; the other lists have come on the way";
    EXPECT_EQ(client->getCachedFriends(FriendsType::AllFriends)->size(), 249u);
    EXPECT_FALSE(client->isLoadingFriends());
    lists.clear();
    // Now the lists of ids arrive but the look-up of people fails, and each of the three kinds of
    // list has to hear of it once.
    log->failing = "users";
    client->logIn();
    log->answerAll();
    EXPECT_EQ(lists, "none none none ") << "each has one answer";
    client->logOut();
    EXPECT_FALSE(client->getCachedFriends(FriendsType::AllFriends));
}

TEST_F(ApiClientTest, speaksToOneAfterTheOther) {
    EXPECT_THROW(client->inviteFriends({}, "Come!"), Error) << "nobody is logged in";
    client->logIn();
    log->answerAll();
    std::string results;
    client->friendsInviteComplete().add([&](const UserActionResults& all) { results = namesOf(all); });
    client->notificationSent().add([&](const UserActionResults& all) { results = namesOf(all); });
    SocialUsers three;
    for (auto* id : {"1", "2", "3"}) three.push_back(std::make_shared<FakeSocialUser>(id));
    // The first request breaks, the second is refused and the third works. Neither failure may
    // stop those that follow.
    log->failing = "invite 1";
    client->inviteFriends(three, "Come!");
    // One request is under way for three friends, as the next waits for the answer to the one
    // before.
    EXPECT_EQ(log->answers.size(), 1u);
    log->answerAll();
    EXPECT_EQ(results, "1- 2- 3+ ");
    client->sendNotification(three, "Hello");
    log->answerAll();
    EXPECT_EQ(results, "1+ 2+ 3+ ");
    // "300" is no friend and is found all the same. "7" is missing from the result instead of
    // being marked as failed.
    client->getUserInfo({"300", "7"}, [&](const UserActionResults& all) { results = namesOf(all); });
    log->answerAll();
    EXPECT_EQ(results, "300+ ") << "those whom the network knows";
}

TEST_F(ApiClientTest, readsWhatNetworksWriteAsAddresses) {
    // Both %20 and the plus become a space, %C3%A4 are the two UTF-8 bytes of one letter, and a
    // key may have an empty value.
    EXPECT_EQ(BaseSocialAPI::parseData("a=1&b=x%20y+z%C3%A4&c="),
              (std::map<std::string, std::string>{{"a", "1"}, {"b", "x y zä"}, {"c", ""}}));
    // Refused are an empty text, a key without "=", a pair with two of them and an empty pair at
    // the end.
    for (auto* text : {"", "a", "a=1=2", "a=1&"}) EXPECT_THROW(BaseSocialAPI::parseData(text), Error) << text;
}

TEST(OtherClients, aDeveloperCanBeAnybody) {
    TestGame game;
    auto client = std::make_shared<FakeSocialClientManager>();
    std::string heard;
    client->loginCompleted().add([&](bool isSuccess, LoginFailReason, const std::string&) {
        heard = isSuccess ? client->user()->id() : "nobody";
    });
    client->init();
    // Each row is the saved id, the button and who is logged in afterwards. Without a saved id
    // even the good button logs nobody in.
    for (auto& [saved, button, who] : std::vector<std::array<std::string, 3>>{
             {"", "Login OK", "nobody"}, {"ann", "Login OK", "ann"}, {"ann", "Login Fail", "nobody"}}) {
        Prefs::setText(FakeSocialClientManager::savedUidKey, saved);
        client->logIn();
        // The button has to be on the screen before it can be pressed.
        game.frames(2);
        Gui::press(button);
        game.frames(3);
        // The expected text changes with each round, so a callback that didn't come would be
        // noticed. The last round also shows that a failed log-in ends the one before it.
        EXPECT_EQ(heard, who) << button;
        EXPECT_EQ(client->isLogIn(), who != "nobody");
    }
    // The failed log-in has left the saved id alone.
    EXPECT_EQ(Prefs::getText(FakeSocialClientManager::savedUidKey), "ann");
}

TEST(OtherClients, withinAWebPageThePageSaysWhoPlays) {
    TestGame game;
    auto client = std::make_shared<WebGLSocialClientManager>();
    bool isThere = false;
    client->initCompleted().add([&](bool is) { isThere = is; });
    client->init();
    auto page = SceneNode::create("Page")->add<WebGLDataCollector>();
    game.frames(5);
    // The page's object is there, but init() isn't complete until the page has said who plays.
    EXPECT_FALSE(isThere || client->isLogIn());
    page->onWebLoginCompleted("7", "friends");
    game.frames(2);
    EXPECT_TRUE(isThere && client->isLogIn());
    EXPECT_EQ(client->user()->id() + client->socialNetworkTag(), "7friends");
}

}
