// What the whole game plans, and the gold for who comes back.
#include "core/files/FileWriter.h"
#include "data/entities/Player.h"
#include "data/wipe/Wipe.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/scenarios/Visit.h"
#include "net/BaseServerApiManager.h"
#include "outreach/reminders/NotificationExpiredAwardAction.h"
#include "outreach/reminders/ServerNotificationUpdater.h"
#include "tests/support/EventPlay.h"
#include "tests/support/PlannedReminder.h"

namespace game {

// Tests here run the game with EventPlay on one folder and read its plan back from disk. The
// folder lasts as long as the fixture, so several EventPlays in one test continue the same saved
// game.
class RemindersInGameTest : public testing::Test {
protected:
    ~RemindersInGameTest() override { std::filesystem::remove_all(folder); }

    // Reads the file afresh at each call, so a test sees what was last written and not what the
    // game holds in memory. A missing file counts as an empty plan.
    static std::set<int> planned() {
        std::set<int> ids;
        auto file = FileWriter::read(Device::dataFolder() / "reminders.json").value_or("[]");
        for (auto& one : JSONNode::parse(file).childs()) ids.insert(one["id"].asInt());
        return ids;
    }
    // The file knows reminders by number, so the name is turned into its id; it must be one the
    // manager has.
    static bool isPlanned(const char* name) {
        return planned().contains(D::i<INotificationManager>()->getNotification(name)->id);
    }
    static int gold() { return PlayerWallet::of("gold")->value(); }
    static void earnGift() {
        D::i<IPersistentPrefs>()->setInt(NotificationExpiredAwardAction::levelWonKey, 1);
    }

    const std::filesystem::path folder = testing::TempDir() + "reminders-" + std::to_string(getpid());
};

TEST_F(RemindersInGameTest, eachDayLivesAndWhatIsBuiltArePlanned) {
    EventPlay play(folder, "2027-02-03 12:00");
    for (auto* name : {"1day", "2day", "3day"}) EXPECT_TRUE(isPlanned(name)) << name;
    EXPECT_FALSE(isPlanned("lives_restored"));
    auto lives = PlayerWallet::of("life");
    // Changes the lives through a modification that may not wait, then plays one second so that
    // the plan on disk can follow before it is read.
    auto change = [&](int delta) {
        Player::data()->applyUDModifications(lives->createModificationByValue(delta), {.mayWait = false});
        play.engine.seconds(1);
    };
    change(-3);
    EXPECT_TRUE(isPlanned("lives_restored"));
    change(3);
    EXPECT_FALSE(isPlanned("lives_restored"));

    S::di<IsoFieldController>()->buildIsoStaticState(IslandPlayer::thing("hut"), "sea", -1, {});
    play.engine.seconds(5);
    EXPECT_TRUE(isPlanned("hut"));
    play.engine.seconds(60);
    EXPECT_FALSE(isPlanned("hut")) << "the player sees it";

    D::i<SimpleNotificationManager>()->setNotificationOn(false);
    EXPECT_EQ(planned(), std::set<int>());
    D::i<SimpleNotificationManager>()->setNotificationOn(true);
    EXPECT_TRUE(isPlanned("1day"));
}

// Answers with what another device has chosen.
struct ServerOfReminders : NotificationServerApi {
    ServerOfReminders() : NotificationServerApi("", nullptr) {}
    // A request is noted before it is answered, even offline. Offline neither success nor an error
    // is called back, so the sender is left waiting. Without data it is taken as a question and
    // gets answer; with data it gets an empty node.
    void sendAuthorizedRequest(const std::string& route, RequestType, ServerApiCallbacks callbacks,
                               const std::string& data, double) override {
        asked.push_back(route + data);
        if (isOnline) callbacks.success(data.empty() ? JSONNode::parse(answer) : JSONNode());
    }
    bool isOnline = true;
    std::string answer = R"({"provider": "local", "local": "False"})";
    std::vector<std::string> asked;
};

TEST_F(RemindersInGameTest, theServerKnowsWhatThePlayerHasSwitched) {
    EventPlay play(folder, "2027-02-03 12:00");
    auto server = std::make_shared<ServerOfReminders>();
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(server);
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    auto updater = SceneNode::create("Updater")->add<ServerNotificationUpdater>();
    play.engine.frames(3);
    auto manager = D::i<SimpleNotificationManager>();
    EXPECT_FALSE(manager->notificationOn());
    EXPECT_EQ(server->asked, std::vector<std::string>{"/mobile/notifications"}) << "nothing is sent back";
    manager->setNotificationOn(true);
    // The second call changes nothing and must not send: one question at the start and one change
    // make 2 requests.
    manager->setNotificationOn(true);
    EXPECT_EQ(server->asked.size(), 2u);
    EXPECT_EQ(server->asked.back(), R"(/mobile/notifications{"local":"True"})");
    // A provider that isn't local moves the reminders away from the device, so its own plan has to
    // be empty and stay so after a pause.
    updater->applySettingsFromServer(JSONNode::parse(R"({"provider": "gull post"})"));
    EXPECT_EQ(manager->notificationsProvider(), NotificationsProviderType::Remote);
    EXPECT_EQ(planned(), std::set<int>());
    play.engine.pause();
    play.engine.resume(3600);
    EXPECT_EQ(planned(), std::set<int>()) << "also after a return";
}

TEST_F(RemindersInGameTest, whatIsSwitchedWithoutANetworkStaysSo) {
    EventPlay play(folder, "2027-02-03 12:00");
    auto server = std::make_shared<ServerOfReminders>();
    server->answer = R"({"provider": "local", "local": "True"})"; // which it has yet to unlearn
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(server);
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    auto manager = D::i<SimpleNotificationManager>();
    auto start = [&](bool isOnline) { // of the game, for who keeps both in step
        server->isOnline = isOnline;
        server->asked.clear();
        auto updater = SceneNode::create("Updater")->add<ServerNotificationUpdater>();
        play.engine.frames(3);
        return updater;
    };
    auto updater = start(false);
    manager->setNotificationOn(false);
    destroy(updater->node());
    play.engine.frames(2);
    // The waiting False goes out as the first request. Had the updater asked first, the answer
    // True would have undone the player's choice.
    updater = start(true);
    EXPECT_FALSE(manager->notificationOn());
    EXPECT_EQ(server->asked.front(), R"(/mobile/notifications{"local":"False"})");
    destroy(updater->node());
    play.engine.frames(2);
    // Nothing is waiting any more, so now the server's True wins. It was True all along, since
    // this server doesn't store what it is sent.
    start(true); // another device has switched them on by now
    EXPECT_TRUE(manager->notificationOn());
}

TEST_F(RemindersInGameTest, noneIsLeftWithTheDeviceWhenThePlayerIsForgotten) {
    struct Desk : NotificationsSdk {};
    // Has to be in place before EventPlay starts the game, which plans then. The reference taken
    // below points into this object.
    Sdk::set(std::unique_ptr<NotificationsSdk>(std::make_unique<Desk>()));
    EventPlay play(folder, "2027-02-03 12:00");
    auto& planned = Sdk::notifications().scheduled;
    EXPECT_FALSE(planned.empty());
    Wipe::runLast({});
    EXPECT_TRUE(planned.empty());
    PlayerWallet::add("life", -3);
    play.engine.seconds(1);
    EXPECT_TRUE(planned.empty()) << "the last window is still open";
    // The Sdk is shared by the whole process, so later tests get a plain one back.
    Sdk::set(std::make_unique<NotificationsSdk>());
}

TEST_F(RemindersInGameTest, whoComesBackFindsGoldOnceForALevelThatWasWon) {
    // Plays one visit on the shared folder and returns the gold that came with a NewAwardPopup, or
    // 0 if none of up to 25 windows paid. Windows are taken one at a time, with the gold read
    // before each, so that other gains don't count.
    auto goldOfVisit = [&](const char* time) {
        EventPlay play(folder, time);
        earnGift(); // which EventPlay has taken back
        Visit::instance()->begin();
        play.visit();
        int gift = 0;
        for (int i = 0; i < 25 && !gift; ++i) {
            int before = gold();
            auto windows = play.windows(1);
            if (!std::ranges::count(windows, "NewAwardPopup")) continue;
            play.engine.seconds(1);
            gift = gold() - before;
            EXPECT_EQ(D::i<IPersistentPrefs>()->getInt(NotificationExpiredAwardAction::levelWonKey, 1), 0);
        }
        earnGift();
        play.engine.seconds(1);
        return gift;
    };
    // The hours away are counted from the visit before: 49 give 30, the next 24 give nothing, and
    // 96 give 60.
    EXPECT_EQ(goldOfVisit("2027-02-03 12:00"), 0);
    EXPECT_EQ(goldOfVisit("2027-02-05 13:00"), 30);
    EXPECT_EQ(goldOfVisit("2027-02-06 13:00"), 0);
    EXPECT_EQ(goldOfVisit("2027-02-10 13:00"), 60);
}

// The phone keeps the game in memory all the time.
TEST_F(RemindersInGameTest, whoNeverClosesTheGameIsCalledBackAndFindsTheGoldToo) {
    EventPlay play(folder, "2027-02-03 12:00");
    auto giftAfter = [&](int hours) {
        earnGift();
        play.engine.pause();
        play.engine.resume(hours * 3600);
        // 1440 minutes, give or take 30, so each return has to plan 1day anew. Without a plan the
        // 0 fails.
        EXPECT_NEAR(minutesUntilReminder("1day").value_or(0), 24 * 60, 30) << "others keep it a little away";
        int before = gold();
        for (int i = 0; i < 25 && gold() == before; ++i) play.windows(1);
        return gold() - before;
    };
    EXPECT_EQ(giftAfter(2), 0);
    EXPECT_EQ(giftAfter(49), 30);
    EXPECT_EQ(giftAfter(24), 0);
    EXPECT_EQ(giftAfter(96), 60);
    // Leaves both marks as if the other device had taken the gift. The comparison needs a
    // std::string, since two char pointers would be compared by address.
    for (auto* pref :
         {"cameBack.2", NotificationExpiredAwardAction::giftsKey}) // as a device that was elsewhere
        D::i<IPersistentPrefs>()->setString(pref, pref == std::string("cameBack.2") ? "" : "1");
    EXPECT_EQ(giftAfter(96), 0) << "the other one has had it";
}

TEST_F(RemindersInGameTest, theGoldThatAnotherDeviceHasJustGivenDoesntComeAgain) {
    EventPlay play(folder, "2027-02-03 12:00");
    earnGift();
    play.engine.pause();
    play.engine.resume(96 * 3600);
    // Half a second lets the game notice the return, but no window has been opened yet. Without
    // the marks 96 hours would be worth 60.
    play.engine.seconds(0.5);
    auto prefs = D::i<IPersistentPrefs>(); // the server's answer comes now
    for (auto* pref : {"cameBack.1", NotificationExpiredAwardAction::giftsKey}) prefs->setInt(pref, 1);
    int before = gold();
    EXPECT_EQ(std::ranges::count(play.windows(25), "NewAwardPopup"), 0);
    play.visit();
    play.engine.pause();
    play.engine.resume(3600);
    EXPECT_EQ(std::ranges::count(play.windows(25), "NewAwardPopup"), 0) << "nobody was away since then";
    EXPECT_EQ(gold(), before);
}

}
