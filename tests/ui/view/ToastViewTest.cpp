/*
 * Notices are logged through Toast and read back from what a ToastView builds in the scene after a
 * frame or two. The first test follows their order, their time and their end with a plain box; the
 * second loads the real layout and measures where a notice stands, with and without a talk.
 */
#include "ui/view/ToastView.h"

#include "core/ports/IDialogueController.h"
#include "engine/assets/Assets.h"
#include "engine/draw/Camera.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
#include "engine/ui/UiRect.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(ToastViewTest, noticesStayForTheirTimeOrUntilTheyAreStopped) {
    TestGame game;
    Toast::takeNews();
    auto view = SceneNode::create("view")->add<ToastView>();
    view->box = SceneNode::create("box");
    view->box->add<Label>();
    auto shown = [&] {
        game.frames(1);
        std::string all;
        for (auto& label : view->node()->allInChildren<Label>()) all += label->text + " ";
        return all;
    };
    int waiting = Toast::log("waiting", Toast::LogLevel::Warning, std::numeric_limits<float>::infinity());
    // Three equal notices appear as a single "full".
    for (int i = 0; i < 3; i++) Toast::log("full", Toast::LogLevel::Error, 2);
    // Stopped before any frame has run, so it must not appear at all.
    Toast::stopLog(Toast::log("never", Toast::LogLevel::Debug, 2));
    EXPECT_EQ(shown(), "full waiting ") << "the newest on top";
    // Game time is held still until the end of the test, yet the notices of two seconds must run
    // out.
    Lock stillness = Time::hold(0);
    game.seconds(2.1);
    EXPECT_EQ(shown(), "waiting ");
    Toast::stopLog(waiting);
    EXPECT_EQ(shown(), "");
}

// The real ones, with a panel of talks that fills the lower third.
TEST(ToastViewTest, noticesStandAtTheLowerEdgeAndAboveATalk) {
    class Talks : public IDialogueController {
    public:
        bool isActive = false;
        bool isConversationActive() const override { return isActive; }
    };
    TestGame game(TestGame::withContent());
    auto talks = std::make_shared<Talks>();
    ComponentProvider::registerComponent<IDialogueController>(talks);
    SceneNode::create("Camera")->add<Camera>()->node()->tag = "MainCamera";
    instantiate(Assets::load<SceneNode>("UiRoot"));
    game.frames(2);
    Toast::log("full", Toast::LogLevel::Error, 9);
    // Gives the distance from the view's lower edge up to the notice's. rect().y lies relative to
    // the node's own position, so the local position is added. Two frames pass first so that a
    // changed talk can take effect.
    auto bottom = [&] {
        game.frames(2);
        auto view = Scenes::find<ToastView>();
        auto notice = view->node()->children()[0]->get<UiRect>();
        return notice->node()->localPosition().y + notice->rect().y - view->node()->get<UiRect>()->rect().y;
    };
    EXPECT_LT(bottom(), 20);
    talks->isActive = true;
    EXPECT_GT(bottom(), 300);
}

}
