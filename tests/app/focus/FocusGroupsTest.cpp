// The game as it ships against scripts/server.py, whose files say what a group has.
#include "app/focus/DropProgressPopup.h"
#include "app/focus/FocusGroupController.h"
#include "app/focus/ServerIngameModelsUpdater.h"
#include "core/settings/CustomBuildSettings.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/products/ProductModel.h"
#include "data/profile/UserProfileController.h"
#include "data/resources/BaseResourcesController.h"
#include "engine/base/Files.h"
#include "engine/device/Prefs.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "goods/billing/StorePrices.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "models/config/FMResourcesController.h"
#include "models/ingame/InGameResourceModel.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"
#include "tests/support/WaitFor.h"
#include "ui/popups/IPopupManager.h"

#include <gtest/gtest.h>

namespace game {

// A test writes into the server's folder what a group or a player has, calls start() as if the
// game were opened on the phone, waits for what it expects and looks at the models. The phone's
// data stays in the folder from one start() to the next, so it is the same player who comes back.
// Waiting goes by conditions, since a real server program answers in its own time.
class FocusGroupsTest : public testing::Test {
protected:
    void TearDown() override {
        // The game ends first, so that it sends nothing more while the server is asked for its
        // complaints.
        game.reset();
        EXPECT_EQ(server.complaints(), "");
    }
    void write(const std::string& name, const std::string& text) {
        Files::replace(folder / "server" / name, text);
    }

    void start() {
        game.reset();
        Options options = TestGame::withContent();
        options.network = true;
        options.data = folder / "phone";
        game = std::make_unique<TestGame>(options);
        auto build = CustomBuildSettings::instance();
        // The addresses have to be set before the Preloader runs, since the game turns to the
        // servers from there on.
        build->debugServers = build->releaseServers = ServersDescription::allAt(server.url());
        Scenes::load("Preloader");
        // The manager isn't there right after loading, so its presence is asked before its state.
        // The talks are silenced only when the preferences are ready.
        until([] { return D::i<PersistentPrefsManager>() && D::i<PersistentPrefsManager>()->isReady(); });
        silencePeople();
        until([] { return Scenes::activeName() == "Lobby"; });
    }
    // Changes wait as long as somebody talks.
    static void silencePeople() { hearFirstTalk(); }
    // The default argument is evaluated where until() is called, so the message names the line of
    // the caller. A failed assertion leaves this method alone and the test runs on, so callers
    // must cope with a condition that never came true.
    template<class Condition> void until(Condition isDone, int line = __builtin_LINE()) {
        ASSERT_TRUE(waitFor(*game, isDone)) << "line " << line;
    }
    void waitForDecision() {
        until([] { return !group().empty() && D::i<FocusGroupController>()->isLoaded(); });
    }
    void waitForLevels() {
        // The updater appears only some time after the start, so it is awaited before anything can
        // listen to it.
        until([] { return bool(D::i<ServerIngameModelsUpdater>()); });
        bool areLoaded = false;
        D::i<ServerIngameModelsUpdater>()->onSuccessfullyLoaded.add([&] { areLoaded = true; });
        until([&] { return areLoaded; });
    }
    static std::string group() { return UserProfileController::instance()->userProfile()->focusGroupId(); }
    static std::shared_ptr<ProductModel> product(const std::string& name) {
        return D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(name);
    }
    int movesOf(const std::string& name) {
        auto level = D::i<AbstractGEManager>()->getModelManager()->getModel<LvlModel>(name);
        // Empty means that the level hasn't been loaded yet, which a plain 0 couldn't tell. If the
        // wait fails, the result is 0.
        std::optional<int> moves;
        RuxaLevelManager::instance()->loadInGame(
            level, [&] { moves = level->inGame()->gameResourceModels[0]->startAmount(); });
        until([&] { return moves.has_value(); });
        return moves.value_or(0);
    }

    static int amountOf(const std::string& resource) {
        return int(D::i<BaseResourcesController>()->getResourceUserData(resource)->value());
    }
    static void change(const std::filesystem::path& file, const std::string& from, const std::string& to) {
        std::string text = Files::read(file).value_or("");
        // A text that isn't found would leave the file as it was and the test would go on with the
        // wrong player, so this fails and shows the file.
        ASSERT_NE(text.find(from), std::string::npos) << text;
        Files::replace(file, Text::replace(text, from, to));
    }
    // The server may still be saving there what the last game has told it: the move has to stay for a while.
    void moveTo(const std::string& group) {
        game.reset();
        std::string move = R"("nextFocusGroup": )" + group;
        // Thirty looks in a row, a tenth of a second apart, must find the move in place, so it has
        // to stay for about three seconds. The pause is part of the loop's step and happens after
        // continue, too.
        for (int quiet = 0; quiet < 30; ++quiet, usleep(100'000)) {
            std::string player = Files::read(folder / "server/players/1.json").value_or("{}");
            if (player.find(move) != std::string::npos) continue;
            // The move is put in front of the rest: {"a": 1} becomes {"nextFocusGroup": 31,"a":
            // 1}. The count then starts over, since the server may write once more.
            write("players/1.json", "{" + move + "," + player.substr(player.find('{') + 1));
            quiet = 0;
        }
    }

    // The order matters at the end: the game goes first, then the server that it talks to, then
    // the folder that both use.
    TestFolder groups{"groups"};
    const std::filesystem::path& folder = groups.path;
    ServerProgram server{folder / "server"};
    std::unique_ptr<TestGame> game;
};

TEST_F(FocusGroupsTest, aLevelOfTheServerTakesThePlaceOfTheGamesOwnIfItCanBePlayed) {
    start();
    int own = movesOf("8");
    // If the game's own level had 12 moves as well, the check after the second start would prove
    // nothing.
    EXPECT_NE(movesOf("7"), 12);
    write("levels/7.json", R"({"ingame_data": {"inGameResources": [
        {"id": 1, "type": "inGameResourceStepType", "stepCount": 12}]}})");
    // This level names no moves at all, and level 9 below has an empty board. In both cases the
    // game's own level has to stay, so their moves are read before the server has anything to say.
    write("levels/8.json", R"({"ingame_data": {"blockBank": "none"}})");
    int first = movesOf("9");
    write("levels/9.json", R"({"ingame_data": {"cellPositions": [], "inGameResources": [
        {"id": 1, "type": "inGameResourceStepType", "stepCount": 99}]}})");
    start();
    waitForLevels();
    EXPECT_EQ(movesOf("7"), 12);
    EXPECT_EQ(movesOf("8"), own);
    EXPECT_EQ(movesOf("9"), first) << "that board has no places";
}

TEST_F(FocusGroupsTest, aMoveToAnotherGroupBringsAllOfItOrNothing) {
    start();
    waitForDecision();
    EXPECT_EQ(group(), "28");
    // Four kinds of change: null takes a product away, a title alone leaves the modifications as
    // they were, a price is replaced, and a given list of modifications takes the place of the
    // whole old one.
    write("group-31/products.json", R"({"add_moves_5": null, "add_moves_8": {"title": "eight"},
        "gold_pack_2": {"productPrices": [{"currency": "USD", "price": "0.49"}]},
        "kit_pack_2": {"modifications": [
            {"model_name": "resource", "model_id": "gold", "field_name": "count", "field_delta": 900}]}})");
    write("group-31/settings.json", R"({"Parameters": {"boostHammerUnlock": 5}})");
    moveTo("31");

    // The server sends the player to group 31 but fails to say what that group has. The player
    // then stays in 28 with all its products, and the move is made up for at the next start.
    server.setFault("error /focus-group/31");
    start();
    waitForDecision();
    game->seconds(2);
    EXPECT_EQ(group(), "28");
    EXPECT_TRUE(product("add_moves_5"));

    server.setFault("");
    start();
    until([] { return group() == "31"; });
    EXPECT_FALSE(product("add_moves_5"));
    EXPECT_EQ(product("add_moves_8")->title, "eight");
    EXPECT_EQ(product("add_moves_8")->modifications().size(), 2u) << "what it didn't change stays";
    EXPECT_EQ(StorePrices::dollars(*product("gold_pack_2")), 0.49);
    ASSERT_EQ(product("kit_pack_2")->modifications().size(), 1u);
    EXPECT_EQ(product("kit_pack_2")->modifications()[0]->change.delta, 900);
    EXPECT_EQ(FMResourcesController::getUnlockingLvlNumber("boostHammer"), 5);
    EXPECT_EQ(FMResourcesController::getUnlockingLvlNumber("horn"), 17) << "the group says nothing of it";

    // The server has to have saved the new group before the game is ended, so that the way back
    // really starts from 31.
    until([&] { return server.players().find(R"("focusGroup": 31)") != std::string::npos; });
    moveTo("28");
    start();
    until([] { return group() == "28"; });
    EXPECT_TRUE(product("add_moves_5"));
    // It was 5 in the other group, so nothing of that group's settings may be left behind.
    EXPECT_EQ(FMResourcesController::getUnlockingLvlNumber("boostHammer"), 8);
}

TEST_F(FocusGroupsTest, aFreshStartThatWasCutShortIsCompletedWithoutTheServer) {
    start();
    D::i<BaseResourcesController>()->increaseResourceValue("gold", 777);
    // This is what a fresh start leaves when it is broken off: the name of the gift is stored,
    // while the old gold is still there.
    Prefs::setText("freshStartGift", "kit_pack_2");
    Prefs::save();
    game->seconds(1);
    // Every request fails from here on, so the game has to finish from what the phone has stored.
    server.setFault("error /");
    // The first round completes the fresh start. The second must find it done: the amount is still
    // 5 and not given twice.
    for (int i = 0; i < 2; i++) {
        start();
        until([] {
            silencePeople(); // that was forgotten, too
            return amountOf("boostSwapElements") == 5;
        });
        game->seconds(3);
        EXPECT_FALSE(Prefs::has("freshStartGift"));
        EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening());
        EXPECT_EQ(Scenes::activeName(), "Lobby");
    }
}

TEST_F(FocusGroupsTest, whoseGroupHasEndedMayBeginAnewWithAGift) {
    const char* offer = "ZeroingOutProgress/ZeroingOutProgress";
    const char* gold = R"("field_delta": "777")"; // the digits alone may stand in a device's name, too
    start();
    waitForDecision();
    EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpened(offer)) << "not to new players";
    D::i<BaseResourcesController>()->increaseResourceValue("gold", 777);
    // The server must know of the 777 first, as the checks below tell by this entry whether it has
    // begun the player anew.
    until([&] { return server.players().find(gold) != std::string::npos; });
    game.reset();
    // The game is closed before this, so it can't overwrite the group from its side.
    change(folder / "server/players/1.json", R"("focusGroup": 28)", R"("focusGroup": 25)");

    start();
    until([] { return group() == "25"; });

    // Whether the server has done it or not, nobody knows before it answers.
    for (const char* fault :
         {"silence /mobile/user/switch-focus-group", "error /mobile/user/switch-focus-group",
          "lost /mobile/user/switch-focus-group"}) {
        server.setFault(fault);
        start();
        // Once the player has accepted, the wish is stored and later starts repeat it by
        // themselves, so the offer isn't awaited again.
        if (!Prefs::has("freshStartWish")) {
            until([&] { return D::i<IPopupManager>()->isPopupActive(offer); });
            game->seconds(0.5);
            D::i<IPopupManager>()->activePopup().as<DropProgressPopup>()->acceptButtonClick();
            double accepted = Time::real();
            until([] { return D::i<IPopupManager>()->isPopupActive("QuestionPopup"); });
            // Even a server that stays silent may hold up the player for less than 12 seconds.
            EXPECT_LT(Time::real() - accepted, 12) << "and the screen is free";
        }
        game->seconds(3);
        // Without a confirmation nothing is taken away: the 300 of the beginning and the 777 are
        // both still there.
        EXPECT_EQ(amountOf("gold"), 300 + 777);
    }
    until([&] { return server.players().find(gold) == std::string::npos; }); // but the answer is lost

    server.setFault("");
    start();
    until([&] {
        silencePeople(); // that was forgotten, too
        return group() == "28" && amountOf("boostSwapElements") == 5;
    });
    game->seconds(3);
    // The 777 are gone and the gift has come: 700 + 300 = 1000.
    EXPECT_EQ(amountOf("gold"), 700 + 300) << "the gift and what each player begins with";
    EXPECT_TRUE(D::i<BaseResourcesController>()->getResourceUserData("life")->isInfinited());
    EXPECT_EQ(Scenes::activeName(), "Lobby");
    // The phone must not have sent its old gold to the server again after the new beginning.
    EXPECT_EQ(server.players().find(gold), std::string::npos);
    // Further starts must not hand out the gift again, which would make it 1700.
    for (int i = 0; i < 2; i++) {
        start();
        game->seconds(3);
        EXPECT_EQ(amountOf("gold"), 700 + 300) << "the gift and what each player begins with, both once";
    }
}

}
