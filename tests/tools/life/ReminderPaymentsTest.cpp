// The gold for who comes back after a reminder, with an end of the program at every single call that changes a file: it was
// given and has to be earned anew, or the next start gives it.
#include "core/json/JSONNode.h"
#include "core/ports/IPersistentPrefs.h"
#include "engine/base/Files.h"
#include "engine/device/Prefs.h"
#include "lobby/scenarios/Visit.h"
#include "outreach/reminders/NotificationExpiredAwardAction.h"
#include "outreach/reminders/StaticNotificationController.h"
#include "tests/support/EventPlay.h"
#include "tests/support/FaultyDisk.h"
#include "tests/tools/life/Processes.h"

namespace game {

namespace {

struct ReminderSave {
    int gold;
    bool isEarned;
    bool operator==(const ReminderSave&) const = default;
};
void PrintTo(const ReminderSave& save, std::ostream* out) {
    *out << save.gold << " gold" << (save.isEarned ? ", and a gift is due" : "");
}

// When the reminder of the second day arrives, as the player's folder keeps it.
std::string arrival() {
    for (auto& one : JSONNode::parse(Prefs::getText(StaticNotificationController::prefsKey, "[]")).childs())
        if (one["id"].asInt() == 2) return one["arriving_time"].value();
    return "none";
}

}

TEST(ReminderPaymentsTest, anEndAtAnyCallThatChangesAFileNeitherLosesTheGoldForComingBackNorGivesItTwice) {
    const std::filesystem::path folder = testing::TempDir() + "comeback-" + std::to_string(getpid());
    auto winLevel = [] {
        D::i<IPersistentPrefs>()->setInt(NotificationExpiredAwardAction::levelWonKey, 1);
    }; // what EventPlay has taken back
    EXPECT_EQ(runInProcess([&] {
                  EventPlay play(folder, "2027-02-03 12:00");
                  winLevel();
                  play.engine.seconds(2);
              }),
              End::Normal);
    End end = runInProcess([&] {
        EventPlay play(folder, "2027-02-05 13:00");
        auto saved = [&] {
            JSONNode progress = JSONNode::parse(Files::read(folder / "ud.json").value_or("{}"));
            auto mark = progress["PersistentPrefsUD"][NotificationExpiredAwardAction::levelWonKey]["data"];
            return ReminderSave{progress["resources"]["gold"]["count"].asInt(), mark["v"].value() != "0"};
        };
        auto waitForDisk = [&] {
            for (int i = 0; i < 300; ++i) { // files are written beside the game
                play.engine.frames(1);
                usleep(1000);
            }
        };
        winLevel();
        Visit::instance()->begin();
        play.visit();
        waitForDisk();
        const std::string reminder = arrival();
        auto isDue = [&] {
            return Files::read(folder / "prefs").value_or("").find(reminder) != std::string::npos;
        };
        const ReminderSave before = saved(), after{before.gold + 30, false};
        EXPECT_TRUE(before.isEarned && isDue());

        FaultyDisk::watch(folder);
        int changes = 0;
        FaultyDisk::beforeCall = [&] {
            ++changes;
            ReminderSave now = saved();
            EXPECT_TRUE(now == after || (now == before && isDue())) << testing::PrintToString(now);
        };
        for (int i = 0; i < 25 && !std::ranges::count(play.windows(1), "NewAwardPopup"); ++i) {
        }
        waitForDisk();
        FaultyDisk::beforeCall = {};
        EXPECT_GT(changes, 0);
        EXPECT_EQ(saved(), after);
        EXPECT_FALSE(isDue());
    });
    std::filesystem::remove_all(folder);
    EXPECT_EQ(end, End::Normal);
}

}
