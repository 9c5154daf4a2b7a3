// The reminders of a computer. What is planned stands in the player's folder as "reminders.json":
//
//   [{"id": "201", "time": "2026-12-25 10:00:00", "title": "Nearly", "text": "The hut is finished. Nearly."}]      UTC
//
// For who plays in a window, the desktop shows them by timers of the user's session, which outlive the game. One that repeats
// comes once; the next start plans it again.
#pragma once

#include "core/ports/IStartService.h"
#include "core/util/DateTime.h"
#include "engine/base/Described.h"
#include "engine/device/sdk/NotificationsSdk.h"

namespace game {

class DesktopNotifications : public NotificationsSdk, public IStartService {
public:
    static constexpr const char* fileName = "reminders.json";
    static inline bool startsPrograms = false; // systemd-run, systemctl and, by the former, notify-send

    void make() override; // in place of a device that has none

    void schedule(int id, const Notice& notice) override;
    void cancel(int id) override;
    void clearShown() override;
    static void describe(Describe<DesktopNotifications>&);

private:
    struct Reminder {
        DateTime time;
        std::string title, text;
        bool hasTimer = false; // of this run
    };

    void read();
    void write() const;
    static std::string timerOf(int id, const Reminder& reminder); // its name

    std::map<int, Reminder> reminders_;
};

}
