// Two devices of one player go through the story at the same time, against one server, and are killed now and then. When they
// have met, both have the same of everything.
//
//   build/test_tools_life --gtest_filter='SideBySide*' --rounds 20 [--seed 7]
#include "engine/base/Files.h"
#include "engine/base/Text.h"
#include "goods/claims/PlayerWallet.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "outreach/links/AbstractDeepLinkAction.h"
#include "outreach/links/GiftDeepLinkPopup.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/QuietStory.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/tools/life/Endurance.h"
#include "tests/tools/life/Processes.h"
#include "tests/tools/life/Session.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Each device is a folder under root, and each run of the game is a process of its own, so a
// killed one leaves the test and the other device alive. play() starts a run and does not wait for
// it; meet() waits and brings back the device's values as text. What a process finds out has to
// come back through a file or shared memory.
class SideBySideTest : public testing::Test {
protected:
    // Letters bring gold. A life would wait until the player has room for it.
    SideBySideTest() {
        std::filesystem::create_directories(root / "server");
        Files::replace(root / "server" / "letters.json",
                       R"({"send_life": {"brings": {"life": null, "gold": 7}}})");
        // Started here and not where it is declared, so that the letters are in its folder before
        // it runs.
        server.emplace(root / "server");
    }

    pid_t play(const std::string& device, int clock) {
        // Drawn before the process begins. Draws made inside it would not move this generator on,
        // and the next device would get the same numbers.
        int calls = random.range(50, 600), ownSeed = random.range(0, 1'000'000);
        return beginProcess([=, this] {
            FaultyDisk::watch(root / device);
            PlayedGame game(root / device, server->url(), clock);
            // The countdown to the kill begins only after the game has been built, so a run always
            // gets past its start. Between 50 and 599 calls are left to it.
            FaultyDisk::callsLeft = calls;
            FaultyDisk::then = FaultyDisk::Fault::Kill;
            Random chance{uint64_t(ownSeed)};
            for (int deeds = 0; deeds < 30; deeds++) {
                // Thrown away after each deed. This test compares the devices with each other and
                // needs no account of what they did.
                Diary diary;
                Session(game, diary, chance).play(1);
                // Gives the game time with the server after each deed, while the other device is
                // playing too.
                for (int i = 0; i < 200; i++) game.frameWithServer();
            }
        });
    }
    // A line for each value, but for what each device has of its own.
    std::string meet(const std::string& device, int clock) {
        // Both devices write to the same file, so it must be read before the next meeting. A file
        // that cannot be read gives an empty text, but a process that ended badly has already
        // failed the check.
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device, server->url(), clock);
                      game.meetServer();
                      breakOffTalk();
                      Files::replace(root / "everything", game.everything());
                  }),
                  End::Normal);
        return Files::read(root / "everything").value_or("");
    }
    // Of a text that both have changed in the same second each may have the other's, until it changes again.
    static std::string withoutSameSecond(const std::string& values, const std::string& others) {
        std::string left;
        for (auto& line : Text::split(values, "\n")) {
            // A line with a tab holds a text, and the last word before the tab is when it changed.
            // For "name 500\tAnn" this is 9, the place of the A. Without a tab, npos + 1 wraps
            // round to 0, and the line is compared whole.
            size_t text = line.find('\t') + 1; // 0: a number
            // If the other has "name 500\tBob", the line is dropped, and the call with the
            // arguments exchanged drops its counterpart. The line breaks put in front make sure
            // that only the start of a line matches.
            if (text && ("\n" + others).find("\n" + line.substr(0, text)) != others.npos) continue;
            // Keeps the name and the text but not the time. "name 500\tAnn" against "name
            // 400\tBob" gives "name Ann" and "name Bob", which still differ, while the same text
            // at two times counts as equal.
            left += text ? line.substr(0, line.rfind(' ', text) + 1) + line.substr(text) : line;
            left += "\n";
        }
        return left;
    }

    // The order of these members matters: root refers into folder, and the server, declared later,
    // is gone before the folder is.
    TestFolder folder{"side-by-side"};
    const std::filesystem::path& root = folder.path;
    std::optional<ServerProgram> server;
    Random random{Endurance::seed};
};

TEST_F(SideBySideTest, bothDevicesEndWithTheSame) {
    for (int round = 1; round <= Endurance::rounds && !HasFailure(); round++) {
        SCOPED_TRACE("round " + std::to_string(round) + " of --seed " + std::to_string(Endurance::seed));
        // Rounds lie two hours apart and the meeting one hour after the play: 7200 and 10800, then
        // 14400. So the clock of neither device runs backwards.
        int clock = round * 7200;
        std::vector players{play("phone", clock), play("tablet", clock + 1)};
        // Being killed is a proper end here; only a failed check inside the process is not.
        for (pid_t player : players) EXPECT_NE(endOf(player), End::ChecksFailed);
        std::string phone, tablet;
        for (int i = 0; i < 3; i++) { // a visit may count what the one before has brought
            // Only the texts of the last of the three visits are compared.
            phone = meet("phone", clock + 3600);
            tablet = meet("tablet", clock + 3600);
        }
        EXPECT_EQ(withoutSameSecond(phone, tablet), withoutSameSecond(tablet, phone));
    }
}

static void takeGiftOfLink(PlayedGame& game) {
    int gold = game.count("gold");
    auto link =
        AbstractDeepLinkAction::create("gift", JSONNode::parse(R"({"popup": "DeepLinkPopups/GiftDeepLink",
        "modifications": [{"resource": "gold", "count": "100"}, {"resource": "gold", "count": "100"},
                          {"resource": "boostHammer", "count": "1"}]})"),
                                       "welcome");
    link->tryStartAction({});
    game.engine.seconds(1);
    auto window = PopupManager::instance()->activePopup().as<GiftDeepLinkPopup>();
    ASSERT_TRUE(window);
    window->onGetButtonClicked();
    game.engine.seconds(3);
    EXPECT_EQ(game.count("gold"), gold + 200);
}

TEST_F(SideBySideTest, whatComesOnceADayOrByALinkCountsOnceForBoth) {
    struct Amounts {
        int gold, tools;
    };
    // What the story gave is taken off, since it depends on how far the talks have come and not on
    // what is taken here.
    auto amountsOf = [](const PlayedGame& game) {
        return Amounts{game.count("gold") - game.giftsOfStory().gold, game.count(PlayedGame::tool)};
    };
    // Both meet the server first, so they set out from the same progress before they are cut off.
    for (const char* device : {"phone", "tablet"}) meet(device, 0);
    // Lies in shared memory, as an ordinary variable set in the other process would not change
    // here. The tablet writes last, so its amounts are the ones compared below.
    auto& taken = shared<Amounts>();
    for (const char* device : {"phone", "tablet"})
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device); // without a network
                      hearFirstTalk();
                      breakOffTalk();
                      game.engine.seconds(2);
                      Diary diary{};
                      Session session(game, diary, random);
                      session.takeParcel();
                      session.takeBox();
                      session.takeRank();
                      // The three deeds return silently when nothing is on offer. Three entries
                      // prove that each was really there to take.
                      EXPECT_EQ(diary.begun, 3);
                      takeGiftOfLink(game);
                      EXPECT_TRUE(game.isSaved());
                      taken = amountsOf(game);
                  }),
                  End::Normal);
    // If nothing had been gained, the equal amounts below would prove nothing.
    EXPECT_GT(taken.gold, PlayedGame::firstGold);
    // The phone comes twice, because only on its second visit can it hear what the tablet brought.
    // Counted twice, the gold would then be above what was taken.
    for (const char* device : {"phone", "tablet", "phone"})
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device, server->url());
                      game.meetServer();
                      Amounts now = amountsOf(game);
                      EXPECT_EQ(now.gold, taken.gold) << device;
                      EXPECT_EQ(now.tools, taken.tools) << device;
                  }),
                  End::Normal);
}

// Left behind for gold in an older game, which gave none. Both devices find that out by themselves.
TEST_F(SideBySideTest, theStarOfASkippedLevelCountsOnceForBoth) {
    for (const char* device : {"phone", "tablet"}) meet(device, 0);
    // Each device starts twice without a network, and start is also the number of stars it must
    // have then. The first run has none and leaves the level completed after five tries; the
    // second must find 1 without doing anything.
    for (const char* device : {"phone", "tablet"})
        for (int start : {0, 1})
            EXPECT_EQ(runInProcess([&] {
                          PlayedGame game(root / device); // without a network
                          hearFirstTalk();
                          breakOffTalk();
                          EXPECT_EQ(game.count("rum"), start) << device;
                          auto level = RuxaLevelManager::instance()->getLastAvailableLevel();
                          for (int i = 0; !start && i < 5; ++i)
                              PlayerWallet::apply(level->lvlUD()->createTryModification());
                          if (!start)
                              PlayerWallet::apply(RuxaLevelManager::createCompletionModifications(level));
                          EXPECT_TRUE(game.isSaved());
                      }),
                      End::Normal);
    // Each device brings a star it found alone. After the exchange there must still be 1, not 2.
    for (const char* device : {"phone", "tablet", "phone"})
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device, server->url());
                      game.meetServer();
                      EXPECT_EQ(game.count("rum"), 1) << device;
                  }),
                  End::Normal);
}

TEST_F(SideBySideTest, aTaskThatBothHavePaidForCostsItsStarOnce) {
    // Unlike the fixture's play(), which it hides, this waits for the end and leaves the disk in
    // order. An empty url means a run that never meets the server.
    auto play = [&](const std::string& device, const std::string& url,
                    const std::function<void(PlayedGame&)>& deed) {
        EXPECT_EQ(runInProcess([&] {
                      PlayedGame game(root / device, url);
                      if (!url.empty()) game.meetServer();
                      hearFirstTalk();
                      breakOffTalk();
                      deed(game);
                      EXPECT_TRUE(game.isSaved());
                  }),
                  End::Normal)
            << device;
    };
    play("phone", server->url(), [](PlayedGame& game) {
        for (int i = 0; i < 3; ++i) {
            auto level = RuxaLevelManager::instance()->getLastAvailableLevel();
            PlayerWallet::apply(level->lvlUD()->createTryModification());
            game.winLevel(0);
        }
        // Meets the server a second time, so that the three stars are there for the tablet to
        // find.
        game.meetServer();
    });
    play("tablet", server->url(), [](PlayedGame& game) { EXPECT_EQ(game.count("rum"), 3); });
    // Both still have 3 stars and the same task open, and each pays 1 without knowing of the
    // other.
    for (const char* device : {"phone", "tablet"}) // without a network
        play(device, "", [](PlayedGame& game) {
            EXPECT_TRUE(game.island.tasks()->doIt());
            EXPECT_EQ(game.count("rum"), 2);
        });
    // Two visits each: on its first the phone cannot yet learn that the tablet has paid as well.
    // Had both payments counted, 1 star would be left instead of 2.
    for (const char* device : {"phone", "tablet", "phone", "tablet"}) meet(device, 0);
    for (const char* device : {"phone", "tablet"})
        play(device, server->url(), [](PlayedGame& game) { EXPECT_EQ(game.count("rum"), 2); });
}

}
