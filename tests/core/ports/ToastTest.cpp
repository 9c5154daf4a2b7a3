/*
 * Checks that a toast stopped before takeNews is left out of the news altogether, while one
 * already taken is reported by its id in the next news.
 */
#include "core/ports/Toast.h"

#include <gtest/gtest.h>

namespace game {

TEST(ToastTest, waitsUntilItIsTakenOrStopped) {
    int first = Toast::log("saving", Toast::LogLevel::Debug, 0);
    int second = Toast::log("no room", Toast::LogLevel::Error, 10);
    Toast::stopLog(first);
    auto news = Toast::takeNews();
    ASSERT_EQ(news.newLogs.size(), 1);
    EXPECT_EQ(news.newLogs[0].message, "no room");
    EXPECT_TRUE(news.logsToKill.empty());
    Toast::stopLog(second);
    EXPECT_EQ(Toast::takeNews().logsToKill, std::vector{second});
}

}
