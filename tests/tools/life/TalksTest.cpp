// What people talk about, with an end of the program at every line.
#include "core/registry/SceneComponentProvider.h"
#include "data/resources/BaseResourcesController.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/sequencer/SequencerCommandFactory.h"
#include "engine/base/Files.h"
#include "engine/scene/Scenes.h"
#include "tests/support/Talk.h"
#include "tests/tools/life/PlayedGame.h"
#include "tests/tools/life/Processes.h"

namespace game {

// Plays talks without a real screen: ToldScreen receives the lines and answers, and goOn() picks
// an answer or continues. One test reads the saved progress before each step and expects it to
// stay the same until the talk is over. The other ends the process in the middle of a paid talk,
// restarts the talk in a second process and looks at the result in a third. All of these processes
// use the same player's folder.
class TalksTest : public testing::Test {
protected:
    struct Stay : SequencerCommand { // in place of what would lead away from the talk
        void play(const Value&) override { stop(); }
    };
    // The game with a screen that the test reads.
    struct Reader : PlayedGame {
        explicit Reader(const std::filesystem::path& folder) : PlayedGame(folder), folder(folder) {
            for (auto& part : Scenes::findAll<Scriptlet>()) // who starts talks by themselves
                if (Type::of(*part).name() == "ConversationQueue") part->setEnabled(false);
            // This stops a talk that began by itself at the start. A talk broken off in an earlier
            // process must still be found by restartBrokenConversation() afterwards, and the
            // second test relies on that.
            DialogueManager::instance()->abortConversation();
            for (auto command : {"StartInGame", "ImageSelectUI", "LocationFinishPopup"})
                SequencerCommandFactory::addCommand<Stay>(command);
            screen = SceneNode::create("Screen")->add<ToldScreen>();
            SceneComponentProvider::registerComponent<IDialogueUI>(screen);
        }
        // The callback keeps this, so the Reader has to live until the talk has ended.
        void start(const std::string& talk) {
            isOver = false;
            DialogueManager::startConversation(talk, [this] { isOver = true; });
            engine.frames(2);
        }
        // Pays wherever that is offered.
        void goOn() {
            // The answers are taken out of the screen, so the next call can't choose from an old
            // list and pay a second time.
            auto answers = std::exchange(screen->responses, {});
            // With prices 0, 50 and 20 the answer for 50 is chosen and paid grows by 50. Among
            // equal prices the first one wins, and an empty list gives end(), which leads to the
            // plain continue below.
            auto dearest = std::ranges::max_element(
                answers, {}, [](auto& answer) { return answer->destinationEntry->price; });
            if (dearest != answers.end()) {
                paid += (*dearest)->destinationEntry->price;
                screen->selectedResponseHandler.raise({*dearest});
            } else if (auto view = DialogueManager::conversationView()) {
                view->onConversationContinue();
            }
            // Five frames of a quarter each make 1.25 times restOfLine, so the wait for the rest
            // of a line is over before the next step.
            engine.frames(5, ConversationView::restOfLine / 4);
        }
        std::string progress() {
            EXPECT_TRUE(isSaved());
            return Files::read(folder / "ud.json").value_or("");
        }

        std::filesystem::path folder;
        Ref<ToldScreen> screen;
        bool isOver = false;
        int paid = 0;
    };
    static constexpr int givenGold = 10'000;

    ~TalksTest() override { std::filesystem::remove_all(folder); }

    const std::filesystem::path folder = testing::TempDir() + "talks-" + std::to_string(getpid());
};

// What is on the disk while a line is read is what the next start finds if the game is killed there.
TEST_F(TalksTest, noLineOfAnyTalkLeavesATraceBeforeTheEnd) {
    EXPECT_EQ(runInProcess([&] {
                  Reader game(folder);
                  D::i<BaseResourcesController>()->setResourceValue("gold", givenGold);
                  int talks = 0, lines = 0, balance = 0;
                  // Keeps the balance as it was at the last spoken line. Once the talk is over,
                  // the stored gold has to equal it, so the price is settled by then.
                  DialogueManager::instance()->entrySpokenEvent.add(
                      [&] { balance = PlayerWallet::of("gold")->balance(); });
                  for (auto& talk : DialogueDatabaseController::instance()->masterDatabase()->conversations) {
                      if (parlivo::Field::lookupValue(talk->fields, "Kind") != "Talk") continue;
                      if (talk->title.ends_with("_build")) continue; // has no lines
                      ++talks;
                      game.start(talk->title);
                      // Taken after the start, so what the start itself writes doesn't count as a
                      // trace of a line.
                      std::string begun = game.progress();
                      ASSERT_NE(begun, "");
                      // The limit of 500 keeps a talk that goes in circles from running forever;
                      // the check of isOver after the loop then reports it.
                      for (int line = 0; line < 500 && !game.isOver; ++line, ++lines) {
                          ASSERT_EQ(game.progress(), begun) << talk->title << ": " << game.screen->seen;
                          game.goOn();
                      }
                      ASSERT_TRUE(game.isOver) << talk->title;
                      EXPECT_EQ(game.count("gold"), balance) << talk->title;
                      EXPECT_NE(game.progress(), begun) << talk->title << " isn't over on the disk";
                  }
                  // These three catch a run that finds no talks, hardly any lines or nothing to
                  // pay for, in which the loop would prove little.
                  EXPECT_GT(talks, 20);
                  EXPECT_GT(lines, 100);
                  EXPECT_GT(game.paid, 0);
              }),
              End::Normal);
}

TEST_F(TalksTest, aBrokenOffOneStartsAgainAndIsPaidOnce) {
    const std::string talk = "dear_nora";
    EXPECT_EQ(runInProcess([&] {
                  Reader game(folder);
                  D::i<BaseResourcesController>()->setResourceValue("gold", givenGold);
                  game.start(talk);
                  while (!game.paid && !game.isOver) game.goOn();
                  EXPECT_GT(game.paid, 0);
                  EXPECT_TRUE(game.isSaved());
              }),
              End::Normal);
    EXPECT_EQ(runInProcess([&] {
                  Reader game(folder);
                  EXPECT_EQ(game.count("gold"), givenGold);
                  ASSERT_TRUE(DialogueManager::restartBrokenConversation([&] { game.isOver = true; }));
                  while (!game.isOver) game.goOn();
                  // paid belongs to this Reader and begins at 0, so it holds just the prices of
                  // the restarted talk. Had the broken-off run been charged too, the gold would be
                  // lower.
                  EXPECT_EQ(game.count("gold"), givenGold - game.paid);
                  EXPECT_TRUE(game.isSaved());
              }),
              End::Normal);
    EXPECT_EQ(runInProcess([&] {
                  Reader game(folder);
                  // The sum paid went away with the second process, so this one can only check
                  // that the gold stayed spent.
                  EXPECT_LT(game.count("gold"), givenGold);
                  EXPECT_FALSE(DialogueManager::restartBrokenConversation());
              }),
              End::Normal);
}

}
