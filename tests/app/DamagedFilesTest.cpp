// The game as it ships, started again with what a crash, a full disk or a curious player made of its files.
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "engine/base/Files.h"
#include "engine/libs/Database.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"
#include "ui/view/ToastView.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Gives a test a data folder of its own that outlasts the single game, so one start finds what the
// start before left there. The process id in its name keeps test processes that run side by side
// apart; the destructor removes it.
class DamagedFilesTest : public testing::Test {
protected:
    ~DamagedFilesTest() override { std::filesystem::remove_all(folder); }
    // Starts the game on the shared folder and runs 60 frames from the preloader on, which is
    // where the data is opened and any question about it appears.
    std::unique_ptr<TestGame> start() {
        Options options = TestGame::withContent();
        options.data = folder;
        auto game = std::make_unique<TestGame>(options);
        Scenes::load("Preloader");
        game->frames(60);
        return game;
    }
    static std::string nextLevel() { return LobbyScreen::nextLevel(); }
    const std::filesystem::path folder =
        std::filesystem::path(testing::TempDir()) / ("damaged-" + std::to_string(getpid()));
};

TEST_F(DamagedFilesTest, withoutRoomForItsDataTheGameAsksAndTriesAgain) {
    FaultyDisk::watch(folder);
    for (auto [fault, reason] : {std::pair{FaultyDisk::Fault::ReadOnly, "error_db_readonly"},
                                 {FaultyDisk::Fault::Full, "no_room_on_device"}}) {
        FaultyDisk::then = fault;
        auto game = start();
        auto question = PopupManager::instance()->activePopup();
        ASSERT_TRUE(question);
        EXPECT_EQ(question->node()->at("Panel/Message")->get<Label>()->text, Localization::get(reason));
        for (auto notice : Scenes::find<ToastView>()->node()->allInChildren<Label>())
            EXPECT_EQ(notice->text, Localization::get(reason));
        // The fault is lifted before the answer is clicked, so the new attempt meets a disk that
        // works and has to reach the lobby without a restart.
        FaultyDisk::then = FaultyDisk::Fault::None;
        question->node()->at("Panel/Answers/First")->get<Button>()->onClick.raise();
        game->seconds(1);
        EXPECT_EQ(nextLevel(), "Play 1");
        // The second fault has to meet a first start, too; with the files of this round in place
        // it would begin from finished data.
        std::filesystem::remove_all(folder);
    }
    // FaultyDisk keeps its folder beyond this test, so the watch is ended here for those that
    // follow.
    FaultyDisk::watch({});
}

TEST_F(DamagedFilesTest, shippedDataComesBack) {
    {
        // The inner block ends this game before its files are read and damaged below.
        auto game = start();
        // With levels 1 and 2 completed the lobby has to offer 3. "Play 3" after a damage thus
        // shows both that the levels are back and that the player's progress was kept; a fresh
        // start would offer 1.
        for (const char* level : {"1", "2"})
            Player::data()->applyUDModifications({UDModification::createUDModification<LvlModel>(
                level, "state", {.value = LvlUserData::LVL_STATE_COMPLETED})});
    }
    auto gems = folder / "gems.sqlite", parameters = folder / "parameters.json";
    // Taken while the files are whole: the halves are cut from these copies, and the parameters
    // are compared with them at the end.
    std::string database = *Files::read(gems), text = *Files::read(parameters);
    std::pair<const char*, std::function<void()>> damages[] = {
        {"emptied", [&] { Files::replace(gems, ""); }},
        {"cut", [&] { Files::replace(gems, database.substr(0, database.size() / 2)); }},
        {"without levels", [&] { engine::Database::open(gems).run("drop table levels"); }},
        {"half of the parameters", [&] { Files::replace(parameters, text.substr(0, text.size() / 2)); }},
    };
    // The damages follow each other in one folder, so each also relies on the repair before it:
    // dropping a table, for instance, needs a database that opens again after the cut.
    for (auto& [name, damage] : damages) {
        damage();
        auto game = start();
        EXPECT_EQ(nextLevel(), "Play 3") << name;
        auto reward = D::i<GameParameters>()->data()["wonLevelReward"];
        EXPECT_EQ(reward["blockViewiewToCoins"].getInt("multicolorBlock"), 3) << name;
        // Besides the values in memory, the file itself has to be whole again, to the letter.
        EXPECT_EQ(Files::read(parameters), text) << name;
    }
}

}
