#include "core/registry/ComponentProvider.h"
#include "core/steplets/OXTimer.h"
#include "core/steplets/PauseOnPauseTimer.h"
#include "core/steplets/PersistentNotScriptletTimer.h"
#include "core/steplets/TimeScaleManagerMB.h"
#include "engine/scene/Time.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class Prefs : public virtual IPersistentPrefs {
public:
    bool IsReady() const override { return isReady; }
    Event<>& Ready() override { return ready; }
    int GetInt(const std::string& name, int fallback) const override {
        return numbers.contains(name) ? numbers.at(name) : fallback;
    }
    std::string GetString(const std::string&, const std::string& fallback) const override { return fallback; }
    void SetInt(const std::string& name, int value) override { numbers[name] = value; }
    void SetString(const std::string&, const std::string&) override {}

    std::map<std::string, int> numbers;
    Event<> ready;
    bool isReady = true;
};

class Timers : public testing::Test {
protected:
    Timers() {
        PersistentNotScriptletTimer::Reset();
        ComponentProvider::RegisterComponent<IPersistentPrefs>(prefs);
    }
    ~Timers() override { PersistentNotScriptletTimer::Reset(); }
    void listen(ITimer& timer) {
        timer.TimeOutEvent().add([this] { outAt = Time::real(); });
    }
    TestGame engine;
    std::shared_ptr<Prefs> prefs = std::make_shared<Prefs>();
    double outAt = 0;
};

TEST_F(Timers, countWholeSeconds) {
    auto timer = std::make_shared<NotScriptletTimer>();
    listen(*timer);
    for (auto [asked, counted] : {std::pair(0.3, 1), {2.5, 2}, {3.5, 4}}) {
        timer->BeginCount(asked);
        EXPECT_EQ(timer->Duration(), counted);
    }
    engine.seconds(3);
    EXPECT_TRUE(timer->IsActive());
    engine.seconds(2);
    EXPECT_FALSE(timer->IsActive());
    EXPECT_GT(outAt, 3.9);
}

TEST_F(Timers, outliveTheProgram) {
    PersistentNotScriptletTimer::GetTimerByName("gift")->BeginCount(60);
    PersistentNotScriptletTimer::Reset(); // a restart, two minutes later
    engine.frames(120, 1);
    prefs->isReady = false;
    auto timer = PersistentNotScriptletTimer::GetTimerByName("gift");
    listen(*timer);
    engine.seconds(2);
    EXPECT_EQ(outAt, 0) << "the player's data isn't there yet";
    prefs->isReady = true;
    engine.seconds(1.5);
    EXPECT_GT(outAt, 120);
    outAt = 0;
    EXPECT_EQ(PersistentNotScriptletTimer::GetTimerByName("gift"), timer);
    EXPECT_FALSE(PersistentNotScriptletTimer::GetTimerByName("never begun")->IsActive());
}

TEST_F(Timers, mayLeaveOutThePause) {
    auto timer = PauseOnPauseTimer::CreateTimer();
    listen(*timer);
    timer->BeginCount(10);
    engine.seconds(4);
    engine.pause();
    engine.resume(30);
    EXPECT_NEAR(timer->TimeToStop(), 6, 0.01);
    engine.seconds(7.1);
    EXPECT_NEAR(outAt, 40, 1.1);
}

TEST_F(Timers, mayGoByGameTime) {
    auto timer = OXTimer::createTimer();
    listen(*timer);
    timer->BeginCount(10);
    Time::setScale(0.5);
    engine.seconds(19);
    EXPECT_EQ(timer->TimeToStop(), 0);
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
    speed->SetTargetTimeScale(2);
    speed->SetTargetTimeScale(2.005f); // near enough
    EXPECT_EQ(changes, 2);
    engine.seconds(0.5);
    EXPECT_NEAR(Time::scale(), 1, 0.1);
    engine.seconds(0.6);
    EXPECT_EQ(Time::scale(), 2);
    EXPECT_FALSE(speed->isFading());
}

}
