// What becomes of an event's run when two devices have changed it.
#include "live/events/framework/SharedRun.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A run of three days, as a device stores it; "phone 3 40" are three changes, which brought in 40.
std::string run(const char* from, const char* before, int far, const std::string& devices, int paid = -1,
                bool isOver = false) {
    auto start = parseDateTime(from).value();
    SharedRun run{.from = start,
                  .until = start + std::chrono::days(3),
                  .before = parseDateTime(before).value(),
                  .isOver = isOver,
                  .far = far,
                  .prefs = {{"eventLastRewardedLevel", Text::toText(paid)}}};
    for (auto& device : Text::split(devices, ", ")) {
        auto words = Text::split(device, " ");
        if (words.size() == 3)
            run.devices[words[0]] = {std::stoi(words[1]), {{"miles", std::stoi(words[2])}}};
    }
    JSONNode progress = JSONNode::parse(R"({"far": ")" + Text::toText(far) + R"("})");
    run.addTo(progress);
    return progress.toString();
}

}

TEST(SharedRunTest, ofTwoStatesNothingIsLostWhicheverComesFirst) {
    constexpr const char *monday = "2027-02-01", *tuesday = "2027-02-02", *nextWeek = "2027-02-08",
                         *never = "2020-01-01";
    struct {
        const char* what;
        std::string one, other;
        int far, miles, paid;
        bool isOver;
    } cases[] = {
        {"one knows all of the other", run(monday, never, 2, "phone 3 40"),
         run(monday, never, 1, "phone 3 40, tablet 1 2"), 1, 42, -1, false},
        {"begun there because nobody knew better", run(monday, never, 2, "phone 3 40", 2),
         run(tuesday, never, 0, ""), 2, 40, 2, false},
        {"side by side", run(monday, never, 2, "phone 3 40, tablet 1 2", 2),
         run(monday, never, 3, "phone 1 10, tablet 4 9", 1), 3, 49, 2, false},
        {"the later run, though the older was played longer", run(monday, never, 9, "phone 30 400", 9),
         run(nextWeek, never, 0, "tablet 1 1"), 0, 1, -1, false},
        {"begun anew on the same days, after the first was over",
         run(monday, never, 9, "phone 30 400", 9, true), run(tuesday, monday, 0, "phone 1 1"), 0, 1, -1,
         false},
        {"begun while the clock was ahead", run("2028-02-01", never, 9, "phone 30 400"),
         run(monday, "2028-02-01", 0, "phone 1 1"), 0, 1, -1, false},
        {"over, and the other device had no part in it", run(monday, never, 9, "phone 9 90", 9, true),
         run(tuesday, never, 0, ""), 9, 90, 9, true},
        {"over, but the other device has brought in more", run(monday, never, 9, "phone 9 90", 9, true),
         run(monday, never, 1, "tablet 1 5"), 9, 95, 9, false},
    };
    for (auto& one : cases) {
        SCOPED_TRACE(one.what);
        auto joined = SharedRun::join(one.one, one.other);
        ASSERT_TRUE(joined);
        EXPECT_EQ(joined, SharedRun::join(one.other, one.one)) << "both devices come to the same";
        auto progress = JSONNode::parse(*joined);
        auto run = SharedRun::of(progress).value();
        EXPECT_EQ(progress["far"].asInt(), one.far);
        EXPECT_EQ(run.sum("miles"), one.miles);
        EXPECT_EQ(run.prefs["eventLastRewardedLevel"], Text::toText(one.paid));
        EXPECT_EQ(run.isOver, one.isOver);
        for (auto& part : {one.one, one.other})
            EXPECT_EQ(SharedRun::join(part, *joined), *joined) << "and stay there";
    }
    EXPECT_FALSE(SharedRun::join("12", run(monday, never, 0, ""))) << "stored by an older game";
}

// The tablet has begun the next run while it knew little or nothing of what the phone had done in the one before.
TEST(SharedRunTest, noneIsGivenUpBeforeItIsPaid) {
    auto stateOf = [](const std::string& progress) {
        return SharedRun::of(JSONNode::parse(progress)).value();
    };
    auto textOf = [](const SharedRun& run) {
        JSONClass progress;
        run.addTo(progress);
        return progress.toString();
    };
    auto next = [&](const std::string& last, const std::string& devices) {
        SharedRun begun = stateOf(run("2027-02-08", "2027-02-01", 0, devices));
        begun.takeIn(stateOf(last), last);
        return textOf(begun);
    };
    auto joined = [](const std::string& one, const std::string& other) {
        auto text = SharedRun::join(one, other).value();
        EXPECT_EQ(text, SharedRun::join(other, one)) << "both devices come to the same";
        EXPECT_EQ(text, SharedRun::join(one, text)) << "and stay there";
        EXPECT_EQ(text, SharedRun::join(text, other)) << "and stay there";
        return text;
    };
    auto phones = run("2027-02-01", "2020-01-01", 5, "phone 3 40");
    auto tablets = run("2027-02-01", "2020-01-01", 0, "tablet 1 0", -1, true);

    auto waiting = joined(next(tablets, ""), phones);
    EXPECT_EQ(stateOf(waiting).from, stateOf(phones).from) << "nobody has played in the next one";
    EXPECT_FALSE(stateOf(waiting).isOver);

    auto played = joined(next(tablets, "tablet 2 7"), phones);
    EXPECT_EQ(stateOf(played).sum("miles"), 7);
    EXPECT_TRUE(stateOf(played).owes());

    SharedRun paid = stateOf(phones);
    paid.isOver = true;
    ++paid.devices["phone"].changes;
    for (auto& [late, what] : {std::pair(next(textOf(paid), ""), "begun after the payment"),
                               std::pair(joined(next(tablets, ""), textOf(paid)), "heard of it later")}) {
        auto present = joined(late, phones);
        EXPECT_EQ(stateOf(present).from, stateOf(late).from) << what;
        EXPECT_FALSE(stateOf(present).owes()) << what;
    }
    SharedRun settled = stateOf(played);
    settled.takeIn(paid, textOf(paid));
    EXPECT_FALSE(stateOf(joined(textOf(settled), played)).owes()) << "one device has paid";

    auto alone = run("2027-02-01", "2020-01-01", 4, "tablet 2 30", -1, true);
    auto together = stateOf(joined(next(textOf(paid), "phone 1 1"), next(alone, "tablet 1 1")));
    EXPECT_TRUE(together.owes()) << "each has paid its own, and together they have come further";
    EXPECT_EQ(stateOf(together.earlier).sum("miles"), 70);
}

}
