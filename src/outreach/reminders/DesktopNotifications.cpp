/*
 * Keeps planned reminders in a map, mirrors them to a JSON file and has systemd timers call
 * notify-send when they are due. make() installs an instance that has read the file; after that
 * schedule(), cancel() and clearShown() change the map and rewrite the file. Commands run on
 * workers, so the game doesn't wait for them.
 */
#include "outreach/reminders/DesktopNotifications.h"

#include "core/files/FileWriter.h"
#include "core/json/JSONNode.h"
#include "engine/base/Describe.h"
#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/base/Workers.h"
#include "engine/device/Device.h"
#include "engine/device/Program.h"
#include "engine/device/sdk/Sdk.h"

#include <sys/wait.h>

namespace game {

DESCRIBE(DesktopNotifications) { d.implements<IStartService>().creates<IStartService>(); }

namespace {

// One after another, beside the main thread. What they print is about their timers, and nobody's matter.
void run(const std::vector<std::string>& command) {
    static std::mutex order;
    // Held until the child process has ended, so two commands don't overlap.
    std::lock_guard lock(order);
    int process = Program::start(command);
    if (!process) return Log::info("reminders stay in their file: there is no " + command[0]);
    // A signal can interrupt the wait; without another try the ended child would stay behind as a
    // zombie.
    while (waitpid(process, nullptr, 0) < 0 && errno == EINTR) {
    }
}

void startProgram(std::vector<std::string> command) {
    if (DesktopNotifications::startsPrograms) Workers::run([command = std::move(command)] { run(command); });
}

DateTime now() { return std::chrono::round<std::chrono::seconds>(Device::utcNow()); }

}

void DesktopNotifications::make() {
    auto& device = Sdk::notifications();
    // The exact base type means a device without reminders of its own. An earlier
    // DesktopNotifications may be replaced, too; any other subclass stays.
    if (typeid(device) != typeid(NotificationsSdk) && !dynamic_cast<DesktopNotifications*>(&device)) return;
    // Sdk takes ownership, so it gets a new object instead of this one.
    auto desktop = std::make_unique<DesktopNotifications>();
    desktop->read();
    Sdk::set(std::unique_ptr<NotificationsSdk>(std::move(desktop)));
}

void DesktopNotifications::read() {
    JSONNode stored;
    guarded(
        [&] { stored = JSONNode::parse(FileWriter::read(Device::dataFolder() / fileName).value_or("[]")); });
    for (auto& one : stored.childs())
        reminders_[one["id"].asInt()] = {one["time"].asDateTime(), one["title"].value(), one["text"].value()};
}

void DesktopNotifications::write() const {
    JSONArray list;
    for (auto& [id, reminder] : reminders_) {
        JSONClass one;
        one.add("id", Text::toText(id));
        one.add("time", toText(reminder.time));
        one.add("title", reminder.title);
        one.add("text", reminder.text);
        list.add(one);
    }
    FileWriter::write(Device::dataFolder() / fileName, list.toString());
}

// Says all about it, so that the next start of the game knows it, too.
std::string DesktopNotifications::timerOf(int id, const Reminder& reminder) {
    auto content = std::hash<std::string>()(reminder.title + "\n" + reminder.text + "\n" +
                                            Device::dataFolder().string());
    return Text::format("{0}-reminder-{1}-{2}-{3}", Device::appId(), id,
                        reminder.time.time_since_epoch().count() / 1000, Text::toText(content, "x2"));
}

void DesktopNotifications::schedule(int id, const Notice& notice) {
    Reminder reminder{now() + std::chrono::milliseconds(notice.delay), notice.title, notice.text};
    auto known = reminders_.find(id);
    if (known != reminders_.end()) {
        auto& [time, title, text, hasTimer] = known->second;
        // The delay is counted from a new now() each time, so the same plan may come out as
        // 10:00:00 and then 10:00:01. One second apart still counts as the same.
        bool isSame = std::chrono::abs(time - reminder.time) <= std::chrono::seconds(1) &&
                      title == reminder.title && text == reminder.text;
        if (isSame && hasTimer) return;
        // The time is part of the timer's name. With the old time the name stays the same, and
        // systemd-run refuses a name that is in use, so no second timer appears.
        if (isSame) reminder.time = time; // its timer may be there since the last run
        // This erases the entry, so known and the names bound to it must not be used from here on.
        if (!isSame) cancel(id);
    }
    // A dollar sign would begin a variable.
    auto asItIs = [](const std::string& text) { return Text::replace(text, "$", "$$"); };
    // The time was counted in UTC and has to be marked so. The bare "--" ends the options of
    // notify-send, so that a title beginning with a dash is still a title.
    startProgram({"systemd-run", "--user", "--quiet", "--collect", "--unit=" + timerOf(id, reminder),
                  "--on-calendar=" + toText(reminder.time) + " UTC", "--timer-property=AccuracySec=1s",
                  "notify-send", "--app-name=" + asItIs(reminder.title), "--", asItIs(reminder.title),
                  asItIs(reminder.text)});
    reminder.hasTimer = true;
    reminders_[id] = std::move(reminder);
    write();
}

void DesktopNotifications::cancel(int id) {
    auto known = reminders_.find(id);
    if (known == reminders_.end()) return;
    // The name is made from the stored entry, so this has to come before the entry is erased.
    startProgram({"systemctl", "--user", "stop", timerOf(id, known->second) + ".timer"});
    reminders_.erase(known);
    write();
}

void DesktopNotifications::clearShown() {
    if (std::erase_if(reminders_, [](auto& entry) { return entry.second.time <= now(); })) write();
}

}
