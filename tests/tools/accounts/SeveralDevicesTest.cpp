// The whole game on several devices of one player.
#include "core/eventbus/GameEvents.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/TimeUtils.h"
#include "data/Events.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/resources/BaseResourcesController.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/UserDataBinder.h"
#include "engine/scene/Scenes.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/save/IsoModel.h"
#include "lobby/save/IsoModelUserData.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tests/support/GameServer.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Runs the whole game on a data folder of its own, against a server that lives in the test. The
// fixture first wins two levels on a phone, waits until they are sent and closes it, so each test
// begins with a server that is ahead of an empty tablet. The game's services are reached globally,
// which is why one Device has to be gone before the next is made; its folder keeps what it stored.
// Tests hold back the news with a fault of the server and let it in by pausing and resuming the
// game.
class Device {
public:
    Device(const std::filesystem::path& data, const GameServer& server) : game(options(data)) {
        // Has to come before the scene is loaded, so that the game that starts there already
        // speaks to this server.
        CustomBuildSettings::instance()->releaseServers.serverUrl = server.url();
        Scenes::load("Preloader");
        until(LobbyScreen::isThere);
        game.frames(1);
    }
    // The assertion leaves only this method, not the test, which goes on with the failure noted.
    // It also needs a function that returns nothing, so the constructor can wait through this one
    // but couldn't assert by itself.
    template<class Condition> void until(Condition isDone) { ASSERT_TRUE(waitFor(game, isDone)); }
    std::string nextLevel() { return LobbyScreen::nextLevel(); }
    int lives() { return D::i<BaseResourcesController>()->getResourceUserData("life")->value(); }

    TestGame game;

private:
    // The folder is what tells one device from another: who passes the same one again gets the
    // same device, with all that it had stored.
    static Options options(const std::filesystem::path& data) {
        Options options = TestGame::withContent();
        options.network = true;
        options.data = data;
        return options;
    }
};

class SeveralDevicesTest : public testing::Test {
protected:
    void SetUp() override {
        Device phone(folder / "phone", server);
        EXPECT_EQ(phone.nextLevel(), "Play 1");
        auto userData = Player::data();
        // The levels are written straight into the player's data, without being played; for the
        // server it is the same kind of change.
        for (const char* level : {"1", "2"})
            userData->applyUDModifications({UDModification::createUDModification<LvlModel>(
                level, "state", {.value = LvlUserData::LVL_STATE_COMPLETED})});
        bool isSent = false;
        // The event can also come while something is still unsent, so its argument decides and not
        // the event itself. Without this wait the phone could close before the server knows of the
        // levels.
        userData->modificationsSyncCompleted().add([&](bool isAllSent) { isSent = isAllSent; });
        phone.until([&] { return isSent; });
    }
    void TearDown() override { std::filesystem::remove_all(folder); }

    GameServer server;
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("devices-" + std::to_string(getpid()));
};

TEST_F(SeveralDevicesTest, levelsThatWereWonOnOneAreOpenOnTheOther) {
    Device tablet(folder / "tablet", server);
    EXPECT_EQ(tablet.nextLevel(), "Play 1") << "nobody waits for the server";
    int lobbies = 0;
    // Added when the first lobby is already there, so that only openings after it are counted.
    Scenes::loaded.add([&](const std::string& scene) { lobbies += scene == "Lobby"; });
    // The level alone wouldn't do, as the point is that the lobby has opened anew to show it.
    tablet.until([&] { return lobbies && tablet.nextLevel() == "Play 3"; });
    EXPECT_LE(tablet.lives(), 6) << "not those of both";
    // Leaves time for a second opening, which would otherwise come after the test has looked.
    tablet.game.seconds(2);
    EXPECT_EQ(lobbies, 1) << "it opens anew once";
}

TEST_F(SeveralDevicesTest, whoComesBackToTheGameSeesWhatTheOtherDid) {
    // With the server failing from the start the tablet can't learn of the phone's levels when it
    // opens, so they have to come with the return to the game.
    server.fault = GameServer::Fault::ErrorStatus;
    Device tablet(folder / "tablet", server);
    EXPECT_EQ(tablet.nextLevel(), "Play 1");
    server.fault = GameServer::Fault::None;
    tablet.game.pause();
    // 600 seconds pass for the game while it is away, without the test waiting for them.
    tablet.game.resume(600);
    tablet.until([&] { return tablet.nextLevel() == "Play 3"; });
    EXPECT_LE(tablet.lives(), 6) << "there is no room for more";
}

// Who has only opened the other device has done nothing there.
TEST_F(SeveralDevicesTest, whereSomebodyStandsOnTheOtherIsNoNews) {
    int news = 0;
    Device tablet(folder / "tablet", server);
    auto userData = Player::data();
    // The phone's levels are real news, so they have to be in before the counting begins;
    // otherwise they could be counted together with the captain's step.
    tablet.until([&] { return tablet.nextLevel() == "Play 3" && !userData->isServerSyncInProgress(); });
    auto captain = D::i<AbstractGEManager>()->getModelManager()->getModel<IsoModel>("captain");
    // Taken from the tablet's own captain, so that the change differs from it in the position
    // alone.
    JSONNode data = captain->isoUserData()->json();
    data["pX"] = 3;
    JSONClass change;
    change["device_id"] = "phone";
    change["id"] = 1001;
    change["model_name"] = "captain";
    change["model_type"] = "IsoObjects";
    change["field_name"] = "data";
    // The text is sent in quotes of its own, along with the mark below that it is a string.
    change["field_value"] = "'" + data.toString() + "'";
    change["field_delta"] = "";
    // An hour ahead, so that it is later than anything the tablet has written about its captain
    // and isn't dropped as older.
    change["apply_time"] = TimeUtils::getUnixTimeStamp() + 3600;
    change["is_string"] = true;
    server.add(change);
    subscribe<ProgressReceived>(Action<>([&] { ++news; }));
    tablet.game.pause();
    tablet.game.resume(600);
    // First the change has to have arrived and then the sync has to be over; before that, no news
    // would prove nothing.
    tablet.until([&] { return captain->isoUserData()->json()["pX"].asInt() == 3; });
    tablet.until([&] { return !userData->isServerSyncInProgress(); });
    EXPECT_EQ(news, 0);
}

TEST_F(SeveralDevicesTest, whoBeginsALevelThenPlaysItAllTheSame) {
    server.fault = GameServer::Fault::ErrorStatus;
    Device tablet(folder / "tablet", server);
    breakOffTalk();
    // Opened while the tablet still knows of no won level, so that the news comes in behind an
    // open window.
    PopupManager::instance()->openPopup(
        LevelTargetsPopup::blueprintName,
        {.opened = LevelTargetsPopup::level(D::i<IGameSceneLoader>()->nextLevel())});
    tablet.game.seconds(1);
    server.fault = GameServer::Fault::None;
    tablet.game.pause();
    tablet.game.resume(600);
    tablet.until([&] { return tablet.nextLevel() == "Play 3"; });
    // Pressed after the news is in. The lobby would like to open anew now, and that must not take
    // the place of the level that was begun.
    PopupManager::instance()->activePopup().as<LevelTargetsPopup>()->onPlayButton();
    tablet.game.seconds(3);
    EXPECT_EQ(Scenes::activeName(), "Level") << "the island opens anew after it";
}

// Each device answers another question, and the tablet does so without having heard of the phone's
// answer. If the answers travelled as one text the later one would wipe out the earlier; here both
// have to be on both devices.
TEST_F(SeveralDevicesTest, whatWasAnsweredOnEachIsKnownOnBoth) {
    auto isSent = [] { return Player::data()->isAllSent(); };
    {
        Device phone(folder / "phone", server);
        DialogueLua::setVariable("Name", "Ilka");
        // Gives the game time to notice the answer; asked at once, it might say that all is sent
        // because it knows of nothing new.
        phone.game.frames(2);
        phone.until(isSent);
    }
    // Keeps the name from the tablet until it has given its own answer.
    server.fault = GameServer::Fault::ErrorStatus;
    {
        Device tablet(folder / "tablet", server);
        DialogueLua::setVariable("usual", "tea"); // later, and knows no name
        tablet.game.frames(2);
        server.fault = GameServer::Fault::None;
        tablet.game.pause();
        tablet.game.resume(600);
        tablet.until([] { return DialogueLua::getVariable("Name") == "Ilka"; });
        EXPECT_EQ(DialogueLua::getVariable("usual"), "tea");
        tablet.until(isSent);
    }
    // The same folder as at the beginning: the name is in it already, and the other answer has to
    // come from the server.
    Device phone(folder / "phone", server);
    phone.until([] { return DialogueLua::getVariable("usual") == "tea"; });
    EXPECT_EQ(DialogueLua::getVariable("Name"), "Ilka");
}

// Which knew one text for all answers: that of the device that has stored it last.
TEST_F(SeveralDevicesTest, whatWasAnsweredInAnOlderGameStaysAndCountsLess) {
    Device phone(folder / "phone", server);
    auto prefs = D::i<PersistentPrefsManager>();
    // Stores a whole story as one text, the way of the older game, and has it taken over as at a
    // start.
    auto start = [&](const char* olderStory) {
        prefs->set("SAVED_GAME", olderStory, true);
        D::i<UserDataBinder>()->processCurrentUserData();
    };
    start(R"(Variable["Name"]="Ilka"; Variable["usual"]="tea"; )");
    // This text knows neither the name nor the drink. Both have to stay all the same, as a missing
    // answer isn't a deleted one.
    start(R"(Variable["theory"]="circles"; )"); // as another device had it
    for (auto [name, answer] : {std::pair("Name", "Ilka"), {"usual", "tea"}, {"theory", "circles"}})
        EXPECT_EQ(DialogueLua::getVariable(name), answer);
    auto earlier = UDModification::createStringUDModification<PersistentPrefModel>(
        "SAVED_GAME:usual", PersistentPrefUserData::dataFieldName, R"(Variable["usual"]="juice"; )");
    // A week older than the text with "tea", which was stored a moment ago. An answer that has an
    // entry of its own still wins over the older game's text, so "juice" is expected.
    earlier->applyTime = TimeUtils::getUnixTimeStamp() - 7 * TimeUtils::daySeconds;
    // The time has to be taken from the modification, or the change would count as made now and
    // prove nothing about older ones.
    Player::data()->applyUDModifications({earlier}, {.serverSync = true, .timestampFromModification = true});
    D::i<UserDataBinder>()->processCurrentUserData();
    EXPECT_EQ(DialogueLua::getVariable("usual"), "juice");
}

TEST_F(SeveralDevicesTest, livesThatGrewOnOneDontGrowAgainOnTheOther) {
    Device tablet(folder / "tablet", server);
    auto userData = Player::data();
    tablet.until([&] { return tablet.nextLevel() == "Play 3" && !userData->isServerSyncInProgress(); });
    // Makes room, since lives that are full couldn't grow and the test would see nothing.
    D::i<BaseResourcesController>()->increaseResourceValue("life", -4);
    int start = TimeUtils::getUnixTimeStamp(), before = tablet.lives();
    tablet.game.pause();
    // Puts a change on the server as if the phone had sent it, either with a new value or with a
    // delta to what is there; the other one stays empty.
    auto grow = [&](int id, const char* field, const char* value, const char* delta) {
        JSONClass change;
        change["device_id"] = "phone";
        change["id"] = id;
        change["model_name"] = "life";
        change["model_type"] = "Resources";
        change["field_name"] = field;
        change["field_value"] = value;
        change["field_delta"] = delta;
        change["apply_time"] = start + 3600;
        server.add(change);
    };
    // In that hour the phone has got two lives and has moved the start of the waiting for the next
    // one to its end. Both belong together: the second tells the tablet that the hour is used up.
    grow(1001, "count", "", "2");
    grow(1002, "last_restore_start_time", Text::toText(start + 3600).c_str(), "");
    // The tablet returns 100 seconds after that new start. Counted from its own old start it would
    // be 3700 seconds, and it would add lives for an hour that the phone has already had.
    tablet.game.resume(3700);
    tablet.until([&] { return tablet.lives() > before; });
    // Lives that the tablet adds by itself may come a little after those from the server, so it
    // gets some frames to do so before the sum is checked.
    tablet.game.frames(5);
    EXPECT_EQ(tablet.lives(), before + 2);
}

}
