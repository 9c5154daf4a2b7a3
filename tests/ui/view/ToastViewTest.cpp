#include "ui/view/ToastView.h"

#include "engine/scene/Time.h"
#include "engine/ui/Label.h"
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
    for (int i = 0; i < 3; i++) Toast::log("full", Toast::LogLevel::Error, 2);
    Toast::stopLog(Toast::log("never", Toast::LogLevel::Debug, 2));
    EXPECT_EQ(shown(), "full waiting ") << "the newest on top";
    Lock stillness = Time::hold(0);
    game.seconds(2.1);
    EXPECT_EQ(shown(), "waiting ");
    Toast::stopLog(waiting);
    EXPECT_EQ(shown(), "");
}

}
