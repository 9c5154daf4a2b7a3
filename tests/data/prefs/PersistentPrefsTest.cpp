#include "data/prefs/PersistentJsonData.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "tests/data/gem/TestGEManager.h"

#include <gtest/gtest.h>

namespace game {

class PersistentPrefsTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::RegisterComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::RegisterComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        prefs = ComponentProvider::Instance()->node()->add<PersistentPrefsManager>();
        prefs->Ready().add([this] { ++loads; });
    }
    void load() {
        manager = ComponentProvider::Instance()->node()->add<TestGEManager>();
        manager->init();
        manager->Load();
        game.frames(6);
    }
    // What the player's data holds.
    std::string stored(const char* name) {
        auto model = manager->getModelManager()->getModel<PersistentPrefModel>(name);
        return model ? std::static_pointer_cast<PersistentPrefUserData>(model->UserData())->data.Value()
                     : "none";
    }
    TestGame game;
    Ref<PersistentPrefsManager> prefs;
    Ref<TestGEManager> manager;
    int loads = 0;
};

TEST_F(PersistentPrefsTest, valuesArePartOfThePlayersData) {
    load();
    EXPECT_EQ(loads, 1);
    EXPECT_FALSE(prefs->HasKey("expLvl"));
    prefs->SetInt("expLvl", 4);
    EXPECT_EQ(stored("expLvl"), "4");
    EXPECT_EQ(prefs->GetInt("expLvl", 0), 4);
    EXPECT_TRUE(prefs->HasKey("expLvl"));
    prefs->Set("name", "four");
    EXPECT_EQ(prefs->GetInt("name", 7), 7);
    prefs->Set("name", "");
    EXPECT_EQ(prefs->Get("name", "Ann"), "Ann");
    EXPECT_EQ(D::I<IPersistentPrefs>()->GetString("expLvl", ""), "4");
}

TEST_F(PersistentPrefsTest, whatIsWrittenEarlyIsAppliedOnceThereIsData) {
    prefs->SetInt("expLvl", 4);
    EXPECT_FALSE(prefs->IsReady());
    EXPECT_EQ(prefs->GetInt("expLvl", 0), 4);
    load();
    EXPECT_EQ(stored("expLvl"), "4");
}

TEST_F(PersistentPrefsTest, aLockHoldsChangesBack) {
    load();
    prefs->SetLocked(true);
    prefs->Set("name", "Ann");
    EXPECT_EQ(prefs->Get("name"), "Ann");
    EXPECT_EQ(stored("name"), "none");
    prefs->Set("name", "Eve", true);
    EXPECT_EQ(stored("name"), "Eve");
    prefs->Set("name", "Bob");
    prefs->SetLocked(false);
    EXPECT_EQ(stored("name"), "Bob");
}

TEST_F(PersistentPrefsTest, keepRecordsOfTypedValues) {
    load();
    prefs->Set("icon", "[1]");
    EXPECT_EQ(prefs->GetJSON("icon").ToString(), "{}");
    PersistentJsonData icon(prefs, "icon");
    EXPECT_EQ(icon.Get<int>("lastProgress"), 0);
    EXPECT_EQ(stored("icon"), "[1]") << "reading saves nothing";
    icon.Set("lastProgress", 5);
    icon.Set("lastLevels", std::vector{3, 4});

    PersistentJsonData again(prefs, "icon");
    EXPECT_EQ(again.Get<int>("lastProgress"), 5);
    EXPECT_EQ(again.Get<std::vector<int>>("lastLevels"), (std::vector{3, 4}));
    EXPECT_EQ(again.Get<std::vector<int>>("lastProgress"), std::vector<int>());
    again.Clear();
    EXPECT_EQ(stored("icon"), "{}");
}

}
