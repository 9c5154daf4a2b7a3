/*
 * Plans reminders against a clock that starts at noon and reads the result back from the file in
 * the player's folder. The tests cover the shifting of times out of the night and away from each
 * other, what a new start of the game still knows, notifications added by code, and variables in
 * texts. The last one lets the desktop service start programs, which are replaced by small scripts
 * that write down their arguments.
 */
#include "core/files/FileWriter.h"
#include "core/json/JSONNode.h"
#include "engine/base/Files.h"
#include "engine/device/Device.h"
#include "engine/device/sdk/Sdk.h"
#include "outreach/reminders/DesktopNotifications.h"
#include "outreach/reminders/RandomSerializedPushNotification.h"
#include "outreach/reminders/StaticNotificationController.h"
#include "tests/support/TestGame.h"

namespace game {

using Reminders = StaticNotificationController;

// The game's catalogue, at noon of June 1st.
class ReminderTimesTest : public testing::Test {
protected:
    static constexpr int minute = 60, hour = 3600;

    ReminderTimesTest() { start(); }
    ~ReminderTimesTest() override {
        // The service and the switch for programs are shared by the whole process, so both are put
        // back for the tests that follow.
        Sdk::set(std::make_unique<NotificationsSdk>());
        DesktopNotifications::startsPrograms = false;
    }
    // Called again within a test, this is a new start of the game over the same folder. It also
    // switches notifications on again.
    static void start() {
        DesktopNotifications().make();
        Reminders::load();
        Reminders::notificationOn = true;
    }
    // Both times are seconds from now. After the latest one the message is no longer worth
    // showing, and without it there is no such limit.
    static void send(const char* name, int64_t delay, std::optional<int64_t> latest = {}) {
        auto one = Reminders::getNotification(name);
        one->delay = delay;
        one->latest = latest;
        Reminders::sendNotification(one->id);
    }
    // What the player's folder says about it: "01 12:30 text", or nothing.
    static std::string planned(const char* name) {
        // Before anything was planned there is no file; it is read as an empty list and gives an
        // empty text.
        auto file = FileWriter::read(Device::dataFolder() / "reminders.json").value_or("[]");
        for (auto& one : JSONNode::parse(file).childs())
            if (one["id"].asInt() == Reminders::getNotification(name)->id) {
                EXPECT_EQ(one["title"].value(), Localization::get("game_name"));
                return toText(one["time"].asDateTime(), "dd HH:mm") + " " + one["text"].value();
            }
        return "";
    }

    TestGame game{TestGame::withContent()};
};

TEST_F(ReminderTimesTest, noneComesAtNightOrWithinAQuarterOfAnHourOfAnother) {
    send("box", 11 * hour + 40 * minute); // 23:40
    EXPECT_EQ(planned("box"), "02 10:00 Something has washed ashore.");
    // 03:15 is moved to 10:00 like the one before, finds it taken by the box and goes a quarter of
    // an hour further.
    send("lives_restored", 15 * hour + 15 * minute); // 03:15
    EXPECT_EQ(planned("lives_restored"), "02 10:15 All lives are back.");
    // A new plan replaces the old one of the same name, which also frees 10:00 again.
    send("box", 9 * hour + 59 * minute);
    EXPECT_EQ(planned("box"), "01 21:59 Something has washed ashore.");
    // 21:50 is only nine minutes away from the box at 21:59. A quarter of an hour after the box
    // would be 22:14, which is night, so it becomes the free 10:00.
    send("tournament", 9 * hour + 50 * minute); // moved into the night, and out of it
    EXPECT_EQ(planned("tournament"), "02 10:00 A new tournament has begun.");
    send("box", -5); // what lies in the past takes the earlier plan with it
    EXPECT_EQ(planned("box"), "");
    // Midnight moves to the morning, where 10:00 and 10:15 are taken. 10:30 is 22 and a half hours
    // from now: within the limit of 23 hours, but beyond the 22 of the next call.
    send("box", 12 * hour, 23 * hour);
    EXPECT_EQ(planned("box"), "02 10:30 Something has washed ashore.");
    send("box", 12 * hour, 22 * hour);
    EXPECT_EQ(planned("box"), "") << "the next morning it isn't true any more";
}

TEST_F(ReminderTimesTest, theNextStartKnowsWhatIsPlannedAndClearsWhatWasShown) {
    send("box", minute);
    send("tournament", hour);
    int box = Reminders::getNotification("box")->id;
    EXPECT_FALSE(Reminders::checkIfExpired(box));
    // One second past the time of the box, while the tournament is still almost an hour away.
    game.seconds(minute + 1);
    start();
    EXPECT_TRUE(Reminders::checkIfExpired(box));
    Sdk::notifications().clearShown();
    EXPECT_EQ(planned("box"), "");
    Localization::setLanguage("Russian");
    // Plans what is still to come once more, now in the new language. The tournament keeps its
    // 13:00, though a minute has passed since it was sent, and the box that was shown doesn't
    // return.
    Reminders::sendRelevantNotifications();
    EXPECT_EQ(planned("box"), "");
    EXPECT_EQ(planned("tournament"), "01 13:00 Начался новый турнир.");
    Reminders::cancelAllNotifications();
    EXPECT_EQ(planned("tournament"), "");
    Reminders::notificationOn = false;
    Reminders::sendRelevantNotifications();
    // While the switch is off, sending must leave no plan behind either.
    send("box", hour);
    EXPECT_EQ(planned("box") + planned("tournament"), "");
}

TEST_F(ReminderTimesTest, whatCodeHasAddedIsKnownWithTheNextStart) {
    auto gulls = std::make_shared<RandomSerializedPushNotification>();
    gulls->name = "gulls";
    gulls->locPrefix = "film_boots_";
    gulls->count = 3;
    int id = Reminders::addNotification(gulls)->id;
    // A copy under a name that is already there isn't added; the caller gets the first object
    // back.
    EXPECT_EQ(Reminders::addNotification(std::make_shared<RandomSerializedPushNotification>(*gulls)), gulls);
    start();
    auto again = Reminders::getNotification("gulls");
    ASSERT_TRUE(again);
    EXPECT_EQ(again->id, id);
    std::string message = again->message();
    // The text is picked from three, but once picked it must stay the same for further calls.
    EXPECT_EQ(again->message(), message);
    EXPECT_TRUE(message == Localization::get("film_boots_1") ||
                message == Localization::get("film_boots_2") || message == Localization::get("film_boots_3"));
    EXPECT_EQ(Reminders::removeNotification("gulls"), again);
    // The removal has to outlast a start as well, or the saved entry would bring it back.
    start();
    EXPECT_FALSE(Reminders::getNotification("gulls"));
}

TEST_F(ReminderTimesTest, messagesMayHoldVariables) {
    Reminders::setVariable("player", "Ann");
    // A known name is replaced, even where its closing brace is missing at the end. An unknown one
    // stays as a plain word without braces, and braces behind a backslash are kept as text.
    EXPECT_EQ(Reminders::substituteVariables(R"({player}, \{sic\} {boots}{player)"), "Ann, {sic} bootsAnn");
}

// Three programs of these names, each of which writes down what it is told. The first one starts what it is to start later.
TEST_F(ReminderTimesTest, theDesktopIsToldEachTextAsItIs) {
    auto programs = Device::dataFolder() / "programs";
    auto put = [&](const char* name, const std::string& text) {
        Files::replace(programs / name, "#!/bin/sh\ncd " + programs.string() + "\n" + text);
        std::filesystem::permissions(programs / name, std::filesystem::perms::owner_all);
    };
    std::string writeDown = R"(printf '%s|' "$@" >> told; echo >> told)";
    // Writes down its own arguments up to the name of the other program and then runs the rest at
    // once, so both end up in one line of the record.
    put("systemd-run", R"(while [ "$1" != notify-send ]; do printf '%s|' "$1" >> told; shift; done; "$@")");
    put("notify-send", writeDown);
    put("systemctl", writeDown);
    std::string before = std::getenv("PATH");
    // The folder goes to the front, so the scripts are found before real programs of the same
    // names, and the rest of the path still serves the shell.
    setenv("PATH", (programs.string() + ":" + before).c_str(), 1);
    // Reading also removes the record, so each call returns what was written since the last one.
    auto told = [&] {
        std::string text = Files::read(programs / "told").value_or("");
        std::filesystem::remove(programs / "told");
        return text;
    };

    DesktopNotifications::startsPrograms = true;
    NotificationsSdk::Notice notice;
    notice.title = "Nearly";
    notice.text = "-q $HOME `ls` \"; ls";
    // Milliseconds here, unlike the seconds of the reminders: one minute after noon gives the
    // 12:01:00 expected below.
    notice.delay = 60'000;
    Sdk::notifications().schedule(7, notice);
    // The name of the timer isn't known beforehand, so it is taken from the record: "--unit=" has
    // seven characters, and the name ends at the next bar.
    std::string first = told(), timer = first.substr(first.find("--unit=") + 7);
    timer = timer.substr(0, timer.find('|'));
    // The lone "--" keeps a text that begins with "-q" from being read as an option. The dollar
    // sign is doubled because systemd would otherwise put in a variable, and the backquotes and
    // the semicolon arrive untouched, since no shell reads them.
    EXPECT_EQ(first, "--user|--quiet|--collect|--unit=" + timer +
                         "|--on-calendar=2026-06-01 12:01:00 UTC|--timer-property=AccuracySec=1s|"
                         "--app-name=Nearly|--|Nearly|-q $$HOME `ls` \"; ls|\n");
    Sdk::notifications().schedule(7, notice);
    EXPECT_EQ(told(), "") << "it is there already";
    start(); // another run of the game
    // The new run didn't start this timer itself, so it must have kept the name to be able to stop
    // it.
    Sdk::notifications().cancel(7);
    EXPECT_EQ(told(), "--user|stop|" + timer + ".timer|\n");
    setenv("PATH", before.c_str(), 1);
}

}
