#include "core/steplets/DateTimeProvider.h"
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
    DateTimeProvider::Load();
    int changes = 0;
    DateTimeProvider::OnDateTimeChanged.clear();
    DateTimeProvider::OnDateTimeChanged.add([&] { ++changes; });
    DateTime before = DateTimeProvider::UtcNow();
    EXPECT_EQ(DateTimeProvider::Now(), before + 2h);
    DateTimeProvider::SetUtcNow(before + 3600s);
    EXPECT_EQ(DateTimeProvider::Fix(), 3600);
    DateTimeProvider::Load(); // as after a restart
    EXPECT_EQ(DateTimeProvider::UtcNow(), before + 1h);
    DateTimeProvider::Reset();
    DateTimeProvider::SetUtcNow(before + 900ms);
    EXPECT_EQ(DateTimeProvider::Fix(), 0);
    EXPECT_EQ(changes, 2);
}

TEST(TimeUtils, convertsDates) {
    TestGame engine;
    EXPECT_EQ(TimeUtils::DateTime2UnixTimeStamp(TimeUtils::ParseMySQLDateTime("1970-01-02 00:00:01")), 86401);
    EXPECT_THROW(TimeUtils::ParseMySQLDateTime("yesterday"), BadValue);
    EXPECT_EQ(TimeUtils::TimeSpanToString(26h, "HH:mm"), "02:00");
    Device::facts().utcOffset = 14h;
    EXPECT_EQ(TimeUtils::UTCOffset(), 12);
    Device::facts().utcOffset = -(3h + 30min);
    EXPECT_EQ(TimeUtils::UTCOffset(), -3);
    EXPECT_EQ(TimeSpanUtil::Convert(2, TimeSpanUtil::Day, TimeSpanUtil::Hour), 48);
    EXPECT_EQ(TimeSpanUtil::Convert(0.4, TimeSpanUtil::Millisecond, TimeSpanUtil::Second), 0);
}

}
