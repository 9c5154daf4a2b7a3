/*
 * Checks the game's clock and the helpers around it. DateTimeProvider adds a stored correction to
 * the device's time, AppStateListener compares the clock with the device's uptime to notice that
 * somebody has set it, and TimeUtils and TimeSpanUtil convert dates and spans. onDateTimeChanged
 * is shared by the tests, so they clear it before adding a handler.
 */
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/AppStateListener.h"
#include "core/steplets/TimeSpanUtil.h"
#include "core/steplets/TimeUtils.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

using namespace std::chrono_literals;

TEST(DateTimeProvider, keepsItsCorrection) {
    TestGame engine;
    Device::facts().utcOffset = 2h;
    DateTimeProvider::load();
    int changes = 0;
    DateTimeProvider::onDateTimeChanged.clear();
    DateTimeProvider::onDateTimeChanged.add([&] { ++changes; });
    DateTime before = DateTimeProvider::utcNow();
    EXPECT_EQ(DateTimeProvider::now(), before + 2h);
    DateTimeProvider::setUtcNow(before + 3600s);
    EXPECT_EQ(DateTimeProvider::fix(), 3600);
    DateTimeProvider::load(); // as after a restart
    EXPECT_EQ(DateTimeProvider::utcNow(), before + 1h);
    DateTimeProvider::reset();
    DateTimeProvider::setUtcNow(before + 900ms);
    // The correction is kept in whole seconds, so 900 ms are dropped.
    EXPECT_EQ(DateTimeProvider::fix(), 0);
    EXPECT_EQ(changes, 2);
}

TEST(DateTimeProvider, tellsWhenSomebodyHasSetTheDevicesClock) {
    TestGame engine;
    int changes = 0;
    DateTimeProvider::onDateTimeChanged.clear();
    DateTimeProvider::onDateTimeChanged.add([&] { ++changes; });
    AppStateListener listener;
    // What matters is whether both clocks moved alike. From row 2 to 3 they gain 3599 and 3598.98
    // seconds, a long pause but no change. Row 4 gains 3600 against 1 and row 6 loses 3599 while
    // uptime gains 1, so both are reported. The 0.02 of row 2 is within tolerance.
    const struct {
        double time, uptime;
        int changes;
    } frames[]{{1000, 100, 0},  {1001, 101.02, 0}, {4600, 3700, 0},
               {8200, 3701, 1}, {8201, 3702, 0},   {4602, 3703, 1}};
    for (auto& frame : frames) {
        listener.followClocks(frame.time, frame.uptime);
        // The exchange resets the counter, so each row is judged by its own events.
        EXPECT_EQ(std::exchange(changes, 0), frame.changes) << frame.uptime;
    }
    // The handler refers to the local counter and would outlive it in the shared event.
    DateTimeProvider::onDateTimeChanged.clear();
}

TEST(TimeUtils, convertsDates) {
    TestGame engine;
    EXPECT_EQ(TimeUtils::dateTime2UnixTimeStamp(TimeUtils::parseMySQLDateTime("1970-01-02 00:00:01")), 86401);
    EXPECT_THROW(TimeUtils::parseMySQLDateTime("yesterday"), BadValue);
    // Only the hours within the day are written: 26 h is one day and 2 h.
    EXPECT_EQ(TimeUtils::timeSpanToString(26h, "HH:mm"), "02:00");
    Device::facts().utcOffset = 14h;
    // Offsets are limited to 12 hours, so 14 becomes 12; part hours are cut towards zero, so -3:30
    // becomes -3.
    EXPECT_EQ(TimeUtils::utcOffset(), 12);
    Device::facts().utcOffset = -(3h + 30min);
    EXPECT_EQ(TimeUtils::utcOffset(), -3);
    EXPECT_EQ(TimeSpanUtil::convert(2, TimeSpanUtil::Day, TimeSpanUtil::Hour), 48);
    EXPECT_EQ(TimeSpanUtil::convert(0.4, TimeSpanUtil::Millisecond, TimeSpanUtil::Second), 0);
}

}
