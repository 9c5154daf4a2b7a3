#include "core/ports/Toast.h"

#include <gtest/gtest.h>

namespace game {

TEST(ToastTest, waitsUntilItIsTakenOrStopped) {
    int first = Toast::Log("saving", Toast::LogLevel::Debug, 0);
    int second = Toast::Log("no room", Toast::LogLevel::Error, 10);
    Toast::StopLog(first);
    auto news = Toast::TakeNews();
    ASSERT_EQ(news.newLogs.size(), 1);
    EXPECT_EQ(news.newLogs[0].Message, "no room");
    EXPECT_TRUE(news.logsToKill.empty());
    Toast::StopLog(second);
    EXPECT_EQ(Toast::TakeNews().logsToKill, std::vector{second});
}

}
