#include "data/userdata/GEUserData.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class Garden : public GEModel {
public:
    using GEModel::GEModel;
    static void describe(Describe<Garden>&);
};
DESCRIBE(Garden) { d.base<GEModel>().creates<GEModel, int, std::string>().tag(GEModelAttribute, "garden"); }

class GardenData : public GEUserData {
public:
    using GEUserData::GEUserData;
    GEUDFieldNumeric trees{*this, "trees", 2, SyncStrategy::Delta, 0, 5};
    GEUDFieldNumeric height{*this, "height", 7, SyncStrategy::Max, 0, 10};
    GEUDFieldNumeric season{*this, "season", 0, SyncStrategy::LastChange, 0, 3};
    GEUDFieldString sign{*this, "sign", "hello"};
    static void describe(Describe<GardenData>&);
};
DESCRIBE(GardenData) { d.base<GEUserData>().creates<GEUserData, GEModelRef>(); }

class UserDataTest : public testing::Test {
protected:
    std::shared_ptr<GardenData> data() { return std::static_pointer_cast<GardenData>(garden->UserData()); }

    TestGame game;
    std::shared_ptr<Garden> garden = std::make_shared<Garden>(4, "south");
    std::shared_ptr<GEUserData> created = GEUserData::Create(Type::of<GardenData>(), *garden);
};

TEST_F(UserDataTest, fieldsTakeValuesByTheirRule) {
    constexpr int most = std::numeric_limits<int>::max();
    struct {
        const char* field;
        UDChange change;
        bool serverSync, force;
        int result;
    } cases[] = {
        {"trees", {.value = 9}, false, false, 5},    {"trees", {.delta = -9}, false, false, 0},
        {"trees", {.value = 9}, true, false, 9},     {"trees", {.value = 9}, false, true, 9},
        {"trees", {.delta = most}, false, false, 5}, {"trees", {.delta = most}, true, false, most},
        {"height", {.value = 3}, false, false, 7},   {"height", {.value = 99}, false, false, 10},
        {"height", {.value = 3}, false, true, 3},    {"season", {.value = 8}, false, false, 8},
        {"trees", {4, 2}, false, false, 4},          {"trees", {}, false, false, 2},
    };
    for (auto& c : cases) {
        auto data = GEUserData::Create(Type::of<GardenData>(), *garden);
        data->SetIntValue(c.field, c.change, -1, c.serverSync, c.force);
        EXPECT_EQ(static_cast<GEUDFieldNumeric*>(data->Field(c.field))->Value(), c.result)
            << c.field << " " << c.change.value.value_or(-1) << " " << c.change.delta.value_or(-1);
    }
}

TEST_F(UserDataTest, aChangeIsToldWithTheValuesBeforeAndAfter) {
    std::vector<std::pair<int, int>> heard;
    data()->trees.ValueChangeEvent.add([&](int before, int now) { heard.emplace_back(before, now); });
    data()->SetIntValue("trees", {.delta = 1});
    data()->SetIntValue("trees", {.value = 5});
    data()->trees.SetMaxValue(4);
    data()->trees.SetMaxValue(-1);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{2, 3}, {3, 5}, {5, 4}}));
}

TEST_F(UserDataTest, aSaveTakesOneChangeOff) {
    EXPECT_FALSE(data()->IsChanged());
    data()->trees.Init(3);
    EXPECT_FALSE(data()->IsChanged()) << "loading is no change";
    data()->SetIntValue("trees", {.delta = 1});
    data()->SetIntValue("trees", {.delta = 1}); // while the save runs
    data()->MarkAsSaved();
    EXPECT_TRUE(data()->IsChanged());
    data()->MarkAsSaved();
    EXPECT_FALSE(data()->IsChanged());
}

TEST_F(UserDataTest, anOlderTextNeverReplacesANewerOne) {
    data()->SetStringValue("sign", "new", 100);
    data()->SetStringValue("sign", "old", 99);
    EXPECT_EQ(data()->sign.Value(), "new");
    data()->SetStringValue("sign", "same time", 100);
    EXPECT_EQ(data()->sign.Value(), "same time");
    data()->SetStringValue("sign", "hello", 101);
    EXPECT_FALSE(data()->sign.IsDefault()) << "changed back is still changed";
    data()->Reset();
    EXPECT_TRUE(data()->sign.IsDefault());
}

TEST_F(UserDataTest, checksBoundsWithoutClamping) {
    EXPECT_TRUE(data()->CheckValueOnOutOfRange("trees", {.delta = 3}));
    EXPECT_FALSE(data()->CheckValueOnOutOfRange("trees", {.delta = 4}));
    EXPECT_FALSE(data()->CheckValueOnOutOfRange("trees", {.delta = -3}));
    EXPECT_FALSE(data()->CheckValueOnOutOfRange("sign", {.value = 1}));
    EXPECT_FALSE(data()->CheckValueOnOutOfRange("flowers", {.value = 1}));
}

TEST_F(UserDataTest, refusesAFieldOfTheWrongKind) {
    EXPECT_THROW(data()->SetIntValue("sign", {.value = 1}), Error);
    EXPECT_THROW(data()->SetStringValue("trees", "1", 1), Error);
    EXPECT_NO_THROW(data()->SetIntValue("flowers", {.value = 1}));
}

TEST_F(UserDataTest, aModificationFindsItsTypeByName) {
    UDModification modification(1, "one");
    modification.SetModelName("garden");
    EXPECT_EQ(modification.modelType, &Type::of<Garden>());
    modification.SetModelName("nowhere");
    EXPECT_EQ(modification.modelType, nullptr);
    EXPECT_EQ(modification.model_name(), "nowhere");

    auto first = UDModification::createUDModification<Garden>("south", "trees", {.delta = -1});
    auto second = UDModification::createUDModification<Garden>(4, "trees", {.delta = -1});
    EXPECT_NE(first->Name(), second->Name());
    EXPECT_EQ(first->model_name(), "garden");
    EXPECT_EQ(first->model_name_id, "south");
    EXPECT_FALSE(first->model_id);
    EXPECT_EQ(second->model_id, 4);
}

}
