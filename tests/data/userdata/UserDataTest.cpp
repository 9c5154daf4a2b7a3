/*
 * Checks how single fields take, refuse and report values, without a storage or a manager.
 * GardenData has fields with different sync rules and bounds, and the fixture creates it for a
 * garden, from which data() fetches it. Changes come in by field name, and the tests then look at
 * the value, the events and whether the data counts as changed. The last test covers
 * modifications, which find their model type by the text of its tag.
 */
#include "data/entities/GEUserData.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

class Garden : public GEModel {
public:
    using GEModel::GEModel;
    static void describe(Describe<Garden>&);
};
DESCRIBE(Garden) { d.base<GEModel>().creates<GEModel, int, std::string>().tag(geModelAttribute, "garden"); }

class GardenData : public GEUserData {
public:
    using GEUserData::GEUserData;
    // The number behind the name is the value at the start, the last two are the bounds: trees
    // begin at 2 and stay within 0 and 5.
    GEUDFieldNumeric trees{*this, "trees", 2, SyncStrategy::Delta, 0, 5};
    GEUDFieldNumeric height{*this, "height", 7, SyncStrategy::Max, 0, 10};
    GEUDFieldNumeric season{*this, "season", 0, SyncStrategy::LastChange, 0, 3};
    GEUDFieldString sign{*this, "sign", "hello"};
    static void describe(Describe<GardenData>&);
};
DESCRIBE(GardenData) { d.base<GEUserData>().creates<GEUserData, GEModelRef>(); }

class UserDataTest : public testing::Test {
protected:
    std::shared_ptr<GardenData> data() { return std::static_pointer_cast<GardenData>(garden->userData()); }

    TestGame game;
    std::shared_ptr<Garden> garden = std::make_shared<Garden>(4, "south");
    // Declared after the garden, which it needs. Creating the data also ties it to the garden.
    std::shared_ptr<GEUserData> created = GEUserData::create(Type::of<GardenData>(), *garden);
};

// Trees are held at 5 or 0, unless the server or force lets a 9 through. Height keeps the larger
// value, so 3 leaves it at 7 and 99 ends at its bound of 10. Season takes 8 in spite of its bound
// of 3. With {4, 2} the two numbers are not added up, and with {} nothing changes.
TEST_F(UserDataTest, fieldsTakeValuesByTheirRule) {
    // Added to the 2 trees this would overflow an int. The sum has to stop at the largest int
    // instead, and then at 5 if the bounds hold.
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
        // New data for each case, so that the result of one is not the start of the next.
        auto data = GEUserData::create(Type::of<GardenData>(), *garden);
        data->setIntValue(c.field, c.change, -1, c.serverSync, c.force);
        EXPECT_EQ(static_cast<GEUDFieldNumeric*>(data->field(c.field))->value(), c.result)
            << c.field << " " << c.change.value.value_or(-1) << " " << c.change.delta.value_or(-1);
    }
}

TEST_F(UserDataTest, aChangeIsToldWithTheValuesBeforeAndAfter) {
    std::vector<std::pair<int, int>> heard;
    data()->trees.valueChangeEvent.add([&](int before, int now) { heard.emplace_back(before, now); });
    data()->setIntValue("trees", {.delta = 1});
    data()->setIntValue("trees", {.value = 5});
    // Lowers the 5 trees to 4, which is told like any other change. The call after it brings no
    // event.
    data()->trees.setMaxValue(4);
    data()->trees.setMaxValue(-1);
    EXPECT_EQ(heard, (std::vector<std::pair<int, int>>{{2, 3}, {3, 5}, {5, 4}}));
}

TEST_F(UserDataTest, aSaveTakesOneChangeOff) {
    EXPECT_FALSE(data()->isChanged());
    data()->trees.init(3);
    EXPECT_FALSE(data()->isChanged()) << "loading is no change";
    data()->setIntValue("trees", {.delta = 1});
    data()->setIntValue("trees", {.delta = 1}); // while the save runs
    // Changes are counted, not just flagged: of two, this takes one off and one is left. So a
    // change made during a save still gets saved by the next.
    data()->markAsSaved();
    EXPECT_TRUE(data()->isChanged());
    data()->markAsSaved();
    EXPECT_FALSE(data()->isChanged());
}

TEST_F(UserDataTest, anOlderTextNeverReplacesANewerOne) {
    data()->setStringValue("sign", "new", 100);
    data()->setStringValue("sign", "old", 99);
    EXPECT_EQ(data()->sign.value(), "new");
    // An equal time is enough to replace the text, only an older one is ignored.
    data()->setStringValue("sign", "same time", 100);
    EXPECT_EQ(data()->sign.value(), "same time");
    // This is the text from the start, but having it again doesn't make the field default. Only
    // reset() does.
    data()->setStringValue("sign", "hello", 101);
    EXPECT_FALSE(data()->sign.isDefault()) << "changed back is still changed";
    data()->reset();
    EXPECT_TRUE(data()->sign.isDefault());
}

TEST_F(UserDataTest, checksBoundsWithoutClamping) {
    // From 2 trees, 3 more reach the bound of 5 exactly, 4 more make 6 and 3 fewer make -1.
    EXPECT_TRUE(data()->checkValueOnOutOfRange("trees", {.delta = 3}));
    EXPECT_FALSE(data()->checkValueOnOutOfRange("trees", {.delta = 4}));
    EXPECT_FALSE(data()->checkValueOnOutOfRange("trees", {.delta = -3}));
    // A text field and an unknown field are answered with false here, not with an error.
    EXPECT_FALSE(data()->checkValueOnOutOfRange("sign", {.value = 1}));
    EXPECT_FALSE(data()->checkValueOnOutOfRange("flowers", {.value = 1}));
}

TEST_F(UserDataTest, refusesAFieldOfTheWrongKind) {
    EXPECT_THROW(data()->setIntValue("sign", {.value = 1}), Error);
    EXPECT_THROW(data()->setStringValue("trees", "1", 1), Error);
    // A field that doesn't exist is passed over, while one of the wrong kind throws.
    EXPECT_NO_THROW(data()->setIntValue("flowers", {.value = 1}));
}

TEST_F(UserDataTest, aModificationFindsItsTypeByName) {
    UDModification modification(1, "one");
    modification.setModelName("garden");
    EXPECT_EQ(modification.modelType, &Type::of<Garden>());
    // An unknown name clears the type that was found before, but the name itself is kept.
    modification.setModelName("nowhere");
    EXPECT_EQ(modification.modelType, nullptr);
    EXPECT_EQ(modification.model_name(), "nowhere");

    // One names its garden, the other gives its id, and only that reference is filled in. Their
    // own names differ although they ask for the same change.
    auto first = UDModification::createUDModification<Garden>("south", "trees", {.delta = -1});
    auto second = UDModification::createUDModification<Garden>(4, "trees", {.delta = -1});
    EXPECT_NE(first->name(), second->name());
    EXPECT_EQ(first->model_name(), "garden");
    EXPECT_EQ(first->model_name_id, "south");
    EXPECT_FALSE(first->model_id);
    EXPECT_EQ(second->model_id, 4);
}

}
