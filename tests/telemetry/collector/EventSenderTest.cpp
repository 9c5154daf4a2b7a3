/*
 * Runs the event sender and its file storage against a collector played by the test. Events are
 * stored, batches go out as the seconds pass, and the names found in each request go to the answer
 * function, which decides whether the collector takes them, refuses or stays silent. Opening again
 * builds a new storage and sender from the file, as after a restart. The tests then compare what
 * the collector took with what was stored.
 */
#include "telemetry/collector/EventSender.h"

#include "core/files/FileUtils.h"
#include "core/files/FileWriter.h"
#include "engine/base/Random.h"
#include "engine/device/Device.h"
#include "engine/libs/Web.h"
#include "telemetry/collector/FileEventStorage.h"
#include "tests/support/FaultyDisk.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// A collector that does with each batch what the test says.
class EventSenderTest : public testing::Test {
protected:
    // A lambda without captures turned into a plain function pointer, which is what allows it to
    // be constexpr.
    static constexpr WebAnswer (*ok)() = [] { return WebAnswer{200, "ok"}; };

    void SetUp() override {
        // The body is URL-encoded JSON, so the search is for the encoded form of "name":" and the
        // name ends at the next encoded quote: %22name%22%3A%22e5%22 gives e5. This works because
        // the names in these tests hold only letters and digits.
        Web::answer([this](const WebRequest& request) {
            std::vector<std::string> names;
            std::string text = request.sentText();
            const std::string name = "%22name%22%3A%22";
            for (size_t at = 0; (at = text.find(name, at)) != text.npos;) {
                at += name.size();
                names.push_back(text.substr(at, text.find("%22", at) - at));
            }
            return answer(names);
        });
        open();
    }
    // Only what has reached the file survives this, since the new storage starts from load(). The
    // sender must be made after the storage, which it is given.
    void open() {
        storage = std::make_shared<FileEventStorage>();
        storage->load();
        game.frames(2);
        sender = std::make_shared<EventSender>("http://collector/events", storage, 60, 8);
        sender->start();
    }
    void pass(int seconds) { game.frames(seconds, 1); }
    void store(const std::string& name) {
        // The value holds a quote, a control character, a line break and a brace, so each stored
        // event also tests the escaping in the file and in the request.
        storage->storeEvent({name, {{"why", "\"\1\n}"}}, 1700000000}, false);
    }
    static std::string file() {
        // A missing file gives "none" and so differs from one that exists but has been emptied.
        return FileWriter::read(FileUtils::getSandBoxPathToFile("events.txt")).value_or("none");
    }

    TestGame game;
    std::vector<std::string> taken;
    // The collector's side of the agreement: a batch may come twice, and a name already known is
    // skipped. The order of first arrival is kept.
    std::function<WebAnswer(const std::vector<std::string>&)> answer = [this](auto& names) {
        for (auto& name : names) // what came before has the same number
            if (std::ranges::find(taken, name) == taken.end()) taken.push_back(name);
        return ok();
    };
    std::shared_ptr<FileEventStorage> storage;
    std::shared_ptr<EventSender> sender;
};

TEST_F(EventSenderTest, eachEventArrivesOnceHoweverTheCollectorBehaves) {
    Random chance{7};
    // A copy is needed, because the new function replaces the member and would otherwise call
    // itself.
    auto take = answer;
    bool isAwake = false;
    answer = [&](auto& names) {
        // Of five equally likely cases only the first takes the batch. The answer "OK " has status
        // 200 but was not taken, so the sender must not count it as success and has to send the
        // batch again.
        int luck = isAwake ? 0 : chance.range(0, 5);
        if (luck == 0) return take(names), WebAnswer{200, "\"ok\""};
        return luck == 1 ? WebAnswer{503, ""} : luck == 2 ? WebAnswer{200, "OK "} : WebAnswer{};
    };
    std::vector<std::string> stored;
    for (int i = 0; i < 200; ++i) {
        store(stored.emplace_back("e" + std::to_string(i)));
        pass(20);
        if (i % 37 == 0) open(); // the game was killed
    }
    isAwake = true;
    pass(3600);
    // Compares the order too: neither failures nor restarts may let a later event overtake an
    // earlier one.
    EXPECT_EQ(taken, stored);
    EXPECT_EQ(storage->storedEventsCount(), 0);
    EXPECT_EQ(file(), "");
}

TEST_F(EventSenderTest, anEventThatIsRefusedAloneIsGivenUpAndAllOthersArrive) {
    auto take = answer;
    answer = [&](auto& names) {
        // One bad event spoils the whole batch, so the sender has to narrow it down until the bad
        // one stands alone. Numbers 5 and 6 are neighbours, so two can meet in one batch.
        bool isBad = std::ranges::any_of(names, [](auto& name) { return name.starts_with("bad"); });
        return isBad ? WebAnswer{200, R"({"error": "what is that?"})"} : take(names);
    };
    std::vector<std::string> good;
    for (int i = 0; i < 12; ++i) {
        store(i == 0 || i == 5 || i == 6 ? "bad" + std::to_string(i)
                                         : good.emplace_back("e" + std::to_string(i)));
    }
    for (int i = 0; i < 60; ++i) {
        store(good.emplace_back("later" + std::to_string(i)));
        pass(600);
    }
    EXPECT_EQ(storage->storedEventsCount(), 0);
    // Sorted, as good events that shared a batch with a bad one may arrive later than others.
    std::ranges::sort(good);
    std::ranges::sort(taken);
    EXPECT_EQ(taken, good);
}

TEST_F(EventSenderTest, aCollectorThatRefusesEverythingForAWhileCostsNothing) {
    auto take = answer;
    // Every event is refused here, even alone, for two hours. Unlike in the test above, none may
    // be given up, and all five must arrive once the collector recovers.
    answer = [](auto&) { return WebAnswer{400, ""}; };
    for (int i = 0; i < 5; ++i) store("e" + std::to_string(i));
    pass(7200);
    EXPECT_EQ(storage->storedEventsCount(), 5);
    answer = take;
    pass(3600);
    EXPECT_EQ(taken.size(), 5u);
}

TEST_F(EventSenderTest, aFullDiskAndHalfALineCostNoLaterEvent) {
    // No answer at all, so nothing leaves the storage and the file alone decides what is found
    // later.
    answer = [](auto&) { return WebAnswer{}; };
    store("first");
    game.frames(2);
    FaultyDisk::watch(Device::dataFolder());
    // The second event is stored while the disk is full. It must be kept and written once there is
    // room again, before the third.
    FaultyDisk::then = FaultyDisk::Fault::Full;
    store("second");
    game.frames(5);
    FaultyDisk::then = FaultyDisk::Fault::None;
    store("third");
    game.frames(5);
    FaultyDisk::watch({});
    // The start of a line without its end, as left by a write that was cut off. The event stored
    // next must not be glued to it and lost.
    FileWriter::append(FileUtils::getSandBoxPathToFile("events.txt"), "9\1half");
    open();
    store("fourth");
    game.frames(5);
    // Opened once more so that the fourth event, too, has to come from the file.
    open();
    auto events = storage->getEvents(100);
    std::vector<std::string> names;
    for (auto& event : events) names.push_back(event.name);
    EXPECT_EQ(names, (std::vector<std::string>{"first", "second", "third", "fourth"}));
    EXPECT_TRUE(std::ranges::is_sorted(events, {}, &StoredEvent::id));
}

}
