// Players who left at the end of a day of the first week, when there was no second one. They find everything as it was, and the
// next day begins by itself. tests/first_week_test.py plays on with them to the story's last word.
#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/world/save/IsoModelUserData.h"
#include "story/dialogue/database/QuestLog.h"
#include "story/dialogue/database/QuestModel.h"
#include "story/dialogue/running/DialogueManager.h"
#include "story/dialogue/running/ParlivoController.h"
#include "tests/main/life/PlayedGame.h"
#include "tests/main/life/Processes.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// The parameter is the number of the day after which the player left. It picks the saved folder
// and, less one, the conversation that has to come next.
class FirstWeekTest : public testing::TestWithParam<int> {
protected:
    ~FirstWeekTest() override { std::filesystem::remove_all(folder); }

    // The stored text has two characters around the JSON at either end: of 10 characters the
    // middle 6 are parsed. It must be at least four characters long.
    static JSONNode savedData(const JSONNode& thing) { // in its apostrophes
        std::string text = thing["data"]["v"].value();
        return JSONNode::parse(text.substr(2, text.size() - 4));
    }

    // What the player has moved may stand in the way of something new, and is near then.
    static void expectIslandIsAsItWas(const JSONNode& saved) {
        using Keys = IsoModelUserData::Keys;
        // Goes through what was saved and not through what stands on the island, so things that
        // are new there are no failure.
        for (auto& [name, data] : saved["isoObjects"].members()) {
            auto thing = IslandPlayer::field()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
            if (!thing) continue; // a person
            JSONNode before = savedData(data);
            std::string state = before[Keys::stateName].value();
            // An object saved without a state name may be in whatever state it likes.
            EXPECT_TRUE(state.empty() || thing->currentStateSilent()->name == state) << name;
            // No saved place, so there is nothing to compare.
            if (JSON::isNull(before, Keys::x)) continue;
            Vec2 place(before[Keys::x].asFloat(), before[Keys::y].asFloat());
            // A thing saved at 5, 5 may stand at 6, 6, which is about 1.4 away, but not at 8, 5.
            EXPECT_LE(distance(thing->isoObject()->position().xy(), place), 2) << name;
        }
    }

    const std::filesystem::path folder = testing::TempDir() + "first-week-" + std::to_string(getpid());
};

TEST_P(FirstWeekTest, goesOnWithTheNextDay) {
    // The entry at index 0 follows day 1, so the order of the names is that of the days.
    static constexpr std::array next{"no_manners", "the_queue", "passengers",
                                     "in_pencil",  "dear_sea",  "stolen_night"};
    // The game writes to its folder, so it plays on a copy and the stored day stays as it is for
    // the next run.
    std::filesystem::copy("tests/support/first_week/day_" + std::to_string(GetParam()), folder);
    // Read before the game starts, because the game may replace this very file.
    JSONNode saved = JSONNode::parse(Files::read(folder / "ud.json").value());
    constexpr std::chrono::sys_seconds nextMorning =
        std::chrono::sys_days(std::chrono::year(2026) / 12 / 26) + std::chrono::hours(9);
    // The distance from the device's time to the wanted morning. Handing it to the game makes the
    // test independent of the day on which it runs.
    auto clock = std::chrono::duration_cast<std::chrono::seconds>(nextMorning - Device::utcNow());
    EXPECT_EQ(
        runInProcess([&] {
            PlayedGame game(folder, "", int(clock.count()));
            for (auto& [name, resource] : saved["resources"].members()) {
                // Lives come back with time and may be more than was saved; all other saved
                // resources must match exactly.
                bool grows = name == "life";
                EXPECT_TRUE(grows || PlayedGame::count(name) == resource["count"].asInt()) << name;
            }
            // A quest may have gone further since the save, but never back.
            for (auto& [name, quest] : saved["quests"].members())
                EXPECT_GE(QuestModelUserData::codeOf(QuestLog::getQuestState(name)), quest["state"].asInt())
                    << name;
            expectIslandIsAsItWas(saved);
            PlayedGame::expectPaidThingsStand();

            // Only frames pass here and nothing is tapped, so the conversation has to begin by
            // itself, within 480 frames.
            for (int i = 0; i < 60 * 8 && !DialogueManager::isConversationActive(); ++i)
                game.engine.frames(1);
            ASSERT_TRUE(DialogueManager::isConversationActive()) << game.island.state();
            EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening());
            EXPECT_EQ(ParlivoController::instance()->lastConversationStarted(), next[size_t(GetParam() - 1)]);
            ASSERT_TRUE(game.island.finishTask()) << game.island.state();
            EXPECT_TRUE(game.isSaved());
            // Loads the lobby once more after the finished task, to see that the same conversation
            // doesn't start a second time.
            D::i<IGameSceneLoader>()->loadLobby();
            game.engine.seconds(8);
            ASSERT_TRUE(IslandPlayer::isThere());
            EXPECT_FALSE(DialogueManager::isConversationActive()) << "it begins once";
        }),
        End::Normal);
}

// The end of the range is left out, so the days are 1 to 6, as many as there are names in the list
// above. Another day needs a name, a folder and a higher end here.
INSTANTIATE_TEST_SUITE_P(Days, FirstWeekTest, testing::Range(1, 7));

}
