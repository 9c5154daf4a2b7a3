// A moment of the game is kept, played on and brought back: the game as it ships, with scripts/server.py.
#include "core/ports/IServerApiManager.h"
#include "core/ports/Toast.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/settings/DeviceIDHelper.h"
#include "data/entities/Player.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "main/Workshop.h"
#include "net/CommonAuthorizationServerApi.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/QuietShop.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/player/AppDataProcessor.h"
#include "tools/debug/player/ApplyModificationList.h"

#include <unistd.h>

namespace game {

// Every start() is a new launch of the game on the same player folder and against the same server.
// So whatever a later launch shows has come from the disk or from the server, not from memory.
class KeptMomentTest : public testing::Test {
protected:
    ~KeptMomentTest() override {
        // The game ends before the server is asked, so that complaints about its last requests are
        // heard too.
        game.reset();
        EXPECT_EQ(server.complaints(), "");
    }
    void start() {
        // The old game must be gone before a new one opens the same folder.
        game.reset();
        Options options = TestGame::withContent();
        options.network = true;
        options.data = root / "player";
        game = std::make_unique<TestGame>(options);
        Workshop::find()->open();
        Device::facts().online = true;
        auto build = CustomBuildSettings::instance();
        // Both lists lead to the local server, so the profile doesn't matter. They are set before
        // the Preloader scene begins to load.
        build->debugServers = build->releaseServers = ServersDescription::allAt(server.url());
        Scenes::load("Preloader");
        until([] {
            hearFirstTalk();
            return LobbyScreen::isThere();
        });
        leaveOffersAlone();
        breakOffTalk();
        until([] {
            auto session = serverApi<CommonAuthorizationServerApi>();
            return session && session->currentSessionState() == SessionState::Opened;
        });
        game->seconds(1);
        // Only now do both sides agree; without this wait a test would begin with changes still on
        // their way.
        until([] { return player()->isAllSent() && !player()->isServerSyncInProgress(); });
    }
    // The default argument takes the line of the caller, so a wait that fails names its place in
    // the test. The assertion leaves only this function, and the caller goes on.
    template<class Condition> void until(Condition isDone, int line = __builtin_LINE()) {
        ASSERT_TRUE(waitFor(*game, isDone)) << "line " << line;
    }
    static std::shared_ptr<AbstractGEUserDataManager> player() { return Player::data(); }
    // All in one text, so one comparison covers everything and a failure prints it. The kind
    // stands beside each setting, so that a number brought back as text would show.
    static std::string possessions() {
        std::string text = "next level " + LobbyScreen::nextLevel();
        for (const char* name : {"gold", "rum", "boostHammer"})
            text += Text::format(", {0} {1}", name, PlayerWallet::of(name)->balance());
        for (const char* pref : {"BombTutorial", "ComboTutorial", "InstallDate", "sound"})
            text += Text::format(", {0} {1} {2}", pref, int(Prefs::kind(pref)), Prefs::getText(pref));
        return text;
    }
    // Half a second gets the acts going; those that take longer are awaited by the caller with
    // until().
    void act(const std::string& text) {
        ToolHand::doActs(text);
        game->seconds(0.5);
    }

    // The order of these members counts: root refers into folder, the server works inside root,
    // and all three must outlive the game.
    TestFolder folder{"kept_moment"};
    const std::filesystem::path& root = folder.path;
    ServerProgram server{root / "server"};
    std::unique_ptr<TestGame> game;
};

TEST_F(KeptMomentTest, allIsAsItWasAlsoForTheServer) {
    start();
    act("win 2; add gold 70");
    until([] { return PlayerWallet::of("gold")->balance() == 370 && LobbyScreen::isThere(); });
    Prefs::setInt("ComboTutorial", 1);
    std::string before = possessions(), device = DeviceIDHelper::get();
    act("keep 'before the party'");

    act("win 1; add gold 500; add boostHammer 3");
    until([] { return PlayerWallet::of("boostHammer")->balance() == 3 && LobbyScreen::isThere(); });
    Prefs::setInt("BombTutorial", 1);
    // The server must know of the later wins and goods before the restore; otherwise it would have
    // nothing to bring back, and the test would prove little.
    until([] { return player()->isAllSent(); });
    EXPECT_NE(possessions(), before);
    act("restore 'before the party'");

    // The second launch shows that the first one, which talked to the server, hasn't spoiled the
    // restored state.
    for (int run : {1, 2}) {
        start();
        EXPECT_EQ(possessions(), before) << "run " << run;
        EXPECT_NE(DeviceIDHelper::get(), device) << "the server would bring back what came later";
    }
}

TEST_F(KeptMomentTest, pastedChangesCountAsThoseOfThisDevice) {
    start();
    // Writes one change as JSON, made by the device "another". The doubled braces are how the
    // format spells a single one.
    auto change = [](const char* resource, int delta) {
        return Text::format(
            R"({{"device_id":"another","id":900,"model_name":"{0}","model_type":"Resources","field_name":"count","field_value":"","field_delta":"{1}","apply_time":5,"is_string":false}})",
            resource, delta);
    };
    auto node = SceneNode::create("Tool");
    auto tool = node->add<ApplyModificationList>();
    tool->modJsonInputField = SceneNode::create("Json", node)->add<InputField>();
    tool->modDeviceIdToggle = SceneNode::create("Own", node)->add<Toggle>();
    tool->modDeviceIdToggle->setOn(true);
    int gold = PlayerWallet::of("gold")->balance(), stars = PlayerWallet::of("rum")->balance();
    // The first text holds two changes with a space and a line break between them. The other two
    // can't be read as changes and must do nothing, so gold rises by 7 and not by 12.
    for (auto& text :
         {change("gold", 7) + " \n" + change("rum", 2), std::string("gold 5"), std::string("]}")}) {
        tool->modJsonInputField->setText(text);
        tool->applyModification();
    }
    EXPECT_EQ(PlayerWallet::of("gold")->balance(), gold + 7);
    EXPECT_EQ(PlayerWallet::of("rum")->balance(), stars + 2);
}

}
