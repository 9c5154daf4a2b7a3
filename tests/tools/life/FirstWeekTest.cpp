// Players who left at the end of a day of the first week, when there was no second one. They find everything as it was, and the
// next day begins by itself. tests/first_week_test.py plays on with them to the story's last word.
#include "core/acts/Act.h"
#include "core/json/JSON.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/QuestModel.h"
#include "dialogue/running/DialogueManager.h"
#include "dialogue/running/ParlivoController.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "goods/claims/PlayerWallet.h"
#include "level/session/IGameSceneLoader.h"
#include "lobby/save/IsoModelUserData.h"
#include "quests/questlog/QuestPopupButton.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// Starts the game from folders kept at the end of a day and compares it with what was saved there.
// playAfterDay copies such a folder, sets the clock to a fixed morning and runs the given job in a
// process of its own, so that no state of one day reaches the next. The first test goes through
// six days and expects each one's talk to begin once; the second wins levels after the sixth day
// and expects the quest button to call.
class FirstWeekTest : public testing::Test {
protected:
    ~FirstWeekTest() override { std::filesystem::remove_all(folder); }

    // The object's data is JSON kept as text inside the JSON, with two characters around it at
    // each end: of 20 characters, the 16 from index 2 on are parsed. The text needs at least those
    // four characters.
    static JSONNode savedData(const JSONNode& thing) { // in its apostrophes
        std::string text = thing["data"]["v"].value();
        return JSONNode::parse(text.substr(2, text.size() - 4));
    }

    // What the player has moved may stand in the way of something new, and is near then.
    static void expectIslandIsAsItWas(const JSONNode& saved) {
        using Keys = IsoModelUserData::Keys;
        for (auto& [name, data] : saved["isoObjects"].members()) {
            auto thing = IslandPlayer::field()->getIsoFieldObjectByName(name).as<AbstractIsoStaticObject>();
            if (!thing) continue; // a person
            JSONNode before = savedData(data);
            std::string state = before[Keys::stateName].value();
            // An object saved without a state name may stand in any state; its place is still
            // checked below.
            EXPECT_TRUE(state.empty() || thing->currentStateSilent()->name == state) << name;
            if (JSON::isNull(before, Keys::x)) continue;
            Vec2 place(before[Keys::x].asFloat(), before[Keys::y].asFloat());
            // Saved at (10, 4), a thing now at (11, 5) is about 1.4 away and passes; at (12, 5) it
            // is about 2.2 away and fails.
            EXPECT_LE(distance(thing->isoObject()->position().xy(), place), 2) << name;
        }
    }

    // The next morning.
    template<class Job> void playAfterDay(int day, Job job) {
        // All days share this folder, and the copy would fail on files that are already there. It
        // takes only the files directly in the day's folder, no subfolders, and its path is
        // relative, so the test has to run from the root of the sources.
        std::filesystem::remove_all(folder);
        std::filesystem::copy("tests/support/first_week/day_" + std::to_string(day), folder);
        constexpr std::chrono::sys_seconds nextMorning =
            std::chrono::sys_days(std::chrono::year(2026) / 12 / 26) + std::chrono::hours(9);
        // The seconds from the device's present time to that morning, negative once it has passed.
        // A day before it, this is 86400.
        auto clock = std::chrono::duration_cast<std::chrono::seconds>(nextMorning - Device::utcNow());
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(folder, "", int(clock.count()));
                      job(game);
                  }),
                  End::Normal)
            << "after day " << day;
    }

    const std::filesystem::path folder = testing::TempDir() + "first-week-" + std::to_string(getpid());
};

TEST_F(FirstWeekTest, goesOnWithTheNextDay) {
    int day = 0;
    for (const char* talk :
         {"no_manners", "the_queue", "passengers", "in_pencil", "dear_sea", "stolen_night"})
        playAfterDay(++day, [&](PlayedGame& game) {
            // Read from the kept day and not from the copy, which the running game may have
            // written to by now.
            JSONNode saved = JSONNode::parse(
                Files::read("tests/support/first_week/day_" + std::to_string(day) + "/ud.json").value());
            for (auto& [name, resource] : saved["resources"].members()) {
                // Lives come back with time, so their number isn't compared.
                bool grows = name == "life";
                EXPECT_TRUE(grows || PlayedGame::count(name) == resource["count"].asInt()) << name;
            }
            // A quest may have gone on since the start but never back, hence the comparison by
            // order and not by equality.
            for (auto& [name, quest] : saved["quests"].members())
                EXPECT_GE(QuestModelUserData::codeOf(QuestLog::getQuestState(name)), quest["state"].asInt())
                    << name;
            expectIslandIsAsItWas(saved);
            PlayedGame::expectPaidThingsStand();

            // Waits 480 frames at most, and stops at the first one with a talk.
            for (int i = 0; i < 60 * 8 && !DialogueManager::isConversationActive(); ++i)
                game.engine.frames(1);
            ASSERT_TRUE(DialogueManager::isConversationActive()) << game.island.state();
            EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening());
            EXPECT_EQ(ParlivoController::instance()->lastConversationStarted(), talk);
            ASSERT_TRUE(game.island.finishTask()) << game.island.state();
            EXPECT_TRUE(game.isSaved());
            // The lobby is loaded again after the talk is over and saved. A talk that wasn't noted
            // as done would have these eight seconds to begin anew.
            D::i<IGameSceneLoader>()->loadLobby();
            game.engine.seconds(8);
            ASSERT_TRUE(IslandPlayer::isThere());
            EXPECT_FALSE(DialogueManager::isConversationActive()) << "it begins once";
        });
}

TEST_F(FirstWeekTest, whoHasWonAllLevelsIsCalledToTheTasks) {
    playAfterDay(6, [](PlayedGame& game) {
        game.engine.seconds(0.5); // the next day is about to begin
        Act::of({"win", "50"})->begin();
        game.engine.seconds(5);
        // Exactly 50, so the sixth day has to end with no stars left over.
        EXPECT_EQ(PlayedGame::count(PlayerWallet::starResource), 50);
        ASSERT_TRUE(game.island.finishTask()) << game.island.state();
        EXPECT_TRUE(IslandPlayer::tasks()->canPay());
        game.engine.seconds(2);
        EXPECT_TRUE(S::di<QuestPopupButton>()->isCalling());
    });
}

}
