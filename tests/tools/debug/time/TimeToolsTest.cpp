/*
 * Tests the debug commands and tools that shift the game's clock, change its speed and show the
 * lowest frame rate. Commands are given as text and take effect as soon as they begin; the tests
 * then read the offset from DateTimeProvider or the scale from Time. Both are shared state, so the
 * steps inside a test go on from where the last one ended.
 */
#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "engine/base/Error.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"
#include "tools/debug/time/DebugToolDateTimeChanger.h"
#include "tools/debug/time/GameSpeed.h"
#include "tools/debug/time/LowestFrameRate.h"
#include "tools/debug/time/TimeScaleChanger.h"

namespace game {

class TimeToolsTest : public testing::Test {
protected:
    // Begins what was read without waiting for an end. Errors from reading and from beginning both
    // reach the caller, which the EXPECT_THROW checks rely on.
    static void act(const std::string& text) {
        for (auto& act : Act::read(text)) act->begin();
    }

    TestGame engine;
};

TEST_F(TimeToolsTest, theClockGoesByStepsToDatesAndBack) {
    engine.frames(1);
    auto ahead = [] { return DateTimeProvider::fix(); };
    // Offsets add up from row to row: 2 hours are 7200, and a day more makes 7200 + 86400 = 93600.
    // "device" goes back to 0.
    const std::pair<const char*, int> steps[] = {
        {"+90 minutes", 5400}, {"-90 minutes", 0},      {"+2 hours", 7200}, {"+1 day", 93600},
        {"device", 0},         {"'+90 minutes'", 5400}, {"device", 0}};
    for (auto& [text, seconds] : steps) {
        act(std::string("clock ") + text);
        EXPECT_NEAR(ahead(), seconds, 1) << text;
    }
    act("clock 2027-02-03 19:59");
    EXPECT_EQ(DebugToolDateTimeChanger::toString(DateTimeProvider::now()).substr(0, 16), "03.02.2027 19:59");
    // A time without a date keeps the date the clock shows already.
    act("clock 08:30");
    EXPECT_EQ(DebugToolDateTimeChanger::toString(DateTimeProvider::now()).substr(0, 16), "03.02.2027 08:30");
    int before = ahead();
    // A number without a unit, a word for a number, an amount too large, an hour past 23, a year
    // too far off and a plain word. None may move the clock.
    for (const char* wrong : {"+5", "+x days", "+2000000000 days", "25:00", "9999-01-01 00:00", "soon"})
        EXPECT_THROW(act(std::string("clock ") + wrong), Error) << wrong;
    EXPECT_EQ(ahead(), before);
}

TEST_F(TimeToolsTest, aSpeedAndAWindowDontUndoEachOther) {
    act("speed 2");
    EXPECT_EQ(Time::scale(), 2);
    {
        // While this lock lives time stands still; the speed set meanwhile is kept and shows once
        // the block ends.
        Lock window = Time::hold(0);
        act("speed 3");
        EXPECT_EQ(Time::scale(), 0);
    }
    EXPECT_EQ(Time::scale(), 3);
    EXPECT_THROW(act("speed -1"), Error);

    auto tool = SceneNode::create("Tool")->add<TimeScaleChanger>();
    auto field = SceneNode::create("Field")->add<InputField>();
    // Typed text, factor after one step down, factor after one step up. "7" is cut to 5, so it
    // gives 4.9 and 5; "-1" becomes 0, stays there on the way down and then goes to 0.1.
    for (auto& [typed, less, more] :
         {std::tuple{"4.95", 4.85f, 4.95f}, {"7", 4.9f, 5.f}, {"-1", 0.f, 0.1f}}) {
        field->setText(typed);
        tool->setTimeScale(field);
        tool->decreaseTimeScale();
        EXPECT_NEAR(GameSpeed::factor(), less, 1e-4) << typed;
        tool->increaseTimeScale();
        EXPECT_NEAR(GameSpeed::factor(), more, 1e-4) << typed;
    }
}

TEST_F(TimeToolsTest, showsTheLowestRateOfAQuarterOfASecond) {
    Time::setTargetFrameRate(60);
    auto label = SceneNode::create("Label")->add<Label>();
    LowestFrameRate rate;
    auto frame = [&](double seconds) {
        engine.frames(1, seconds);
        rate.measure(*label);
        return label->text;
    };
    EXPECT_EQ(frame(0.0399), "25");
    // At 25 of 60 frames the colour is 25/60 = 0.42 green and the rest, 0.58, red.
    EXPECT_NEAR(label->colour.r, 0.58, 0.01);
    EXPECT_NEAR(label->colour.g, 0.42, 0.01);
    // Fifteen frames add 0.24 s after the slow one, so it still counts. The sixteenth makes it
    // 0.256 s, and the slow frame drops out.
    for (int i = 0; i < 15; i++) EXPECT_EQ(frame(0.016), "25");
    EXPECT_EQ(frame(0.016), "59");
}

}
