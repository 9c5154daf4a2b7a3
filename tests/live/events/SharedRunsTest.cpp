// What becomes of an event's runs when several devices play them.
#include "live/events/framework/SharedRuns.h"

#include "engine/base/Random.h"
#include "tests/support/ChanceSeed.h"

#include <gtest/gtest.h>

namespace game {

namespace {

constexpr const char *levelsKey = "levels", *lastGiftKey = "eventLastRewardedLevel";

using Gifts = std::set<std::pair<DateTime, int>>; // of a run, one for each level

// A year of one player, who lives by the rules of the game: a run lasts ten days of two weeks.
struct Life {
    std::vector<std::string> devices{3, SharedRuns().toText()}; // what is stored there
    Gifts reached, paid;
    int payments = 0;

    void visit(size_t device, DateTime now, bool isOfCalendar, int levels, bool takesGifts) {
        auto runs = SharedRuns::of(devices[device]).value();
        std::string name = std::to_string(device);
        while (!runs.present().isOver() && runs.present().until <= now) {
            takeGifts(runs, name);
            runs.present().end();
        }
        if (runs.present().isOver()) begin(runs, now, isOfCalendar);
        if (auto& run = runs.present(); !run.isOver()) {
            levels += run.sum(levelsKey);
            run.far = std::max(run.far, levels);
            run.count(name, {{levelsKey, levels}});
            for (int level = 1; level <= levels; ++level) reached.emplace(run.from, level);
            if (takesGifts) takeGifts(runs, name);
        }
        devices[device] = runs.toText();
    }

    static void begin(SharedRuns& runs, DateTime now, bool isOfCalendar) {
        constexpr std::chrono::days pause(14), length(10);
        std::optional<DateTime> window;
        if (isOfCalendar) window = DateTime(now.time_since_epoch() / pause * pause);
        DateTime from = window.value_or(now);
        auto isSame = [&](auto& entry) { return entry.second.until > from; };
        if (from + length <= now || std::ranges::any_of(runs.all(), isSame)) return;
        runs.begin(window);
        runs.present().until = from + length;
        runs.present().prefs = {{lastGiftKey, "0"}};
    }

    void takeGifts(SharedRuns& runs, const std::string& device) {
        auto& run = runs.present();
        int last = std::stoi(run.prefs[lastGiftKey]), all = run.sum(levelsKey);
        for (int level = last + 1; level <= all; ++level, ++payments) paid.emplace(run.from, level);
        run.prefs[lastGiftKey] = std::to_string(std::max(last, all));
        run.count(device, {}, all > last);
    }

    void meet(size_t one, size_t other) {
        devices[one] = devices[other] = SharedRuns::join(devices[one], devices[other]).value();
    }
    void meetAll() {
        for (size_t device : {1, 2, 1, 0}) meet(device, 0);
        meet(2, 0);
    }
};

}

TEST(SharedRunsTest, whicheverDevicesMeetFirstAllComeToTheSameAndEachGiftIsPaid) {
    for (int seed = 0; seed < 60; ++seed) {
        SCOPED_TRACE(seed);
        engine::Random chance(engine::chanceSeed() * 1000 + uint64_t(seed));
        Life life;
        int day = 0;
        auto visit = [&](int levels) {
            auto device = size_t(chance.range(0, 3));
            life.visit(device, DateTime(std::chrono::days(20'000 + day)), seed % 2, levels,
                       chance.range(0, 2));
            return device;
        };
        while (day < 365) {
            size_t device = visit(chance.range(0, 4));
            if (chance.range(0, 2)) life.meet(device, size_t(chance.range(0, 3)));
            EXPECT_LT(life.devices[device].size(), 2000u);
            int before = std::exchange(day, day + chance.range(1, 5));
            if (day / 14 == before / 14) continue;
            auto texts = life.devices;
            life.meetAll(); // who is away for three runs may lose a gift
            for (int i = 0; i < 3; ++i) {
                chance.shuffle(texts);
                auto all = SharedRuns::join(texts[0], SharedRuns::join(texts[1], texts[2]).value());
                EXPECT_EQ(all, life.devices[0]);
                EXPECT_EQ(SharedRuns::join(texts[0], *all), all) << "and stay there";
            }
        }
        life.meetAll();
        day += 30;
        visit(0);
        life.meetAll();
        EXPECT_TRUE(std::ranges::includes(life.paid, life.reached));
        int payments = life.payments;
        for (int i = 0; i < 5; ++i) visit(0);
        EXPECT_EQ(life.payments, payments) << "nothing is paid again";
    }
}

// It kept the run before as a text, and that the one before it, and so on.
TEST(SharedRunsTest, whatAnOlderGameHasStoredGoesOn) {
    auto stored = [](const char* from, const char* until, const std::string& earlier) {
        JSONNode progress =
            JSONNode::parse(R"({"run": {"over": 0, "far": 4, "saves": 9, "prefs": {"startPopupShowed": "1"},
            "devices": {"-": {"changes": 0, "levels": 0}, "5f0c": {"changes": 5, "levels": 4}}}})");
        progress["run"]["from"] = from;
        progress["run"]["until"] = until;
        progress["run"]["earlier"] = earlier;
        return progress.toString();
    };
    auto last = stored("2027-02-08 10:00:00", "2027-02-11 10:00:00", stored("2027-02-01", "2027-02-04", ""));
    auto text = SharedRuns::of(stored("2027-02-15 10:00:00", "2027-02-18 10:00:00", last)).value().toText();
    EXPECT_EQ(text.find('\\'), text.npos) << "nothing stands in a text within a text";
    auto runs = SharedRuns::of(text).value();
    for (const char* from : {"2027-02-08 10:00:00", "2027-02-15 10:00:00"}) {
        EXPECT_EQ(toText(runs.present().from), from) << "the earlier one isn't paid yet";
        EXPECT_EQ(runs.present().sum("levels"), 4);
        EXPECT_FALSE(runs.present().isOver());
        runs.present().end();
    }
    EXPECT_TRUE(runs.present().isOver());
}

}
