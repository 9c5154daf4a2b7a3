/*
 * Follows links from the device to the gift: the id is cut out, the server is asked what is behind
 * it, the link waits in the prefs, an action is offered, and the server hears that the id is used.
 * The server here is a function that answers by address and writes each question and mark into a
 * list. A restart of the game is a new manager over the same prefs. Two short tests at the end try
 * the stub receiver and the decryptor alone.
 */
#include "outreach/links/DeepLinksManager.h"

#include "core/ports/IAuthorizationServerApi.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/libs/Web.h"
#include "net/FMServerApiManager.h"
#include "outreach/spare/DeepLinkDecryptor.h"
#include "outreach/spare/StubNativeDeepLinkReceiver.h"
#include "tests/goods/products/Sales.h"

namespace game {

// A player to whom links lead, and a server that says what is behind them.
class DeepLinksTest : public Sales {
protected:
    static constexpr const char* gift =
        R"({"typeOf": "gift", "modifications": [{"resource": "gold", "count": "100"}]})";

    DeepLinksTest() {
        Web::answer([this](const WebRequest& request) -> WebAnswer {
            const std::string& url = request.url();
            // Status 0 stands for a missing network. It returns before anything is written down,
            // so attempts made offline don't show up in the list.
            if (!isOnline) return {.status = 0};
            if (url.ends_with("/auth")) return {200, R"({"token": "a", "userId": 5})"};
            size_t path = url.find("/deeplink/");
            if (path == url.npos) return {200, "{}"};
            std::string id = url.substr(url.rfind('/') + 1);
            // "/deeplink/" has ten characters, so this is the first one after it: a colon asks
            // what an id means, anything else reports it as used.
            bool isQuestion = url[path + 10] == ':';
            asked.push_back((isQuestion ? "what is " : "used ") + id);
            if (isQuestion) return {200, behind[id]};
            // An empty body plays a lost confirmation: although the status is 200, the manager
            // must not take the mark as heard.
            return {200, isMarkLost ? "" : "{\"id\": \"" + id + "\"}"};
        });
        start();
    }
    ~DeepLinksTest() override {
        // The answering function holds a pointer to this fixture and must go before it does. The
        // pending link is shared too and would reach the next test.
        Web::answer({});
        Sdk::identity().pendingLink.clear();
    }
    void start() { // of the game, on the same device
        // The old manager goes first, so that two of them never work on the same saved links.
        links.reset();
        auto servers = std::make_shared<FMServerApiManager>("http://game", "phone");
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        // The login precedes the manager, whose questions go through the servers registered here.
        servers->getServerApi<IAuthorizationServerApi>()->login(false);
        links = std::make_shared<DeepLinksManager>();
        links->make();
        links->onDataLoaded();
        game.seconds(1);
    }
    void touch(const std::string& link) {
        Sdk::identity().pendingLink = link;
        // With an empty link this is a mere look, as when the player returns to the game without
        // having touched anything.
        links->checkForNewDeepLinks();
        game.seconds(1);
    }
    // The saved list as JSON text; "{}" means that no link is waiting.
    static std::string waiting() { return Prefs::getText(DeepLinksManager::waitingLinksPref); }

    bool isOnline = true, isMarkLost = false;
    std::map<std::string, std::string> behind{{"welcome", gift}};
    std::vector<std::string> asked;
    std::shared_ptr<DeepLinksManager> links;
};

TEST_F(DeepLinksTest, anIdIsTheLastPartOfALinkAndHarmless) {
    const std::string longest(64, 'a');
    // The id follows "id=" in the last part of the link, and a query is cut off first:
    // "id=calm_sea-2?from=a/letter=1" gives "calm_sea-2" despite the slash and the equals sign
    // behind the question mark. 64 characters are still an id, 65 give an empty one, and so do a
    // second equals sign, dots, a percent sign and a text without a scheme.
    for (auto& [link, id] :
         std::map<std::string, std::string>{{"olvexlinkfb://id=welcome", "welcome"},
                                            {"olvexlinkfb://id=calm_sea-2?from=a/letter=1", "calm_sea-2"},
                                            {"https://game.example/links/id=welcome", "welcome"},
                                            {"olvexlinkfb://id=" + longest, longest},
                                            {"olvexlinkfb://id=" + longest + "a", ""},
                                            {"olvexlinkfb://id=" + std::string(10'000, 'a'), ""},
                                            {"olvexlinkfb://welcome", ""},
                                            {"olvexlinkfb://id=a=b", ""},
                                            {"olvexlinkfb://id=", ""},
                                            {"olvexlinkfb://id=../../me", ""},
                                            {"olvexlinkfb://id=a%2fb", ""},
                                            {"../../me", ""},
                                            {"id=welcome", ""}})
        EXPECT_EQ(DeepLinksManager::parseDeepLinkString(DeepLinksManager::getEncryptedLinkPart(link)), id)
            << link.substr(0, 100);
}

TEST_F(DeepLinksTest, whatLeadsToNothingLeavesNothingBehind) {
    // Each answer fails in its own way: already used, without a type, of an unknown type, a list
    // in place of an object, without contents, with fields of the wrong kind, and with entries
    // none of which can be given. None may throw, offer an action or stay in the list.
    behind = {{"used", R"({"typeOf": "gift", "used": "yes", "modifications": []})"},
              {"unknown", "{}"},
              {"newer", R"({"typeOf": "playNow"})"},
              {"list", R"([{"typeOf": "gift"}])"},
              {"empty", R"({"typeOf": "gift"})"},
              {"wrong", R"({"typeOf": {"a": 1}, "modifications": 7})"},
              {"strange", R"({"typeOf": "gift", "popup": [], "modifications": [1, {"resource": "gold"},
                  {"resource": "gold", "count": "many"}, {"resource": "rubies", "count": "5"}]})"}};
    for (auto& [id, answer] : behind) {
        touch("olvexlinkfb://id=" + id);
        EXPECT_EQ(asked.back(), "what is " + id);
        EXPECT_FALSE(links->getAvailableDeepLink()) << id;
        EXPECT_EQ(waiting(), "{}") << id;
    }
    size_t questions = asked.size();
    touch("../../me");
    touch("olvexlinkfb://id=" + std::string(10'000, 'a'));
    // An unusable id is dropped before the server is asked, so the number of questions stays the
    // same.
    EXPECT_EQ(asked.size(), questions);
}

TEST_F(DeepLinksTest, withoutANetworkALinkWaitsAlsoForTheNextStart) {
    isOnline = false;
    start();
    touch("olvexlinkfb://id=welcome");
    touch("");
    EXPECT_FALSE(links->getAvailableDeepLink());
    start();
    EXPECT_FALSE(links->getAvailableDeepLink());
    EXPECT_TRUE(asked.empty());
    isOnline = true;
    // No new look is made here; within these two minutes the manager has to try again by itself.
    game.seconds(120);
    EXPECT_TRUE(links->getAvailableDeepLink());
    start(); // nobody has taken it
    EXPECT_TRUE(links->getAvailableDeepLink());
}

TEST_F(DeepLinksTest, aLinkThatComesSeveralTimesIsOneGift) {
    // The query isn't part of the id, so the second link equals the first, and the third touch
    // brings no link at all. One question is enough for the three.
    for (auto* link : {"olvexlinkfb://id=welcome", "olvexlinkfb://id=welcome?again=1", ""}) touch(link);
    EXPECT_EQ(links->getDeepLinks().size(), 1u);
    EXPECT_EQ(asked.size(), 1u);
}

TEST_F(DeepLinksTest, eachOfSeveralLinksArrivesThatWereTouchedWhileTheGameLayInTheBackground) {
    for (std::string id : {"welcome", "crate", "shell"}) {
        behind[id] = gift;
        // The links are laid down in the data folder, and no look is taken until all three are
        // there. The single check below must then ask about them in the order of the clicks.
        EXPECT_TRUE(IdentitySdk::handOver("olvexlinkfb://id=" + id, Device::dataFolder()));
    }
    links->checkForNewDeepLinks();
    game.seconds(1);
    EXPECT_EQ(asked, (std::vector<std::string>{"what is welcome", "what is crate", "what is shell"}));
    EXPECT_EQ(Sdk::identity().takePendingLink(), "");
}

TEST_F(DeepLinksTest, whatThePlayerHasIsToldToTheServerUntilItHasHeard) {
    isMarkLost = true;
    // This entry says that the player already has the gift. The link then offers nothing, but its
    // use is still reported.
    D::i<IPersistentPrefs>()->setInt("link.welcome", 1); // on another device
    touch("olvexlinkfb://id=welcome");
    EXPECT_FALSE(links->getAvailableDeepLink());
    EXPECT_EQ(asked, (std::vector<std::string>{"what is welcome", "used welcome"}));
    isMarkLost = false;
    start();
    // Two requests before the restart and two after it: the lost mark kept the link waiting, so
    // the new start took it up again.
    EXPECT_EQ(asked.size(), 4u);
    EXPECT_EQ(waiting(), "{}");
}

TEST_F(DeepLinksTest, aWindowOfAnotherKindGivesNothingAndHoldsUpNothing) {
    touch("olvexlinkfb://id=welcome");
    int ends = 0;
    auto action = links->getAvailableDeepLink();
    ASSERT_TRUE(action);
    // No window opens for this action, yet its end must be called exactly once, or whoever waits
    // for it would be stuck.
    links->tryExecuteDeepLinkAction(action, [&] { ++ends; });
    game.frames(2);
    EXPECT_EQ(ends, 1);
    EXPECT_TRUE(popups->names().empty());
    EXPECT_FALSE(links->hasActiveAction());
    links->checkForNewDeepLinks();
    game.seconds(1);
    EXPECT_FALSE(links->getAvailableDeepLink()) << "not again by itself";
    // The gift holds 100 gold, so 200 here would mean that it was given without its window.
    EXPECT_EQ(has("gold"), 100);
    touch("olvexlinkfb://id=welcome");
    EXPECT_TRUE(links->getAvailableDeepLink()) << "each click counts";
}

TEST(DeepLinkReceiverTest, theOneForTryingOutMakesALinkOfAnId) {
    StubNativeDeepLinkReceiver receiver;
    int looks = 0;
    receiver.deepLinkChecked.add([&] { ++looks; });
    receiver.debugSetDeepLinkId("crate");
    receiver.checkForNewDeepLink();
    auto part = DeepLinksManager::getEncryptedLinkPart(receiver.lastReceivedDeepLink());
    // The stub's link goes through the same two steps as a real one, so its form has to fit the
    // parser.
    EXPECT_EQ(DeepLinksManager::parseDeepLinkString(part), "crate");
    EXPECT_EQ(looks, 1);
}

TEST(DeepLinkDecryptorTest, readsWhatWasHiddenWithTheSameKey) {
    // A blank is 0x20, the distance from "A" (0x41) to "a" (0x61). The key has two characters and
    // the text three, so the key has to be repeated.
    auto plain = DeepLinkDecryptor("  ").decrypt("QUJD"); // "ABC", whose letters a blank makes small
    ASSERT_TRUE(plain);
    EXPECT_EQ(plain->text, "abc");
    EXPECT_EQ(plain->hash, "A9993E364706816ABA3E25717850C26C9CD0D89D");
    // A text that can't be decoded gives an empty result, while an empty key is refused as early
    // as the constructor.
    EXPECT_FALSE(DeepLinkDecryptor("key").decrypt("?"));
    EXPECT_THROW(DeepLinkDecryptor(""), Error);
}

}
