/*
 * Writes changed user data out and reads it back into fresh models, once as a JSON array and once
 * through an SQLite table. Both ways take the same path: ponds() makes models with default data,
 * changed() alters two of them for prepareModels(), loadModels() fills a second set, and
 * expectLoaded() compares it. As the second set starts with defaults, a changed value in it must
 * have come through the stored form.
 */
#include "data/spare/GEUserDataJsonModelProviderStrategy.h"
#include "data/spare/GEUserDataSQLiteModelProviderStrategy.h"
#include "data/sqlite/SqliteDatabaseManager.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

namespace {

class Pond : public GEModel {
public:
    using GEModel::GEModel;
    static void describe(Describe<Pond>&);
};
DESCRIBE(Pond) { d.base<GEModel>(); }

class PondData : public GEUserData {
public:
    using GEUserData::GEUserData;
    GEUDFieldNumeric fish{*this, "fish", 2, SyncStrategy::LastChange};
    GEUDFieldString sign{*this, "sign", "hello"};
    static void describe(Describe<PondData>&);
};
DESCRIBE(PondData) {
    // The text of the tag is also the name of the first column in the table below.
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geModelNameFieldName, "pond");
}

class UserDataRecordsTest : public testing::Test {
protected:
    static GEModels ponds(int count) {
        GEModels ponds;
        for (int i = 0; i < count; i++) {
            // The quote in the name, like those in the sign later, would break an SQL text that
            // takes values as they are.
            ponds.push_back(std::make_shared<Pond>(i, "pond '" + std::to_string(i)));
            GEUserData::create(Type::of<PondData>(), *ponds.back());
        }
        return ponds;
    }
    static PondData& dataOf(const std::shared_ptr<GEModel>& pond) {
        return static_cast<PondData&>(*pond->userData());
    }
    // The second and the last one have changed.
    static GEUserDataModelProviderStrategy::UserDataList changed(const GEModels& ponds) {
        // Needs two ponds or more. Of 3 these are numbers 1 and 2, of 11 they are 1 and 10.
        for (auto& pond : {ponds[1], ponds.back()}) {
            // The times 70 and 80 differ, so that a mix-up between the two fields would show.
            dataOf(pond).fish.setValue(5, false, false, 70);
            dataOf(pond).sign.setValue("'no swimming'", 80);
        }
        return {ponds[1]->userData(), ponds.back()->userData()};
    }
    static void expectLoaded(const GEModels& ponds, size_t loaded) {
        EXPECT_EQ(loaded, 2u);
        for (auto& pond : {ponds[1], ponds.back()}) {
            EXPECT_EQ(dataOf(pond).fish.value(), 5);
            EXPECT_EQ(dataOf(pond).fish.lastModificationTime(), 70);
            EXPECT_EQ(dataOf(pond).sign.value(), "'no swimming'");
            EXPECT_EQ(dataOf(pond).sign.lastModificationTime(), 80);
            EXPECT_FALSE(dataOf(pond).isChanged()) << "it is as it was stored";
        }
        // The first pond was not stored and must keep its default.
        EXPECT_EQ(dataOf(ponds[0]).sign.value(), "hello");
    }

    TestGame game;
    const Type& type = Type::of<PondData>();
};

}

TEST_F(UserDataRecordsTest, comeBackFromAnArray) {
    GEUserDataJsonModelProviderStrategy strategy;
    std::string text = strategy.prepareModels(changed(ponds(3))).toString();
    auto again = ponds(3);
    expectLoaded(again, strategy.loadModels(type, JSONNode::parse(text), again).size());
    // The base type is refused even when there is nothing to load.
    EXPECT_THROW(strategy.loadModels(Type::of<GEUserData>(), JSONArray(), again), Error);
}

TEST_F(UserDataRecordsTest, comeBackFromATableHoweverManyThereAre) {
    GEUserDataSQLiteModelProviderStrategy strategy;
    auto db = SqliteDatabaseManager::getDatabase("ponds.sqlite");
    for (int count : {3, 11}) {
        // Both rounds use the same database, so the table of the first has to go before the
        // second.
        EXPECT_TRUE(db->executeNonQuery(
            {{"drop table if exists ponds"}, {"create table ponds (pond, fish, d_fish, sign, d_sign)"}}));
        for (int i = 0; i < 2; i++) // the second time in the place of the first rows
            EXPECT_TRUE(db->executeNonQuery(strategy.prepareModels(changed(ponds(count)), "ponds")));
        auto again = ponds(count);
        expectLoaded(again, strategy.loadModels(type, *db, "ponds", again).size());
    }
    // A missing column is an error, rather than a field that quietly keeps its default.
    EXPECT_TRUE(db->executeNonQuery({{"alter table ponds drop column d_fish"}}));
    EXPECT_THROW(strategy.loadModels(type, *db, "ponds", ponds(11)), Error);
}

}
