/*
 * Checks named values that are kept as part of the player's user data: typed reads, sums over
 * several devices, writes made before the data is there, and changes held back by a lock. SetUp
 * adds only the prefs manager; load() adds the game-entity manager and runs six frames, after
 * which the prefs have data to work on. stored() goes past the prefs to the user data itself, so a
 * test can tell a value that is still pending from one that has been written.
 */
#include "data/prefs/PersistentJsonData.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/userdata/DelayedChanges.h"
#include "tests/data/gem/TestGEManager.h"

#include <gtest/gtest.h>

namespace game {

class PersistentPrefsTest : public testing::Test {
protected:
    void SetUp() override {
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        prefs = ComponentProvider::instance()->node()->add<PersistentPrefsManager>();
        prefs->ready().add([this] { ++loads; });
    }
    void load() {
        manager = ComponentProvider::instance()->node()->add<TestGEManager>();
        manager->init();
        manager->load();
        game.frames(6);
    }
    // What the player's data holds.
    std::string stored(const char* name) {
        // A model exists only for a name that has been written, so "none" means that nothing has
        // reached the data.
        auto model = manager->getModelManager()->getModel<PersistentPrefModel>(name);
        return model ? std::static_pointer_cast<PersistentPrefUserData>(model->userData())->data.value()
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
    EXPECT_FALSE(prefs->hasKey("expLvl"));
    prefs->setInt("expLvl", 4);
    EXPECT_EQ(stored("expLvl"), "4");
    EXPECT_EQ(prefs->getInt("expLvl", 0), 4);
    EXPECT_TRUE(prefs->hasKey("expLvl"));
    prefs->set("name", "four");
    // The text is no number, so the default is returned.
    EXPECT_EQ(prefs->getInt("name", 7), 7);
    // An empty value reads like a missing one.
    prefs->set("name", "");
    EXPECT_EQ(prefs->get("name", "Ann"), "Ann");
    EXPECT_EQ(D::i<IPersistentPrefs>()->getString("expLvl", ""), "4");
}

TEST_F(PersistentPrefsTest, toASumEachDeviceAddsItsOwnPart) {
    load();
    prefs->addToSum("slices", 30);
    // The part after the colon tells the devices apart. This device has 30 + 5 = 35, and the
    // other's 12 makes 47. "slices_of_cake" starts with the same letters but is another sum, so
    // its 500 must stay out.
    prefs->setInt("slices:another", 12); // has come from there
    prefs->setInt("slices_of_cake:another", 500);
    prefs->addToSum("slices", 5);
    EXPECT_EQ(prefs->getSum("slices"), 47);
    EXPECT_EQ(prefs->getInt("slices:another", 0), 12);
}

TEST_F(PersistentPrefsTest, whatIsWrittenEarlyIsAppliedOnceThereIsData) {
    prefs->setInt("expLvl", 4);
    EXPECT_FALSE(prefs->isReady());
    // A value that waits for the data can already be read back.
    EXPECT_EQ(prefs->getInt("expLvl", 0), 4);
    load();
    EXPECT_EQ(stored("expLvl"), "4");
}

TEST_F(PersistentPrefsTest, aLockHoldsChangesBack) {
    load();
    // While the lock is held, changes are visible through the prefs but don't reach the data.
    Lock talk = D::i<DelayedChanges>()->lock();
    prefs->set("name", "Ann");
    EXPECT_EQ(prefs->get("name"), "Ann");
    EXPECT_EQ(stored("name"), "none");
    // The last argument writes through the lock. The pending "Ann" has to be dropped with it, or
    // it would hide "Eve" now and overwrite her at the release.
    prefs->set("name", "Eve", true);
    EXPECT_EQ(stored("name"), "Eve");
    EXPECT_EQ(prefs->get("name"), "Eve");
    prefs->set("name", "Bob");
    talk.release();
    EXPECT_EQ(stored("name"), "Bob");
}

TEST_F(PersistentPrefsTest, keepRecordsOfTypedValues) {
    load();
    // A list is stored where a record is expected; it reads as an empty object.
    prefs->set("icon", "[1]");
    EXPECT_EQ(prefs->getJSON("icon").toString(), "{}");
    PersistentJsonData icon(prefs, "icon");
    EXPECT_EQ(icon.get<int>("lastProgress"), 0);
    EXPECT_EQ(stored("icon"), "[1]") << "reading saves nothing";
    // The first write replaces the unusable list with a proper object.
    icon.set("lastProgress", 5);
    icon.set("lastLevels", std::vector{3, 4});

    // A second record of the same name sees both values, so each set() has been saved by itself.
    PersistentJsonData again(prefs, "icon");
    EXPECT_EQ(again.get<int>("lastProgress"), 5);
    EXPECT_EQ(again.get<std::vector<int>>("lastLevels"), (std::vector{3, 4}));
    // A number is stored here, and asking for a list gives an empty one.
    EXPECT_EQ(again.get<std::vector<int>>("lastProgress"), std::vector<int>());
    again.clear();
    EXPECT_EQ(stored("icon"), "{}");
}

}
