#include "quests/triggers/ConversationQueue.h"

#include "core/ports/ILobbyCycleController.h"
#include "dialogue/database/DialogueDatabaseController.h"
#include "dialogue/ui/screen/DialogueUI.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Camera.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/support/Bundles.h"
#include "tests/support/Talk.h"

#include <gtest/gtest.h>

namespace game {

namespace {

struct Lobby : Scriptlet, virtual ILobbyCycleController {
    void onCreate() override { SceneComponentProvider::registerComponent<ILobbyCycleController>(this); }
    float idleTime() const override { return 0; }
    bool isSomethingHappening() const override { return DialogueManager::isConversationActive(); }
    void confirmActivityForFrames(int) override {}
    Lock hold() override { return {}; }
};

}

// What lies over the island while people talk, from the last line of one conversation to the first one of the next.
TEST(ConversationQueue, theIslandIsSeenBetweenTwoTalksOnlyIfTheNextOneBeginsThere) {
    enum class Next { Speaks, LooksAround, IsNone };
    for (Next next : {Next::Speaks, Next::LooksAround, Next::IsNone}) {
        SCOPED_TRACE(int(next));
        TestGame game{TestGame::withContent()};
        DialogueDatabaseController::instance()->masterDatabase()->actors.clear();
        Talk talk{game};
        talk.line("One");
        startBundles();
        SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
        auto ui = instantiate(Assets::load<SceneNode>("Widgets/Conversation"))->get<DialogueUI>();
        auto queue = SceneNode::create("Queue")->add<Lobby>()->node()->add<ConversationQueue>();
        talk.start();
        game.seconds(2);
        int begun = 0;
        queue->add(
            [&] {
                ++begun;
                if (next != Next::IsNone) DialogueManager::startConversation(Talk::title);
            },
            next != Next::LooksAround);

        auto over = ui->dialogue.panel->get<CanvasGroup>();
        float least = 1;
        talk.tap(); // ends the line
        for (int frame = 0; frame < 90; ++frame) {
            game.frames(1);
            least = std::min(least, ui->dialogue.panel->isActiveInTree() ? over->alpha : 0);
        }
        EXPECT_EQ(begun, 1);
        EXPECT_EQ(DialogueManager::isConversationActive(), next != Next::IsNone);
        EXPECT_EQ(ui->isDisplayed(), next != Next::IsNone);
        EXPECT_EQ(least, next == Next::Speaks ? 1 : 0);
    }
}

}
