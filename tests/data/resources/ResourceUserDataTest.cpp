/*
 * Checks how a resource such as lives is spent, restored and made unlimited for a time. Methods of
 * ResourceUserData give lists of modifications, and apply in the fixture carries them out, as a
 * local change or as one that came from the server. Time comes from two sources, the game's
 * running time and a clock that can be set, and many tests move one without the other. The clock
 * is shared, so tests that set it reset it at the end.
 */
#include "data/resources/ResourceUserData.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class ResourceUserDataTest : public testing::Test {
protected:
    // With these limits a count of 5 is full: spending below it starts the restoration, which
    // takes 1800 seconds. The user data has to be created before its count can be set.
    static std::shared_ptr<ResourceModel> resource(const std::string& name, int count) {
        auto model = std::make_shared<ResourceModel>(1, name);
        model->defaultMaxValue = 10;
        model->defaultRestorePeriod = 1800;
        model->defaultRestoreDeltaValue = 1;
        model->defaultIncrementalMaxValue = 5;
        GEUserData::create(Type::of<ResourceUserData>(), *model);
        model->resourceUserData()->setIntValue("count", {.value = count});
        return model;
    }

    // What the manager of the player's data does with them.
    void apply(UDModifications list, bool serverSync = false) {
        // A local change may bring others with it, such as spending the bonus. The number is taken
        // before the loop, so those added at the end are applied but not asked for more.
        if (!serverSync)
            for (size_t i = 0, count = list.size(); i < count; i++)
                find(*list[i])->addCollateralModifications(*list[i], list);
        for (auto& modification : list) {
            auto userData = find(*modification);
            auto ready = userData->preprocessModification(modification, serverSync);
            // A local change happens now; one from the server keeps the time it was made at, on
            // which the remaining unlimited time depends.
            if (!serverSync) ready->applyTime = now();
            userData->setIntValue(ready->field_name, ready->change, ready->applyTime, serverSync);
        }
    }
    std::shared_ptr<ResourceUserData> find(const UDModification& modification) {
        return (modification.model_name_id == "life" ? life : bonus)->resourceUserData();
    }
    static int now() { return TimeUtils::getUnixTimeStamp(); }

    std::shared_ptr<ResourceUserData> lives() { return life->resourceUserData(); }

    // Declared before the models, so it is built before them and destroyed after them.
    TestGame game;
    std::shared_ptr<ResourceModel> life = resource("life", 5), bonus = resource("bonusLife", 2);
};

TEST_F(ResourceUserDataTest, regenerationStartsWhenTheFirstLifeIsSpent) {
    EXPECT_EQ(lives()->timeToRestore(), 0);
    apply(lives()->createModificationByValue(-1));
    int start = now();
    EXPECT_EQ(lives()->value(), 4);
    EXPECT_EQ(lives()->lastRestoreStartTime(), start);

    // 600 of the 1800 seconds are gone when the second life is spent, so 1200 remain; a restart
    // would show 1800.
    game.seconds(600);
    apply(lives()->createModificationByValue(-1));
    EXPECT_EQ(lives()->value(), 3);
    EXPECT_EQ(lives()->lastRestoreStartTime(), start) << "the running period goes on";
    EXPECT_EQ(lives()->timeToRestore(), 1200);
}

TEST_F(ResourceUserDataTest, modificationsForTheGame) {
    struct {
        const char* what;
        int count;
        // Lambdas without captures fit into a plain function pointer, so a case gets all it needs
        // from its argument.
        UDModifications (*make)(const ResourceUserData&);
        std::vector<std::string> expected;
    } cases[] = {
        {"one of five",
         5,
         [](auto& r) { return r.createModificationByValue(-1); },
         {"count-1", "last_restore_start_time"}},
        {"one of three", 3, [](auto& r) { return r.createModificationByValue(-1); }, {"count-1"}},
        {"more than fits", 3, [](auto& r) { return r.createModificationByValue(4, true); }, {"count+2"}},
        {"nothing fits", 5, [](auto& r) { return r.createModificationByValue(4, true); }, {}},
        {"more than there is",
         3,
         [](auto& r) {
             UDModifications list;
             // Just 3 are there, so 3 of the 8 are taken, and the amount really taken is returned.
             EXPECT_EQ(r.addModificationByDeltaClamped(-8, list), -3);
             return list;
         },
         {"count-3"}},
        {"all",
         7,
         [](auto& r) { return r.createDepletingModification(); },
         {"count-7", "last_restore_start_time"}},
        {"a skill",
         7,
         [](auto& r) { return r.createModificationsOnSkillUsing(); },
         {"count-1", "modified_at"}},
    };
    for (auto& c : cases) {
        // A new model for each case, so that no count carries over to the next.
        auto model = resource("life", c.count);
        std::vector<std::string> names;
        for (auto& modification : c.make(*model->resourceUserData())) {
            UDChange change = modification->change;
            // A change by an amount is written with its sign, as in "count+2"; a field set to a
            // value is written by name alone. A start time appears in the cases that fall from 5
            // or more to below 5, so 7 - 1 = 6 has none.
            names.push_back(
                modification->field_name +
                (change.delta ? Text::format(*change.delta < 0 ? "{0}" : "+{0}", *change.delta) : ""));
        }
        EXPECT_EQ(names, c.expected) << c.what;
    }
}

TEST_F(ResourceUserDataTest, unlimitedTimeIsAddedToTheEnd) {
    apply(lives()->createModificationInfiniteFor(3600));
    EXPECT_EQ(lives()->infiniteExpireTime(), 3600);
    // 3600 - 3000 = 600 seconds are left, and the second grant adds to them: 600 + 3600 = 4200.
    game.seconds(3000);
    apply(lives()->createModificationInfiniteFor(3600));
    EXPECT_EQ(lives()->infiniteExpireTime(), 4200);

    apply(lives()->createModificationByValue(-1));
    EXPECT_EQ(lives()->value(), 5) << "nothing is taken from an unlimited resource";
    // While the resource is unlimited, even a loss far beyond the count is in range.
    EXPECT_TRUE(lives()->checkValueOnOutOfRange("count", {.delta = -99}));
    game.seconds(4200);
    EXPECT_FALSE(lives()->isInfinited());
}

TEST_F(ResourceUserDataTest, unlimitedTimeOfAnotherDeviceCountsFromItsOwnStart) {
    auto grant = lives()->createModificationInfiniteFor(3600)[0];
    // Made 3000 seconds ago on the other device, so 600 of its 3600 seconds are left. The sync
    // flag keeps apply from replacing this time.
    grant->applyTime = now() - 3000;
    apply({grant}, true);
    EXPECT_EQ(lives()->infiniteExpireTime(), 600);
}

TEST_F(ResourceUserDataTest, noClockThatIsSetGivesOrTakesUnlimitedTime) {
    DateTime today = DateTimeProvider::utcNow();
    // Moves the date without letting game time pass.
    auto setDay = [&](int day) { DateTimeProvider::setUtcNow(today + std::chrono::days(day)); };
    for (int day : {0, 1, -2, 0}) { // it is wrong when the time begins
        setDay(day);
        apply(lives()->createModificationInfiniteFor(3600));
        // Three times 600 seconds pass while the date jumps about, and just these count: 3600 -
        // 1800 = 1800.
        for (int other : {2, -3, 0}) {
            setDay(other);
            game.seconds(600);
            EXPECT_TRUE(lives()->isInfinited());
        }
        EXPECT_EQ(lives()->infiniteExpireTime(), 1800);
        game.seconds(1800);
        for (int other : {-3, 0}) {
            setDay(other);
            EXPECT_FALSE(lives()->isInfinited());
        }
    }
    apply(lives()->createModificationInfiniteFor(3600));
    // After a restart the stored uptime is of no use, which leaves the date to go by. With the
    // date a day back, the time left must still not exceed the 3600 granted.
    lives()->setIntValue("infinite_uptime",
                         {.value = GEUDFieldNumeric::maxTime}); // the device was started again
    setDay(-1);
    EXPECT_EQ(lives()->infiniteExpireTime(), 3600);
    // Once these corrections are applied, the time runs down again: 3600 - 1800 = 1800.
    apply(lives()->checkForTimeTravel());
    game.seconds(1800);
    EXPECT_EQ(lives()->infiniteExpireTime(), 1800);
    DateTimeProvider::reset();
}

TEST_F(ResourceUserDataTest, moreUnlimitedTimeByAClockThatIsAheadIsNoLonger) {
    DateTime today = DateTimeProvider::utcNow();
    apply(lives()->createModificationInfiniteFor(900));
    // Each round uses up 300 seconds and adds 900 under a wrong date. The sum must be the same
    // before and after the date is put right; the first round goes from 600 to 1500.
    for (int day : {0, 2, 365, 1}) {
        game.seconds(300);
        DateTimeProvider::setUtcNow(today + std::chrono::days(day));
        int left = lives()->infiniteExpireTime();
        apply(lives()->createModificationInfiniteFor(900));
        EXPECT_EQ(lives()->infiniteExpireTime(), left + 900) << day;
        DateTimeProvider::reset();
        EXPECT_EQ(lives()->infiniteExpireTime(), left + 900) << "set right after " << day;
    }
    auto others = lives()->createModificationInfiniteFor(900)[0];
    others->applyTime = now() + 800 * 24 * 3600;
    // The four rounds leave 3300 seconds and the grant makes it 4200. The same grant arriving
    // again must add nothing, even with a time 800 days ahead.
    for (int time = 0; time < 2; time++) { // the second time nothing is new
        apply({others}, true);
        EXPECT_EQ(lives()->infiniteExpireTime(), 5 * 900 - 4 * 300 + 900) << "won on another device";
    }
    game.seconds(5 * 900 - 4 * 300 + 900);
    EXPECT_FALSE(lives()->isInfinited());
}

TEST_F(ResourceUserDataTest, bonusResourcesAreSpentToo) {
    life->setBonusResourcesModels({bonus});
    // The bonus is charged along with the lives and stops at zero: lives go from 5 to 2, the bonus
    // from 2 to 0.
    apply(lives()->createModificationByValue(-3));
    EXPECT_EQ(lives()->value(), 2);
    EXPECT_EQ(bonus->resourceUserData()->value(), 0);

    // Filled to 5 first, so that losing one starts the restoration of the bonus itself.
    bonus->resourceUserData()->setIntValue("count", {.value = 5});
    apply(lives()->createModificationByValue(-1));
    EXPECT_EQ(bonus->resourceUserData()->value(), 4);
    EXPECT_EQ(bonus->resourceUserData()->lastRestoreStartTime(), now()) << "it has a clock of its own";
}

TEST_F(ResourceUserDataTest, changesAreToldInOrderInTheNextFrame) {
    std::vector<std::pair<int, int>> heard;
    lives()->valueChangedEvent.add([&](int before, int now) { heard.emplace_back(before, now); });
    apply(lives()->createModificationByValue(2));
    apply(lives()->createModificationByValue(-4));
    // Events wait for the next frame, but each keeps its own pair of values: 5 to 7, then 7 to 3,
    // and not one step from 5 to 3.
    EXPECT_TRUE(heard.empty());
    game.frames(2);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{5, 7}, {7, 3}}));
}

TEST_F(ResourceUserDataTest, aHigherCapacityTakesMore) {
    // Without a limit 5 + 20 would give 25; the clamp stops it at the new maximum of 12.
    lives()->setAutoClamp(true);
    lives()->setIntValue("max", {.value = 12});
    apply(lives()->createModificationByValue(20));
    EXPECT_EQ(lives()->value(), 12);
}

TEST_F(ResourceUserDataTest, noticesThatTheClockWasSetBack) {
    EXPECT_TRUE(lives()->checkForTimeTravel().empty());
    // A change stamped 5000 seconds ahead of now looks as if the clock was set back since, and one
    // correction is expected.
    lives()->setIntValue("count", {.value = 1}, now() + 5000);
    EXPECT_EQ(lives()->checkForTimeTravel().size(), 1u);
}

}
