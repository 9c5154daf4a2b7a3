/*
 * Runs the timers through simulated seconds and notes in `outAt` at what real time they ran out.
 * The persistent ones are kept by name and store their state in the registered prefs, so dropping
 * them with reset() and asking for the name again plays a restart of the program. Other tests move
 * the clock, pause the game or change the time scale, to see which time each kind of timer goes
 * by. The last one fades the time scale itself.
 */
#include "core/registry/ComponentProvider.h"
#include "core/spare/OXTimer.h"
#include "core/spare/TimeScaleManagerMB.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/PauseOnPauseTimer.h"
#include "core/steplets/PersistentNotScriptletTimer.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Keeps the prefs in memory, so they outlast a reset() of the timers within a test. Sums and plain
// ints share one map.
class Prefs : public virtual IPersistentPrefs {
public:
    bool isReady() const override { return isReady_; }
    Event<>& ready() override { return ready_; }
    int getInt(const std::string& name, int fallback) const override {
        return numbers.contains(name) ? numbers.at(name) : fallback;
    }
    std::string getString(const std::string& name, const std::string& fallback) const override {
        return texts.contains(name) ? texts.at(name) : fallback;
    }
    void setInt(const std::string& name, int value) override { numbers[name] = value; }
    void setString(const std::string& name, const std::string& value) override { texts[name] = value; }
    int getSum(const std::string& name) const override { return getInt(name, 0); }
    void addToSum(const std::string& name, int amount) override { numbers[name] += amount; }

    std::map<std::string, int> numbers;
    std::map<std::string, std::string> texts;
    Event<> ready_;
    bool isReady_ = true;
};

class Timers : public testing::Test {
protected:
    Timers() {
        // The named timers are shared by the whole process. They are dropped before and after each
        // test, so that none is carried into the next with prefs that are gone.
        PersistentNotScriptletTimer::reset();
        ComponentProvider::registerComponent<IPersistentPrefs>(prefs);
    }
    ~Timers() override { PersistentNotScriptletTimer::reset(); }
    void listen(ITimer& timer) {
        timer.timeOutEvent().add([this] { outAt = Time::real(); });
    }
    TestGame engine;
    std::shared_ptr<Prefs> prefs = std::make_shared<Prefs>();
    // Stays 0 until a timer given to listen() runs out.
    double outAt = 0;
};

// One that nobody shares would end in the middle of its own time-out.
static_assert(!std::is_default_constructible_v<NotScriptletTimer>);

TEST_F(Timers, countWholeSeconds) {
    auto timer = NotScriptletTimer::create();
    listen(*timer);
    // Halves go to the even neighbour, 2.5 to 2 and 3.5 to 4, and nothing counts less than one
    // second. Beginning again replaces the count before, so the last one, 4 seconds, is what runs
    // below.
    for (auto [asked, counted] : {std::pair(0.3, 1), {2.5, 2}, {3.5, 4}}) {
        timer->beginCount(asked);
        EXPECT_EQ(timer->duration(), counted);
    }
    engine.seconds(3);
    EXPECT_TRUE(timer->isActive());
    engine.seconds(2);
    EXPECT_FALSE(timer->isActive());
    EXPECT_GT(outAt, 3.9);
}

TEST_F(Timers, outliveTheProgram) {
    PersistentNotScriptletTimer::getTimerByName("gift")->beginCount(60);
    PersistentNotScriptletTimer::reset(); // a restart, two minutes later
    // 120 frames of one second each, so the 60 seconds are over before the timer is asked for
    // again.
    engine.frames(120, 1);
    prefs->isReady_ = false;
    auto timer = PersistentNotScriptletTimer::getTimerByName("gift");
    listen(*timer);
    engine.seconds(2);
    // The time is up, but the timer must not say so before the stored data can be read.
    EXPECT_EQ(outAt, 0) << "the player's data isn't there yet";
    prefs->isReady_ = true;
    engine.seconds(1.5);
    EXPECT_GT(outAt, 120);
    outAt = 0;
    EXPECT_EQ(PersistentNotScriptletTimer::getTimerByName("gift"), timer);
    // A name without a stored count still gives a timer, one that isn't active.
    EXPECT_FALSE(PersistentNotScriptletTimer::getTimerByName("never begun")->isActive());
}

// By who was a year ahead when they began. A restart doesn't make them begin anew.
TEST_F(Timers, countNoLongerWhenTheClockIsSetBack) {
    auto now = DateTimeProvider::utcNow();
    DateTimeProvider::setUtcNow(now + std::chrono::days(365));
    auto timer = NotScriptletTimer::create();
    timer->beginCount(60);
    PersistentNotScriptletTimer::getTimerByName("gift")->beginCount(60);
    DateTimeProvider::setUtcNow(now);
    engine.seconds(2);
    // The end was set a year ahead of the present clock. What is left is held to the 60 seconds
    // asked for, or the timer would run for a year.
    EXPECT_LE(timer->timeToStop(), 60);
    // The first round finds about 60 left. Then 1 + 20 + 1 seconds pass until the second look,
    // which leaves 38. A restart that began the count anew would show nearly 60 again.
    for (double left : {60, 38}) {
        PersistentNotScriptletTimer::reset();
        auto gift = PersistentNotScriptletTimer::getTimerByName("gift");
        engine.seconds(1);
        EXPECT_NEAR(gift->timeToStop(), left, 2);
        engine.seconds(20);
    }
}

TEST_F(Timers, mayLeaveOutThePause) {
    auto timer = PauseOnPauseTimer::createTimer();
    listen(*timer);
    timer->beginCount(10);
    engine.seconds(4);
    engine.pause();
    engine.resume(30);
    // Four seconds were counted before the pause and none of its 30, so 6 are left and the
    // time-out falls at 4 + 30 + 6 = 40.
    EXPECT_NEAR(timer->timeToStop(), 6, 0.01);
    engine.seconds(7.1);
    EXPECT_NEAR(outAt, 40, 1.1);
}

TEST_F(Timers, mayGoByGameTime) {
    auto timer = OXTimer::createTimer();
    listen(*timer);
    timer->beginCount(10);
    Time::setScale(0.5);
    engine.seconds(19);
    // At half speed 19 seconds make 9.5 of the game's. The half second left reads as 0, so a 0
    // here doesn't mean that the timer has run out.
    EXPECT_EQ(timer->timeToStop(), 0);
    EXPECT_EQ(outAt, 0);
    engine.seconds(1.5);
    EXPECT_NEAR(outAt, 20, 0.1);
}

TEST_F(Timers, letTheGameFadeOutOfAStop) {
    auto speed = SceneNode::create("speed")->add<TimeScaleManagerMB>();
    int changes = 0;
    speed->onTargetTimeScaleChangeEvent.add([&] { changes++; });
    Type::of(*speed).field("_fadingDuration")->set(*speed, 1.0);
    Time::setScale(0);
    speed->setTargetTimeScale(2);
    // Both calls together raise the event twice, yet the scale ends at exactly 2 and not at 2.005.
    speed->setTargetTimeScale(2.005f); // near enough
    EXPECT_EQ(changes, 2);
    engine.seconds(0.5);
    // Halfway from 0 to 2. The fade has to go by real time, as the game's time stands still at
    // scale 0 and would never get it started.
    EXPECT_NEAR(Time::scale(), 1, 0.1);
    engine.seconds(0.6);
    EXPECT_EQ(Time::scale(), 2);
    EXPECT_FALSE(speed->isFading());
}

}
