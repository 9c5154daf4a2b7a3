/*
 * The fixture wires a progress bar to a slider and a label, and its tests set or animate the value
 * and read both back. A timer can drive the bar through a view that serves as its observable. The
 * last test stands apart and checks how a time is split into units.
 */
#include "core/steplets/NotScriptletTimer.h"
#include "tests/support/TestGame.h"
#include "ui/spare/ProgressBarTimerView.h"
#include "ui/widgets/TimerView.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class ProgressBarTest : public testing::Test {
protected:
    ProgressBarTest() {
        bar->slider = bar->node()->add<Slider>();
        bar->textFormat = SceneNode::create("Text", bar->node())->add<Label>();
        game.frames(1);
    }

    TestGame game;
    // Declared after game, so the node is created when the game already exists.
    Ref<ProgressBarController> bar = SceneNode::create("Bar")->add<ProgressBarController>();
};

}

TEST_F(ProgressBarTest, saysWhatIsReachedWhateverIsAll) {
    bar->setCurrentAbsoluteValue(29);
    EXPECT_EQ(bar->textFormat->text, "29/100");
    // The absolute value stays at 29 and the share is worked out again: 29 / 58 = 0.5. With a
    // maximum of 0 the slider must show 0 instead of the result of a division.
    bar->setMaxValue(58);
    EXPECT_EQ(bar->textFormat->text, "29/58");
    EXPECT_FLOAT_EQ(bar->slider->value(), 0.5f);
    bar->setMaxValue(0);
    EXPECT_EQ(bar->slider->value(), 0);
}

TEST_F(ProgressBarTest, opensTheBoxesOnItsWay) {
    std::string opened;
    for (auto [mark, box] : {std::pair(0.25f, 'a'), {0.5f, 'b'}, {1.f, 'c'}})
        bar->addProgressCallback(mark, [&opened, box = box] { opened += box; });
    // The start already lies on the mark 0.25, so box a is not opened. The mark 0.5 is a third of
    // the way to 1 and is passed between 0.6 and 0.7 seconds.
    bar->animate(0.25f, 1);
    game.seconds(0.6);
    EXPECT_EQ(opened, "");
    game.seconds(0.1);
    EXPECT_EQ(opened, "b") << "what was reached before stays closed";
    game.seconds(1.4);
    EXPECT_EQ(opened, "bc");
    EXPECT_EQ(bar->currentValue(), 1);
}

TEST_F(ProgressBarTest, endsWhereTheLastOrderSays) {
    bar->animate(0, 0.9f);
    game.seconds(1);
    bar->animate(0.5f, 0.6f);
    game.seconds(1.1);
    EXPECT_FLOAT_EQ(bar->currentValue(), 0.6f);
    bar->animate(0, 1);
    game.seconds(0.5);
    // Switching the bar off in the middle must not leave it half-way: it takes the final value at
    // once.
    bar->node()->setActive(false);
    EXPECT_EQ(bar->currentValue(), 1);
}

TEST_F(ProgressBarTest, followsACountDown) {
    auto timer = NotScriptletTimer::create();
    timer->beginCount(30);
    auto view = SceneNode::create("Timer")->add<ProgressBarTimerView>();
    view->init(Service<ITimer>(timer));
    bar->setObservable(Service<IProgressBarObservable>(view));
    // The bar shows the timer's state as soon as it is connected, before any frame.
    EXPECT_EQ(bar->textFormat->text, "30/30");
    game.seconds(12.5);
    // After 12.5 of 30 seconds 17.5 are left, or 17 whole ones. The tolerance of 0.05 is worth 1.5
    // seconds.
    EXPECT_NEAR(bar->currentValue(), 17 / 30., 0.05);
}

TEST(TimerView, showsTheTwoPartsThatMatter) {
    TestGame game;
    // Each part of a time takes two places, a number and its unit: the short format has room for
    // two parts, the long one for three.
    Localization::set("short", "{0}{1}{2}{3}");
    Localization::set("long", "{0}{1}{2}{3}{4}{5}");
    for (auto [key, unit] :
         {std::pair("days_icon", "d "), {"hours_icon", "h "}, {"minutes_icon", "m "}, {"seconds_icon", "s "}})
        Localization::set(key, unit);
    auto node = SceneNode::create("Left");
    node->setActive(false);
    auto view = node->add<TimerView>();
    view->label = node->add<Label>();
    node->setActive(true);
    view->localizedFormatKey = "short";
    view->roundFormatKey = "long";
    view->useTimeLocalizationForRound = true;
    // The largest unit that is reached decides: 3599 is still minutes and seconds, 3600 is hours
    // and minutes. The round form shows days only above 86400 seconds, so exactly one day reads as
    // 24h, while 90001 gives 1d 1h with no leading zero and the remaining places empty.
    for (auto [seconds, plain, round] : {std::tuple(65, "1m 05s ", "0h 01m 05s "),
                                         {3599, "59m 59s ", "0h 59m 59s "},
                                         {3600, "1h 00m ", "1h 00m 00s "},
                                         {86400, "1d 00h ", "24h 00m 00s "},
                                         {90001, "1d 01h ", "1d 1h "}}) {
        view->initStatic(seconds);
        for (bool isRound : {false, true}) {
            // Switching the form needs no new initStatic; the next frame writes the label again.
            view->roundToDays = isRound;
            game.frames(1);
            EXPECT_EQ(view->label->text, isRound ? round : plain) << seconds;
        }
    }
}

}
