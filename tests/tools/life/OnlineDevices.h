// The game as it ships on devices of players who have accounts, with scripts/server.py.
#pragma once

#include "core/ports/IServerApiManager.h"
#include "core/ports/ISocialNetworkService.h"
#include "core/settings/CustomBuildSettings.h"
#include "dialogue/database/QuestLog.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "live/bonuses/BonusManager.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/tournaments/core/TournamentsManager.h"
#include "net/CommonAuthorizationServerApi.h"
#include "social/bottle/BottlePost.h"
#include "tests/support/Buyer.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/QuietShop.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/WaitFor.h"
#include "tests/tools/life/PlayedGame.h"
#include "ui/popups/PopupManager.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Runs the shipped game against a local server program, one device at a time. start() gives each
// device name its own data folder, so a name used again continues with its old save, while the
// server lives through the whole test. The helpers poll through until(), which runs the game while
// it waits. A test usually calls start(), then connect(), and then plays; the destructor ends the
// game and fails the test if the server has complained.
class OnlineDevices : public testing::Test {
protected:
    // The game is closed before the server is asked, so that complaints about its last requests
    // count too. The members are still alive in this body.
    ~OnlineDevices() override {
        end();
        EXPECT_EQ(server.complaints(), "");
    }
    // The game goes first, so that nothing still runs on the SocialSdk that is replaced, and the
    // next device begins with a fresh one.
    void end() {
        game.reset();
        Sdk::set(std::make_unique<SocialSdk>());
    }
    void start(const char* device = "phone") {
        end();
        Options options = TestGame::withContent();
        options.network = true;
        options.data = root / device;
        game = std::make_unique<TestGame>(options);
        Device::facts().online = true;
        auto build = CustomBuildSettings::instance();
        // Both sets of servers point to the local program before the Preloader is loaded, so the
        // start finds them in place.
        build->debugServers = build->releaseServers = ServersDescription::allAt(server.url());
        build->supportAddress = "help@game.example";
        Scenes::load("Preloader");
        // The condition is asked again and again, so the first talk is heard whenever it comes up
        // on the way to the lobby.
        until([] {
            hearFirstTalk();
            return LobbyScreen::isThere();
        });
        leaveOffersAlone();
        breakOffTalk();
    }
    // As a default argument the line is that of the caller, so a failure names the wait that ran
    // out and the window that was in the way. The ASSERT leaves only this method; the test itself
    // goes on.
    template<class Condition> void until(Condition isDone, int line = __builtin_LINE()) {
        bool isSo = waitFor(*game, isDone);
        auto popups = PopupManager::instance();
        ASSERT_TRUE(isSo) << "line " << line << ", open is "
                          << (popups && popups->activePopup() ? popups->activePopup()->node()->name
                                                              : "nothing");
    }
    static auto session() { return serverApi<CommonAuthorizationServerApi>(); }
    // Of who is connected: one that was open before goes on until the server knows him.
    void waitForSession() {
        until([] {
            auto network = D::i<ISocialNetworkService>();
            bool isConnected = network && network->isLogIn();
            // With nobody connected an open session is enough. Otherwise it must also carry the id
            // of the connected user, or the session of the player before him would pass.
            return session() && session()->currentSessionState() == SessionState::Opened &&
                   (!isConnected || session()->socialUserId() == network->user()->id());
        });
    }
    static bool isOpen(const char* popup) { return D::i<IPopupManager>()->isPopupActive(popup); }
    template<class Window> Ref<Window> open(const char* name) {
        D::i<IPopupManager>()->openPopup(name);
        until([&] { return isOpen(name); });
        game->seconds(0.5);
        return D::i<IPopupManager>()->activePopup().as<Window>();
    }
    // The buyer is made first, so that it is there to hear the result. Each step waits for the one
    // before: the pack on offer, the question of the store, the answer.
    void buy(const char* pack) {
        Buyer buyer;
        until([&] { return Buyer::find(pack) != nullptr; });
        buyer.buy(pack);
        until(Buyer::isAsked);
        game->seconds(0.5);
        Buyer::tap("BuyNow");
        until([&] { return !buyer.heard.empty(); });
        game->seconds(1);
    }
    // The story has begun for who plays now, and what players come back for is there.
    void expectLiveIsland() {
        until([] { return QuestLog::getQuestState("pier_plank") != QuestState::Unassigned; });
        EXPECT_TRUE(D::i<SinglePlayerEventManager>());
        EXPECT_TRUE(D::i<ITournamentsManager>());
        EXPECT_TRUE(D::i<BonusManager>());
    }
    // To Bottle Post, until both progresses are one, or the device has gone over, and all is sent.
    void connect(const std::string& name) {
        // Optional, because an empty text is an answer too: has_value() tells that the callback
        // has come, and isLogIn() that it went well.
        std::optional<std::string> refusal;
        until([] { return BottlePost::current() != nullptr; });
        BottlePost::current()->connect(name, "coral-42", [&](const std::string& text) { refusal = text; });
        until([&] { return refusal.has_value() && D::i<ISocialNetworkService>()->isLogIn(); });
        waitForSession();
        // isAllSent() may be true before the joined progress has changed anything, so the game
        // runs on for 3 s first.
        game->seconds(3);
        until([] { return PlayedGame::userData()->isAllSent(); });
    }

    // The order counts: root refers into folder, and the server works below root. Destruction runs
    // backwards, so the game goes first, then the server, then the folder.
    TestFolder folder{"devices"};
    const std::filesystem::path& root = folder.path;
    ServerProgram server{root / "server"};
    std::unique_ptr<TestGame> game;
};

}
