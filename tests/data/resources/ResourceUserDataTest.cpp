#include "data/resources/ResourceUserData.h"
#include "core/steplets/TimeUtils.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class ResourceUserDataTest : public testing::Test {
protected:
    static std::shared_ptr<ResourceModel> resource(const std::string& name, int count) {
        auto model = std::make_shared<ResourceModel>(1, name);
        model->DefaultMaxValue = 10;
        model->DefaultRestorePeriod = 1800;
        model->DefaultRestoreDeltaValue = 1;
        model->DefaultIncrementalMaxValue = 5;
        GEUserData::Create(Type::of<ResourceUserData>(), *model);
        model->ResourceUserData()->SetIntValue("count", {.value = count});
        return model;
    }

    // What the manager of the player's data does with them.
    void apply(UDModifications list, bool serverSync = false) {
        if (!serverSync)
            for (size_t i = 0, count = list.size(); i < count; i++)
                find(*list[i])->AddCollaterialModifications(*list[i], list);
        for (auto& modification : list) {
            auto userData = find(*modification);
            auto ready = userData->PreprocessModification(modification, serverSync);
            if (!serverSync) ready->applyTime = now();
            userData->SetIntValue(ready->field_name, ready->change, ready->applyTime, serverSync);
        }
    }
    std::shared_ptr<ResourceUserData> find(const UDModification& modification) {
        return (modification.model_name_id == "life" ? life : bonus)->ResourceUserData();
    }
    static int now() { return TimeUtils::GetUnixTimeStamp(); }

    std::shared_ptr<ResourceUserData> lives() { return life->ResourceUserData(); }

    TestGame game;
    std::shared_ptr<ResourceModel> life = resource("life", 5), bonus = resource("bonusLife", 2);
};

TEST_F(ResourceUserDataTest, regenerationStartsWhenTheFirstLifeIsSpent) {
    EXPECT_EQ(lives()->TimeToRestore(), 0);
    apply(lives()->CreateModificationByValue(-1));
    int start = now();
    EXPECT_EQ(lives()->Value(), 4);
    EXPECT_EQ(lives()->LastRestoreStartTime(), start);

    game.seconds(600);
    apply(lives()->CreateModificationByValue(-1));
    EXPECT_EQ(lives()->Value(), 3);
    EXPECT_EQ(lives()->LastRestoreStartTime(), start) << "the running period goes on";
    EXPECT_EQ(lives()->TimeToRestore(), 1200);
}

TEST_F(ResourceUserDataTest, modificationsForTheGame) {
    struct {
        const char* what;
        int count;
        UDModifications (*make)(const ResourceUserData&);
        std::vector<std::string> expected;
    } cases[] = {
        {"one of five",
         5,
         [](auto& r) { return r.CreateModificationByValue(-1); },
         {"count-1", "last_restore_start_time"}},
        {"one of three", 3, [](auto& r) { return r.CreateModificationByValue(-1); }, {"count-1"}},
        {"more than fits", 3, [](auto& r) { return r.CreateModificationByValue(4, true); }, {"count+2"}},
        {"nothing fits", 5, [](auto& r) { return r.CreateModificationByValue(4, true); }, {}},
        {"more than there is",
         3,
         [](auto& r) {
             UDModifications list;
             EXPECT_EQ(r.AddModificationByDeltaClamped(-8, list), -3);
             return list;
         },
         {"count-3"}},
        {"all",
         7,
         [](auto& r) { return r.CreateDepletingModification(); },
         {"count-7", "last_restore_start_time"}},
        {"a skill",
         7,
         [](auto& r) { return r.CreateeModificationsOnSkillUsing(); },
         {"count-1", "modified_at"}},
    };
    for (auto& c : cases) {
        auto model = resource("life", c.count);
        std::vector<std::string> names;
        for (auto& modification : c.make(*model->ResourceUserData())) {
            UDChange change = modification->change;
            names.push_back(
                modification->field_name +
                (change.delta ? Text::format(*change.delta < 0 ? "{0}" : "+{0}", *change.delta) : ""));
        }
        EXPECT_EQ(names, c.expected) << c.what;
    }
}

TEST_F(ResourceUserDataTest, unlimitedTimeIsAddedToTheEnd) {
    apply(lives()->CreateModificationInfiniteFor(3600));
    EXPECT_EQ(lives()->InfiniteExpireTime(), 3600);
    game.seconds(3000);
    apply(lives()->CreateModificationInfiniteFor(3600));
    EXPECT_EQ(lives()->InfiniteExpireTime(), 4200);

    apply(lives()->CreateModificationByValue(-1));
    EXPECT_EQ(lives()->Value(), 5) << "nothing is taken from an unlimited resource";
    EXPECT_TRUE(lives()->CheckValueOnOutOfRange("count", {.delta = -99}));
    game.seconds(4200);
    EXPECT_FALSE(lives()->IsInfinited());
}

TEST_F(ResourceUserDataTest, unlimitedTimeOfAnotherDeviceCountsFromItsOwnStart) {
    auto grant = lives()->CreateModificationInfiniteFor(3600)[0];
    grant->applyTime = now() - 3000;
    apply({grant}, true);
    EXPECT_EQ(lives()->InfiniteExpireTime(), 600);
}

TEST_F(ResourceUserDataTest, bonusResourcesAreSpentToo) {
    life->SetBonusResourcesModels({bonus});
    apply(lives()->CreateModificationByValue(-3));
    EXPECT_EQ(lives()->Value(), 2);
    EXPECT_EQ(bonus->ResourceUserData()->Value(), 0);

    bonus->ResourceUserData()->SetIntValue("count", {.value = 5});
    apply(lives()->CreateModificationByValue(-1));
    EXPECT_EQ(bonus->ResourceUserData()->Value(), 4);
    EXPECT_EQ(bonus->ResourceUserData()->LastRestoreStartTime(), now()) << "it has a clock of its own";
}

TEST_F(ResourceUserDataTest, changesAreToldInOrderInTheNextFrame) {
    std::vector<std::pair<int, int>> heard;
    lives()->ValueChangedEvent.add([&](int before, int now) { heard.emplace_back(before, now); });
    apply(lives()->CreateModificationByValue(2));
    apply(lives()->CreateModificationByValue(-4));
    EXPECT_TRUE(heard.empty());
    game.frames(2);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{5, 7}, {7, 3}}));
}

TEST_F(ResourceUserDataTest, aHigherCapacityTakesMore) {
    lives()->SetAutoClamp(true);
    lives()->SetIntValue("max", {.value = 12});
    apply(lives()->CreateModificationByValue(20));
    EXPECT_EQ(lives()->Value(), 12);
}

TEST_F(ResourceUserDataTest, noticesThatTheClockWasSetBack) {
    EXPECT_TRUE(lives()->CheckForTimeTravel().empty());
    lives()->SetIntValue("count", {.value = 1}, now() + 5000);
    EXPECT_EQ(lives()->CheckForTimeTravel().size(), 1u);
}

}
