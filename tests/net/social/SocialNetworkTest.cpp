// The game's social network over a kit that a test has written: what those hear who listen to the service.
#include "core/ports/IPlayerConsent.h"
#include "net/social/FacebookClientManager.h"
#include "net/social/FacebookProxy.h"
#include "net/social/FakeSocialUser.h"
#include "net/social/SocialClientSwitcher.h"
#include "net/social/SocialClients.h"
#include "tests/support/KnownPlayer.h"
#include "tests/support/ScriptedNetwork.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

using Lines = std::vector<std::string>;

// Sits on a scripted kit and writes down, as short lines, what a listener of the service hears.
// The tests change what the kit answers, step the game through hear() and compare the lines, so
// both their order and their number count.
class SocialNetworkTest : public testing::Test {
protected:
    SocialNetworkTest() {
        // The keys are the paths that the client asks for, the values are the replies. Mila is in
        // both lists. Greta has no "installed" in her entry and yet counts as one who plays,
        // because she is in this second list.
        network.things["me/invitable_friends"] =
            R"({"data": [{"id": "ben", "name": "Ben"}, {"id": "mila"}]})";
        network.things["me/friends"] =
            R"({"data": [{"id": "mila", "name": "Mila", "installed": true}, {"id": "greta"}]})";
        SocialClients().make();
        social = D::i<SocialClientSwitcher>();
        // The listeners are added before init() or a log-in is called, so that the lines are
        // complete from the start.
        social->initCompleted().add(
            [this](bool isSuccess) { heard.push_back(isSuccess ? "there" : "not there"); });
        social->loginCompleted().add([this](bool isSuccess, LoginFailReason reason, const std::string&) {
            heard.push_back(isSuccess                                  ? "in as " + social->user()->name()
                            : reason == LoginFailReason::UserCancelled ? "cancelled"
                                                                       : "not in");
        });
        social->logoutCompleted().add(
            [this](bool isSuccess, const std::string&) { heard.push_back(isSuccess ? "out" : "not out"); });
        // A line is the kind of list and the ids, with "!" after those who have the game.
        // "playing:" alone would be an empty list, while "playing: failed" means that there is
        // none.
        social->friendsListLoaded().add([this](const std::optional<SocialUsers>& friends, FriendsType type) {
            std::string line = type == FriendsType::InvitableFriends ? "invitable:"
                               : type == FriendsType::InAppFriends   ? "playing:"
                                                                     : "all:";
            if (!friends) line += " failed";
            for (auto& one : friends.value_or(SocialUsers()))
                line += " " + one->id() + (one->isAppInstalled() ? "!" : "");
            heard.push_back(line);
        });
    }
    ~SocialNetworkTest() override { ScriptedNetwork::takeAway(); }

    // Steps the game, then hands over the lines and forgets them, so each expectation sees just
    // what is new since the last one.
    Lines hear(int frames = 40) {
        game.frames(frames);
        return std::exchange(heard, {});
    }
    // Throws away the lines of the log-in, so that a test which starts here sees its own events
    // alone.
    void logIn() {
        social->init();
        social->logIn();
        hear();
        ASSERT_TRUE(social->isLogIn());
    }

    TestGame game;
    // Put in place before the constructor's body runs, which fills in the replies and makes the
    // clients.
    ScriptedNetwork& network = ScriptedNetwork::put();
    Service<SocialClientSwitcher> social;
    Lines heard;
};

TEST_F(SocialNetworkTest, whoLogsInGetsTheFriendsAsThreeLists) {
    social->init();
    EXPECT_EQ(hear(), Lines{"there"});
    EXPECT_FALSE(social->isLogIn());
    social->logIn();
    social->logIn(); // a double tap
    // Two calls of logIn() give one log-in and one set of lists. The list of all joins the other
    // two: Mila is there once and with the "!" of the second.
    EXPECT_EQ(hear(),
              (Lines{"in as Ann", "invitable: ben mila", "playing: mila! greta!", "all: ben mila! greta!"}))
        << "who is in both lists plays, and is one person";
    EXPECT_FALSE(social->isLoadingFriends());
    EXPECT_EQ(social->accessToken(), "token of ann");
    EXPECT_EQ(D::i<ISocialNetworkService>()->user()->id(), "ann") << "it is the one service of its kind";
}

TEST_F(SocialNetworkTest, aSessionOfTheLastRunGoesOnWithoutAsking) {
    // The kit already has a player when the client starts, as after an earlier run.
    network.who = network.next;
    SocialSession().make();
    // The first line is "there", from the initialisation, and the log-in follows without any call
    // of logIn().
    EXPECT_EQ(hear().at(1), "in as Ann");
}

TEST_F(SocialNetworkTest, nobodyIsLoggedInBeforeThePlayerHasAgreed) {
    struct Consent : IPlayerConsent {
        bool isOpen = true;
        bool isGiven() const override { return !isOpen; }
        bool isDue() const override { return isOpen; }
        void give() override { isOpen = false; }
        void withdraw() override {}
    };
    auto consent = std::make_shared<Consent>();
    ComponentProvider::registerComponent<IPlayerConsent>(consent);
    network.who = network.next;
    // Registered by the test itself, to be able to call the kit's hooks directly.
    auto kit = ComponentProvider::registerInSingleScope<FacebookProxy>();
    kit->make();
    SocialSession().make();
    // Making the kit, making the session and coming back from a pause are three occasions on which
    // the network could be started. With the question to the player still open, none of them may
    // do it.
    kit->onPause(false);
    EXPECT_EQ(hear(), Lines());
    EXPECT_FALSE(network.isStarted());
    EXPECT_TRUE(network.asked.empty());
    // No other call follows, so the agreement alone has to set the waiting log-in going.
    consent->give();
    EXPECT_EQ(hear().at(1), "in as Ann");
}

TEST_F(SocialNetworkTest, withoutAConnectionThePlayerStaysLoggedInAndNobodyWaitsForEver) {
    network.who = network.next;
    network.who->name = "Ann";
    // Without replies each request fails. The session is kept, and the three lists are still
    // answered, as failures.
    network.things.clear();
    social->init();
    EXPECT_EQ(hear(), (Lines{"there", "in as Ann", "invitable: failed", "playing: failed", "all: failed"}));
    EXPECT_TRUE(social->isLogIn());
    network.things["me/friends"] = R"({"data": [{"id": "greta"}]})";
    // A failure isn't remembered: asking for one list loads that list again, and the other two
    // aren't reported.
    social->getFriends(FriendsType::InAppFriends);
    EXPECT_EQ(hear(), Lines{"playing: greta!"}) << "the next one who asks gets them";
}

TEST_F(SocialNetworkTest, aSessionThatTheNetworkHasEndedIsNoLogIn) {
    network.who = network.next;
    // The kit holds its answers back, so the session can end while the client still waits to hear
    // about it.
    network.isSilent = true;
    social->init();
    hear();
    network.who.reset();
    network.answerLate();
    // The late answer reports a log-in that failed, though the kit had a player when the client
    // started.
    EXPECT_EQ(hear(), Lines{"not in"});
    EXPECT_FALSE(social->isLogIn());
}

TEST_F(SocialNetworkTest, whoDoesntLogInIsToldWhy) {
    social->init();
    hear();
    // Both answers carry an error text. The flag is what makes the first one a cancelled log-in
    // and the second a failed one.
    network.loginAnswer = {.error = "closed", .isCancelled = true};
    social->logIn();
    EXPECT_EQ(hear(), Lines{"cancelled"});
    network.loginAnswer = {.error = "broken"};
    social->logIn();
    EXPECT_EQ(hear(), Lines{"not in"});
    // Also without a log-in whoever asks gets an answer, if only that it failed.
    social->getFriends(FriendsType::InAppFriends);
    EXPECT_EQ(hear(), Lines{"playing: failed"});
}

TEST_F(SocialNetworkTest, whatTheLastPlayerHasAskedForIsntShownToTheNext) {
    logIn();
    // Logging in again starts new requests for the friends, and their answers are held back until
    // after the log-out.
    network.isSilent = true;
    social->logIn(); // loads all anew
    EXPECT_EQ(hear(), Lines{"in as Ann"});
    social->logOut();
    network.next = {"bob", "token of bob"};
    network.things["bob"] = R"({"id": "bob", "name": "Bob"})";
    // Ann's answers arrive now that she is logged out. They must reach neither the listeners nor
    // the cached lists, so "out" is the only line.
    network.answerLate();
    EXPECT_EQ(hear(), Lines{"out"});
    EXPECT_FALSE(social->getCachedFriends(FriendsType::InAppFriends));
    social->logIn();
    EXPECT_EQ(hear().at(0), "in as Bob");
}

TEST_F(SocialNetworkTest, aReplacedClientIsHeardByNobody) {
    auto before = std::make_shared<KnownPlayer>(), now = std::make_shared<KnownPlayer>();
    social->switchClient(before);
    before->loginCompleted().add(
        [&](bool, LoginFailReason, const std::string&) { heard.push_back("itself"); });
    social->switchClient(now);
    // Switching to the client that is already there must not add the listeners a second time, or
    // the log-in below would be heard twice.
    social->switchClient(now);
    before->enter("ann");
    // The old client still works and tells its own listeners. The switcher passes nothing of it on
    // and doesn't count as logged in.
    EXPECT_EQ(hear(), Lines{"itself"});
    EXPECT_FALSE(social->isLogIn());
    now->enter("bob");
    // This player has no name, so the line ends after "in as ".
    EXPECT_EQ(hear(), Lines{"in as "}) << "once, to who has listened since before";
    EXPECT_EQ(social->socialNetworkTag(), "vk");

    SocialClientFactory factory(before, {{"vk", before}});
    // Takes the place of the client that was registered for the same tag.
    factory.addClient("vk", now);
    EXPECT_EQ(factory.getClient("vk"), now);
    // Tags are compared with their case, and an unknown or empty one gets the default client.
    for (auto* tag : {"", "VK", "ok"}) EXPECT_EQ(factory.getClient(tag), before) << tag;
}

TEST_F(SocialNetworkTest, aMessageHasReachedThoseWhomTheNetworkNames) {
    logIn();
    SocialUsers friends = *social->getCachedFriends(FriendsType::InAppFriends);
    std::string results;
    // Notes how many results came and the ids of those whom the message reached, so "2: greta" are
    // two results with one success.
    auto note = [&](const UserActionResults& all) {
        results = std::to_string(all.size()) + ":";
        for (auto& [user, hasGot] : all) results += hasGot ? " " + user->id() : "";
    };
    social->friendsInviteComplete().add(note);
    social->notificationSent().add(note);
    social->inviteFriends(friends, "Come and play!");
    hear();
    EXPECT_EQ(results, "2: greta") << "and not Mila";
    ASSERT_EQ(network.sent.size(), 1u);
    // Both friends were addressed in one message. Who has got it is taken from the network's
    // answer and not from this list.
    EXPECT_EQ(network.sent[0].to, (Lines{"mila", "greta"}));
    network.requestAnswer = {.error = "Cancelled", .isCancelled = true};
    social->sendNotification(friends, "Greta, help!");
    hear();
    // A cancelled dialogue still gives a result for each friend, and none of them is a success.
    EXPECT_EQ(results, "2:");
    // Neither an empty list of friends nor an empty text may reach the kit, so the count stays at
    // the two messages from before.
    social->inviteFriends({}, "Come and play!"); // that isn't everybody
    social->inviteFriends(friends, "");
    hear();
    EXPECT_EQ(network.sent.size(), 2u);
}

TEST_F(SocialNetworkTest, tellsOnThePlayersPageWhatItMay) {
    // An optional keeps "no answer yet" apart from "no". Taking the value out with exchange makes
    // sure that the next check doesn't see an old one.
    std::optional<bool> isTold;
    social->postToUserPageFinished().add([&](bool is) { isTold = is; });
    social->postToUserPage({"restore", {}, {}});
    // No frame has passed, so the refusal comes within the call.
    EXPECT_EQ(std::exchange(isTold, {}), false) << "nobody is logged in";
    logIn();
    network.things["me/nearly:restore"] = R"({"id": "12"})";
    social->postToUserPage({"restore", {}, {}});
    hear();
    EXPECT_EQ(std::exchange(isTold, {}), true);
    EXPECT_TRUE(std::ranges::count(network.who->permissions, "publish_actions")) << "the player was asked";
    // The kit has no reply for this story, and the failed post has to be told as well.
    social->postToUserPage({"sink", {}, {}});
    hear();
    EXPECT_EQ(isTold, false);
}

TEST_F(SocialNetworkTest, peopleAreLookedUpByTheirIds) {
    logIn();
    network.things["rosa"] = R"({"id": "rosa", "name": "Rosa"})";
    std::string found;
    auto note = [&](const UserActionResults& all) {
        found.clear();
        for (auto& [user, isKnown] : all) found += user->id() + (isKnown ? "=" + user->name() + " " : "? ");
    };
    social->getUserInfo({"mila", "greta"}, note);
    // Both are in the loaded lists, so the callback runs within the call, before any frame.
    EXPECT_EQ(found, "mila= greta= ") << "known ones at once";
    social->getUserInfo({"nobody", "rosa", "greta"}, note);
    hear();
    // One unknown, one to be fetched and one known person give a single answer, in the order in
    // which they were asked for. Who isn't found is in it too, marked as unknown.
    EXPECT_EQ(found, "nobody? rosa=Rosa greta= ");
}

TEST_F(SocialNetworkTest, strangePeopleAreShownSensiblyOrLeftOut) {
    // One entry has no id and one is a text instead of an object, so both are left out. The id "a"
    // comes twice, and the first entry stays.
    network.things["me/friends"] =
        R"({"data": [{"name": "Nobody"}, "text", {"id": "a", "name": "<b>A\nB</b> < C"},
        {"id": "a", "name": "A twin"}, {"id": "b", "name": ")" +
        std::string(10000, 'x') + R"("}]})";
    logIn();
    auto friends = *social->getCachedFriends(FriendsType::InAppFriends);
    ASSERT_EQ(friends.size(), 2u);
    // The tags and the lone "<" are gone, the line break has become a space, and several spaces in
    // a row are one.
    EXPECT_EQ(friends[0]->name(), "A B C");
    // Of 10000 letters the first 16 are kept.
    EXPECT_EQ(friends[1]->name(), std::string(16, 'x'));
}

}
