/*
 * Writes two small packs to a temporary folder, loads assets from them and compares fields, links
 * and log messages. Assets::start opens resources.pack, while the stories bundle is opened by the
 * tests that need it. Log messages are collected in a list, so the tests can also check that a
 * problem is reported once and that ordinary misses stay silent. After each test all assets must
 * be gone, since the list of assets is shared by the whole program.
 */
#include "engine/assets/Assetlet.h"
#include "engine/assets/Assets.h"
#include "engine/assets/FileAsset.h"
#include "engine/assets/PackWriter.h"
#include "engine/base/Colour.h"
#include "engine/base/Describe.h"
#include "engine/base/Log.h"
#include "engine/base/Quat.h"
#include "engine/base/Workers.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace engine {

enum class Mood { Calm, Wild };

struct Feature {
    std::string name;
    float weight = 1;
    static void describe(Describe<Feature>&);
};

class Animal : public Assetlet {
public:
    int legs = 4;
    Mood mood = Mood::Calm;
    Colour colour;
    Vec3 size;
    std::vector<Feature> features;
    Ref<Animal> friendOf;
    Ref<FileAsset> story;
    bool isComplete = false;

    // True only if legs had been filled in before the call, so it shows that onLoaded comes after
    // the fields.
    void onLoaded() override { isComplete = legs != 4; }
    float speed() const { return speed_; }
    // Doubles the value, so a test can tell that loading went through the setter: 4 in the data
    // reads back as 8.
    void setSpeed(float speed) { speed_ = speed * 2; }
    static void describe(Describe<Animal>&);

private:
    float speed_ = 0;
};

DESCRIBE_ENUM(Mood, Calm, Wild);
DESCRIBE(Feature) {
    d.field("name", &Feature::name);
    d.field("weight", &Feature::weight);
}
// The names are the keys looked up in the data, so they must match the maps written in SetUp.
DESCRIBE(Animal) {
    d.base<Assetlet>();
    d.field("legs", &Animal::legs);
    d.field("mood", &Animal::mood);
    d.field("colour", &Animal::colour);
    d.field("size", &Animal::size);
    d.field("features", &Animal::features);
    d.field("friendOf", &Animal::friendOf);
    d.field("story", &Animal::story);
    d.field("speed", &Animal::speed, &Animal::setSpeed);
}

namespace {

using Map = Data::Map;
using List = Data::List;

class BundleTest : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::create_directories(folder);
        PackWriter resources(folder + "/resources.pack", "resources");
        resources.add(
            {"Animals/Ant.asset", "Animal",
             Map{{"legs", 6},
                 {"mood", "Wild"},
                 {"colour", "#ff0000"},
                 {"size", List{1, 2.5, 3}},
                 {"features", List{Map{{"name", "feelers"}, {"weight", 0.5}}, Map{{"name", "jaws"}}}},
                 {"friendOf", AssetLink{"Animals/Bee"}},
                 {"story", AssetLink{"stories:Ant"}},
                 {"speed", 4}}});
        resources.add({"Animals/Bee.asset", "Animal", Map{{"friendOf", AssetLink{"Animals/Ant"}}}});
        // Has four things wrong: an unknown field, a word for a number, an unknown mood and a link
        // to nothing. Only speed fits.
        resources.add({"Animals/Cow.asset", "Animal",
                       Map{{"wings", 2},
                           {"legs", "many"},
                           {"speed", 1},
                           {"mood", "Angry"},
                           {"friendOf", AssetLink{"None"}}}});
        resources.add({"Alien.asset", "Unheard", Map()});
        resources.finish();
        PackWriter stories(folder + "/stories", "stories");
        stories.add({"Ant.txt", "FileAsset", Data(), Bytes{'o', 'n', 'c', 'e'}});
        stories.finish();
        Log::received.add(heard);
    }
    // Assets are stopped and freed before the check for leftovers. The listener holds this
    // fixture, so it must leave the shared log before the fixture goes.
    void TearDown() override {
        Assets::stop();
        Object::freeEnded();
        Log::received.remove(heard);
        std::filesystem::remove_all(folder);
        EXPECT_TRUE(Asset::all().empty());
    }

    // The process number keeps test runs side by side out of each other's folders.
    std::string folder = testing::TempDir() + "bundle_test_" + std::to_string(getpid());
    std::vector<std::string> log;
    // Kept as a member so that the same action can be added and later removed.
    Action<std::string, std::string, Log::Level> heard = [this](const std::string& text, const std::string&,
                                                                Log::Level) { log.push_back(text); };
};

}

TEST_F(BundleTest, fillsAssetsFromData) {
    Assets::start(folder);
    // Ant's story lies in this bundle, so it is open before Ant is loaded.
    auto stories = Bundle::open(folder + "/stories");
    auto ant = Assets::load<Animal>("animals/ANT");
    ASSERT_TRUE(ant);
    EXPECT_EQ(ant->name, "Ant");
    EXPECT_EQ(ant->legs, 6);
    EXPECT_EQ(ant->mood, Mood::Wild);
    EXPECT_EQ(ant->colour, Colour(1, 0, 0));
    EXPECT_EQ(ant->size, Vec3(1, 2.5f, 3));
    ASSERT_EQ(ant->features.size(), 2u);
    EXPECT_EQ(ant->features[0].weight, 0.5f);
    EXPECT_EQ(ant->features[1].name, "jaws");
    EXPECT_EQ(ant->features[1].weight, 1);
    EXPECT_EQ(ant->speed(), 8);
    EXPECT_TRUE(ant->isComplete);
    EXPECT_EQ(ant->friendOf->friendOf, ant) << "assets may refer to each other in a circle";
    EXPECT_EQ(ant->story->text(), "once");
    EXPECT_EQ(Assets::load("Animals/Ant.asset"), ant);
    EXPECT_FALSE(Assets::load<FileAsset>("Animals/Ant")) << "it is no file";
    EXPECT_TRUE(log.empty());
}

TEST_F(BundleTest, givesNothingForMissingThings) {
    // Nothing has been started yet, and asking is still allowed: it gives nothing and logs
    // nothing.
    EXPECT_FALSE(Assets::load("Animals/Ant"));
    Assets::start(folder);
    EXPECT_FALSE(Assets::load("Animals/Dodo"));
    EXPECT_TRUE(log.empty());
    EXPECT_FALSE(Bundle::open(folder + "/missing"));
    EXPECT_EQ(log.size(), 1u);
    EXPECT_FALSE(Bundle::open(folder + "/resources.pack")) << "it is open already";
}

TEST_F(BundleTest, takesWhatFitsFromAnotherVersion) {
    Assets::start(folder);
    auto cow = Assets::load<Animal>("Animals/Cow");
    ASSERT_TRUE(cow);
    EXPECT_EQ(cow->speed(), 2);
    // The word "many" leaves the default of 4 in place instead of failing the whole asset.
    EXPECT_EQ(cow->legs, 4);
    // One message for each of Cow's four misfits.
    EXPECT_EQ(log.size(), 4u);
    log.clear();
    EXPECT_FALSE(Assets::load("Alien"));
    EXPECT_FALSE(Assets::load("Alien"));
    // An asset of an unknown type is reported at the first try only.
    EXPECT_EQ(log.size(), 1u);
}

TEST_F(BundleTest, losesOnlyADamagedAsset) {
    std::string file = folder + "/resources.pack";
    // Overwrites one byte shortly behind the head, in the data of Ant, which was written first.
    // Cow lies further on and stays readable.
    std::fstream(file, std::ios::binary | std::ios::in | std::ios::out)
        .seekp(std::streamoff(Pack::headSize + 20))
        .put('!');
    Assets::start(folder);
    for (int i = 0; i < 3; ++i) EXPECT_FALSE(Assets::load("Animals/Ant"));
    EXPECT_EQ(log.size(), 1u);
    EXPECT_TRUE(Assets::load("Animals/Cow"));
}

TEST_F(BundleTest, unloadsWithAndWithoutAssets) {
    auto stories = Bundle::open(folder + "/stories");
    auto story = stories->load<FileAsset>("Ant");
    // Unloading with false closes the bundle and leaves its assets alive; with true they go too.
    // Either way the reference to the bundle turns empty.
    stories->unload(false);
    EXPECT_FALSE(stories);
    EXPECT_EQ(story->text(), "once");
    stories = Bundle::open(folder + "/stories");
    // The asset outlived its bundle, and the reopened bundle finds it again instead of reading
    // another.
    EXPECT_EQ(stories->load("Ant"), story) << "no second copy";
    stories->unload(true);
    EXPECT_FALSE(story);

    Assets::start(folder);
    auto bee = Assets::load("Animals/Bee");
    Assets::unload(bee);
    EXPECT_FALSE(bee);
    EXPECT_TRUE(Assets::load("Animals/Bee"));
}

TEST_F(BundleTest, removesWhatNobodyRefersTo) {
    auto stories = Bundle::open(folder + "/stories");
    Ref<FileAsset> kept = stories->load<FileAsset>("Ant");
    // A bare pointer does not count as a reference, so nobody holds this one, while kept holds the
    // story.
    auto* holder = new Animal;
    holder->friendOf = new Animal; // only the other one refers to it
    EXPECT_EQ(Asset::all().size(), 3u);
    auto pass = [] {
        Assets::removeUnused();
        Object::freeEnded();
    };
    pass();
    EXPECT_EQ(Asset::all().size(), 3u) << "nobody asked for it";
    // Only asks for the clearing; the passes do it. Without this request removeUnused leaves
    // everything alone.
    Assets::unloadUnused();
    // Takes several passes because the friend becomes unused only after its holder has gone.
    for (int i = 0; i < 3; ++i) pass();
    EXPECT_EQ(Asset::all().size(), 1u);
    EXPECT_EQ(stories->load("Ant"), kept);
}

TEST_F(BundleTest, loadsBesideTheMainThread) {
    Workers::start(2);
    BundleLoad opening = Bundle::openAsync(folder + "/stories"),
               missing = Bundle::openAsync(folder + "/missing");
    // Holds however quick the workers are, since results arrive only through Workers::deliver on
    // this thread. That is also why the loops must keep calling it.
    EXPECT_FALSE(opening.done());
    while (!opening.done() || !missing.done()) Workers::deliver();
    EXPECT_FALSE(missing.result());
    Assets::start(folder);
    AssetLoad ant = Assets::loadAsync("Animals/Ant"), none = Assets::loadAsync("nothing");
    EXPECT_FALSE(ant.result());
    while (!ant.done() || !none.done()) Workers::deliver();
    EXPECT_EQ(ant.result<Animal>()->story->text(), "once");
    EXPECT_FALSE(none.result());
    Workers::stop();
}

}
