/*
 * Checks whether the conversation screen stays up between two talks, by following its darkness and
 * the height of its panel frame by frame. Each case builds a game of its own, starts a talk,
 * queues the same talk once more through a trigger and then taps the first one to its end. Whether
 * the second talk is still wanted and what comes before its first line decide what should be seen.
 */
#include "quests/triggers/ConversationQueue.h"

#include "core/ports/ILobbyCycleController.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ui/screen/DialogueUI.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "quests/triggers/NotScriptletConversationTrigger.h"
#include "tests/support/Bundles.h"
#include "tests/support/Talk.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// Reports the lobby as busy while a conversation is active, which keeps the queued talk from
// starting into the first one.
struct Lobby : Scriptlet, virtual ILobbyCycleController {
    void onCreate() override { SceneComponentProvider::registerComponent<ILobbyCycleController>(this); }
    float idleTime() const override { return 0; }
    bool isSomethingHappening() const override { return DialogueManager::isConversationActive(); }
    void confirmActivityForFrames(int) override {}
    Lock hold() override { return {}; }
};

}

// The panel and the dark behind it, from the last line of one conversation to the first one of the next.
TEST(ConversationQueue, theIslandIsSeenBetweenTwoTalksOnlyIfTheNextOneBeginsThere) {
    struct Next {
        const char* directions; // before its first line
        bool isStillWanted, staysOnScreen;
    };
    for (auto& next : {Next{"", true, true}, Next{"Delay(9)#1", true, true}, Next{"Delay(0.1)", true, false},
                       Next{"", false, false}}) {
        SCOPED_TRACE(next.directions);
        TestGame game{TestGame::withContent()};
        DialogueDatabaseController::instance()->masterDatabase()->actors.clear();
        Talk talk{game};
        // Directions get an entry without text before the first line, in a mode that hides the
        // screen. The island should then show for Delay(0.1), but not for the second case.
        if (*next.directions)
            talk.entry(talk.line("", {.sequence = next.directions})).dialogueUIMode =
                parlivo::DialogueUIMode::hiddenFull;
        talk.line("One");
        startBundles();
        SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
        auto ui = instantiate(Assets::load<SceneNode>("Widgets/Conversation"))->get<DialogueUI>();
        SceneNode::create("Queue")->add<Lobby>()->node()->add<ConversationQueue>();
        talk.start();
        game.seconds(2);
        struct Trigger : NotScriptletConversationTrigger {
            bool isWanted = true;
            bool checkCondition() const override { return isWanted; }
        };
        auto trigger = std::make_shared<Trigger>();
        trigger->conversation = Talk::title;
        trigger->tryStart();
        // Changed only after tryStart, so in the last case the wish is withdrawn while the talk
        // already waits.
        trigger->isWanted = next.isStillWanted;

        auto dark = ui->dialogue.panel->get<CanvasGroup>();
        auto panel = ui->dialogue.npcSubtitle().line()->node()->parent();
        float least = 1, lowest = panel->position().y, start = lowest;
        talk.tap(); // ends the line
        for (int frame = 0; frame < 90; ++frame) {
            game.frames(1);
            // A panel that isn't active counts as alpha 0, and below as height -1000, so a single
            // frame without it is enough to show in the minimum.
            least = std::min(least, ui->dialogue.panel->isActiveInTree() ? dark->alpha : 0);
            lowest = std::min(lowest, panel->isActiveInTree() ? panel->position().y : -1000);
        }
        EXPECT_EQ(DialogueManager::isConversationActive(), next.isStillWanted);
        EXPECT_EQ(ui->isDisplayed(), next.isStillWanted);
        EXPECT_EQ(least, next.staysOnScreen ? 1 : 0);
        EXPECT_EQ(lowest == start, next.staysOnScreen);
    }
}

}
