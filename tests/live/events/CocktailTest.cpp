/*
 * Plays the cocktail event from its first talk to its last, and looks at the blender that shows
 * its progress. The fixture brings the game past its opening talk, and each test then begins the
 * event itself with as much time as it needs. Progress is set by hand, and the game runs on while
 * the tests wait for the talks that follow. Waiting also ends the talk that was found, so the
 * order of those calls is the order in which the talks have to come.
 */
#include "core/acts/Act.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/scene/Scenes.h"
#include "goods/claims/PlayerWallet.h"
#include "live/Events.h"
#include "live/events/bar/AnimatableBlender.h"
#include "live/events/bar/CocktailEventController.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

class CocktailTest : public testing::Test {
protected:
    CocktailTest() : game(TestGame::withContent()) {
        Scenes::load("Preloader");
        // The comma makes both calls the body of the loop: before each of the 240 frames a first
        // talk is heard if there is one.
        for (int i = 0; i < 240; ++i) hearFirstTalk(), game.frames(1);
        Act::of({"won", "45"})->begin(); // of the other events none begins in this visit
        game.seconds(1);
        cocktail = D::i<SinglePlayerEventManager>()->getEventByName("cocktail").as<CocktailEventController>();
    }
    // The time is counted from the game's own now. A day is long enough that no test runs out of
    // it by chance.
    void begin(int seconds = 86400) {
        D::i<SinglePlayerEventManager>()->debugActivateEvent(cocktail, DateTimeProvider::now() +
                                                                           std::chrono::seconds(seconds));
    }
    // Waits for the next talk about the cocktail, ends it and gives its name. The story has talks of its own.
    std::string hearTalk() {
        // Sixty rounds of half a second are 30 seconds of game time, plus one for each talk of the
        // story that is ended on the way. The title is read before the talk is stopped. Windows
        // are closed in every round, as one may stand in front of the next talk.
        for (int i = 0; i < 60; ++i) {
            game.seconds(0.5);
            PopupManager::instance()->closeActivePopup();
            if (!DialogueManager::isConversationActive()) continue;
            std::string title = DialogueManager::instance()->lastConversationStarted();
            DialogueManager::stopConversation();
            game.seconds(1);
            if (title.starts_with("event_") || title.starts_with("cocktail_")) return title;
        }
        // Silence is an answer and not a failure, so a test can also expect that no talk comes.
        return "nobody talks";
    }
    static int gold() { return PlayerWallet::of("gold")->value(); }

    TestGame game;
    Ref<CocktailEventController> cocktail;
};

}

TEST_F(CocktailTest, theIslandersTasteAtEachMarkAndThePlayerGetsWhatStandsThere) {
    begin();
    EXPECT_EQ(hearTalk(), "event_meeting");
    std::vector<std::string> rewards;
    subscribe<CocktailRewardEvent>(
        [&](const CocktailRewardEvent& event) { rewards.push_back(event.product); });
    int before = gold();
    // Going to 6 at once passes the marks at 3 and 6, and each still gets its own talk, in order.
    // After the first one only its 30 gold are there. The marks at 6 and 10 bring the other 60.
    cocktail->debugSetProgress(6); // two marks at once
    EXPECT_EQ(hearTalk(), "cocktail_3");
    EXPECT_EQ(gold(), before + 30);
    EXPECT_EQ(hearTalk(), "cocktail_6");
    EXPECT_FALSE(cocktail->needToReward());
    cocktail->debugSetProgress(10);
    EXPECT_EQ(hearTalk(), "cocktail_10");
    EXPECT_EQ(gold(), before + 90);
    EXPECT_EQ(rewards, (std::vector<std::string>{"cocktail_3", "cocktail_6", "cocktail_10"}));
    EXPECT_EQ(hearTalk(), "nobody talks") << "it didn't fail";
    EXPECT_FALSE(cocktail->isActive());
}

TEST_F(CocktailTest, aLaterRunBeginsWithAnotherTalkAndOneThatFailsEndsWithOne) {
    D::i<IPersistentPrefs>()->setInt(CocktailEventController::firstCocktailHappens, 1);
    // 15 seconds are less than the 30 that hearTalk() waits, so the time runs out while the second
    // call is listening.
    begin(15);
    EXPECT_EQ(hearTalk(), "event_next_start");
    EXPECT_EQ(hearTalk(), "event_lose");
}

TEST_F(CocktailTest, theBlenderRisesByOneLevelAndOnlyOnce) {
    begin();
    hearTalk();
    cocktail->setLevelsProgress(3);
    // Builds the blender by hand. The gifts have to be in place before inject(), which sets the
    // level and the checks that are looked at right after it.
    auto show = [&] {
        auto blender = SceneNode::create("Blender")->add<AnimatableBlender>();
        blender->blenderForeground = SceneNode::create("Contents", blender->node())->add<Image>();
        for (int level : {3, 6})
            blender->gifts.push_back({.check = SceneNode::create("Check", blender->node()), .level = level});
        blender->inject(cocktail);
        return blender;
    };
    auto blender = show();
    // Ten levels fill the blender. At 3 it begins one lower, at 2/10, and rises to 3/10 before the
    // player's eyes, so the gift at 3 isn't checked yet.
    EXPECT_FLOAT_EQ(blender->blenderForeground->fillAmount, 0.2f);
    EXPECT_FALSE(blender->gifts[0].check->isActive());
    game.seconds(2);
    EXPECT_FLOAT_EQ(blender->blenderForeground->fillAmount, 0.3f);
    // The rise has been shown, so asking again must leave the level where it is.
    blender->animate(0.1);
    game.seconds(0.5);
    EXPECT_FLOAT_EQ(blender->blenderForeground->fillAmount, 0.3f);

    // A new blender stands for the window opened again: it begins at 3/10, with the gift at 3
    // checked and the one at 6 still open.
    auto next = show();
    EXPECT_FLOAT_EQ(next->blenderForeground->fillAmount, 0.3f) << "it was seen";
    EXPECT_TRUE(next->gifts[0].check->isActive());
    EXPECT_FALSE(next->gifts[1].check->isActive());
}

TEST_F(CocktailTest, aBlenderWhoseWindowWasClosedDoesNotHearThatTheTimeIsOver) {
    begin();
    hearTalk();
    cocktail->openMainPopup();
    game.seconds(1);
    auto blender = Scenes::find<Blender>();
    ASSERT_TRUE(blender);
    PopupManager::instance()->closeActivePopup();
    game.seconds(1);
    // The reference turns empty once its node is gone, which shows that the window was really
    // taken down and not just hidden.
    ASSERT_FALSE(blender);
    // Raised by hand, so nobody has to wait for the day to pass. A blender that was still
    // subscribed would be called now.
    cocktail->timer()->timeOutEvent().raise(cocktail->timer().get());
    game.frames(1); // who is asked for a node that is gone has said so, and the test fails
}

}
