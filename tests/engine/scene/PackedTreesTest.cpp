/*
 * Reads node trees from packed data, as blueprints and as scenes, and checks that values,
 * references and event calls arrive. The fixture writes a pack into a folder of its own and then
 * starts an engine on that folder, so that assets and scenes are found by name. Lamp and Switch
 * describe the fields that data may fill and the call it may name. The last test spoils copies of
 * the same data at random, and only asks that loading, copying and clicking survive it.
 */
#include "engine/scene/PackedTrees.h"
#include "engine/assets/Assets.h"
#include "engine/assets/PackWriter.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/base/UiEvent.h"
#include "tests/support/ChanceSeed.h"
#include "tests/support/TestEngine.h"

#include <filesystem>
#include <gtest/gtest.h>

namespace engine {

class IPressed {
public:
    virtual ~IPressed() = default;
    virtual void press() = 0;
};

class Lamp : public Scriptlet, public virtual IPressed {
public:
    bool isLit = false;
    float power = 1;
    Ref<SceneNode> socket;
    bool hadSocketWhenLoaded = false;

    void press() override { isLit = true; }
    // Remembers whether the reference was already in place, since onLoaded has to come after the
    // fields are filled.
    void onLoaded() override { hadSocketWhenLoaded = bool(socket); }
    static void describe(Describe<Lamp>&);
};
DESCRIBE(Lamp) {
    d.base<Scriptlet>();
    d.field("power", &Lamp::power);
    d.field("socket", &Lamp::socket);
    // Event data finds the method by the name given here, "Press", and not by its C++ name.
    d.call("Press", &Lamp::press);
}

class Switch : public Scriptlet {
public:
    // An interface that Lamp's description does not mention. Reading still has to tie a Lamp to
    // it.
    Ref<IPressed> target;
    Ref<Lamp> spare;
    UiEvent onClick;
    static void describe(Describe<Switch>&);
};
DESCRIBE(Switch) {
    d.base<Scriptlet>();
    d.field("target", &Switch::target);
    d.field("spare", &Switch::spare);
    d.field("onClick", &Switch::onClick);
}

namespace {

using Map = Data::Map;
using List = Data::List;

class PackedTrees : public testing::Test {
protected:
    void SetUp() override {
        std::filesystem::create_directories(folder);
        PackWriter out(folder + "/resources.pack", "resources");
        // Unheard is no known class and has to be passed over. The socket {1} is node 1 of the
        // tree, counted from the root as 0, which is the Socket below.
        out.add({"Lamp.blueprint", "SceneNode",
                 Map{{"node", "Lamp"},
                     {"position", List{1, 2, 3}},
                     {"layer", 5},
                     {"parts", Map{{"Unheard", Map()}, {"Lamp", Map{{"power", 60}, {"socket", List{1}}}}}},
                     {"children", List{Map{{"node", "Socket"}, {"active", false}}}}}});
        // Here {1, 0} is part 0 of node 1 in the scene, the Lamp that follows this Wall. The spare
        // is a link instead and leads to the blueprint.
        Data wall = Map{
            {"node", "Wall"},
            {"parts",
             Map{{"Switch", Map{{"target", List{1, 0}},
                                {"spare", AssetLink{"Lamp"}},
                                {"onClick", List{Map{{"target", List{1, 0}}, {"operation", "Press"}}}}}}}}};
        Data lamp = Map{{"node", "Lamp"}, {"parts", Map{{"Lamp", Map()}}}};
        out.add({"Scenes/Hall.scene", "Scene", Map{{"nodes", List{wall, lamp}}}});
        // The pack has to be complete before the engine starts on its folder.
        out.finish();
        Options options = Options::test();
        options.content = folder;
        engine.emplace(options);
    }
    void TearDown() override {
        // The engine goes first, so that it no longer uses the folder when that is deleted.
        engine.reset();
        std::filesystem::remove_all(folder);
    }

    std::string folder = testing::TempDir() + "packed_trees_" + std::to_string(getpid());
    std::optional<TestEngine> engine;
};

}

TEST_F(PackedTrees, readsABlueprint) {
    // Found although the asset is called Lamp: case does not matter.
    auto lamp = Assets::load<Lamp>("lamp");
    ASSERT_TRUE(lamp);
    EXPECT_EQ(lamp->power, 60);
    EXPECT_TRUE(lamp->hadSocketWhenLoaded);
    EXPECT_EQ(lamp->socket->name, "Socket");
    auto node = Assets::load<SceneNode>("Lamp");
    EXPECT_EQ(lamp->node(), node);
    EXPECT_TRUE(node->isBlueprint());
    EXPECT_EQ(node->layer, 5);
    EXPECT_EQ(node->localPosition(), Vec3(1, 2, 3));
    EXPECT_FALSE(node->child("Socket")->isActive());

    auto copy = instantiate(node);
    // A reference inside the tree has to lead to the copy's own Socket, not to the one of the
    // blueprint.
    EXPECT_EQ(copy->get<Lamp>()->socket, copy->child("Socket"));
}

TEST_F(PackedTrees, readsAScene) {
    auto load = Scenes::load("Hall");
    engine->frames(2);
    ASSERT_TRUE(load.done());
    EXPECT_FALSE(load.failed());
    auto wall = Scenes::find<Switch>();
    auto lamp = Scenes::findByName("Lamp")->get<Lamp>();
    EXPECT_EQ(wall->target.as<Lamp>(), lamp);
    EXPECT_EQ(wall->spare->power, 60) << "a component of a blueprint";
    wall->onClick.raise();
    EXPECT_TRUE(lamp->isLit);
}

TEST_F(PackedTrees, unloadsUnusedBlueprints) {
    // Asks for unloading, gives the engine two frames and loads again. 7 means that the changed
    // blueprint was still in memory, 60 that it came from the pack once more.
    auto powerAfterCleaning = [&] {
        Assets::unloadUnused();
        engine->frames(2);
        return Assets::load<Lamp>("Lamp")->power;
    };
    {
        // Holds only a child, and that has to keep the whole blueprint loaded. The reference ends
        // with the block, so the next unloading may take it.
        Ref<SceneNode> socket = Assets::load<SceneNode>("Lamp")->child("Socket");
        Assets::load<Lamp>("Lamp")->power = 7;
        EXPECT_EQ(powerAfterCleaning(), 7) << "a part of it is in use";
    }
    EXPECT_EQ(powerAfterCleaning(), 60) << "read anew";
}

// Data of another version or another maker: every value may be anything.
TEST_F(PackedTrees, standsNonsense) {
    uint64_t seed = chanceSeed();
    // A failure prints the seed, with which the same spoilt data can be made again.
    SCOPED_TRACE("seed " + std::to_string(seed));
    Random random(seed);
    // Wrong kinds, numbers out of range and links to nothing, beside values that would be right in
    // another place.
    const Data odd[] = {Data(),
                        -1,
                        1e300,
                        true,
                        "Lamp",
                        AssetLink{"Lamp"},
                        AssetLink{"none:x"},
                        List{},
                        List{99, 1},
                        List{-1, -5},
                        List{0, 7},
                        Map{{"Lamp", 3}, {"SceneNode", Map()}, {"children", 1}}};
    // Copies the data and swaps about one value in twelve for an odd one, at times a whole list or
    // map; keys stay as they are. The lambda is handed to itself, since it cannot name itself to
    // recurse.
    auto spoil = [&](auto& self, const Data& data) -> Data {
        if (random.range(0, 12) == 0) return odd[random.range(0, int(std::size(odd)))];
        Data copy = data;
        if (data.is<List>()) {
            copy = List();
            for (auto& value : data.list()) copy.add(self(self, value));
        } else if (data.is<Map>()) {
            copy = Map();
            for (auto& [key, value] : data.map()) copy.add(key, self(self, value));
        }
        return copy;
    };
    Pack good(folder + "/resources.pack");
    Data lamp = good.fields(good.find("Lamp").at(0)), hall = good.fields(good.find("Scenes/Hall").at(0));
    // Lets only errors through during the 500 rounds, and is set back after them.
    Log::setFilter(Log::Level::Error);
    for (int round = 0; round < 500; ++round) {
        PackWriter out(folder + "/odd", "odd");
        out.add({"Lamp.blueprint", "SceneNode", spoil(spoil, lamp)});
        out.add({"Odd.scene", "Scene", spoil(spoil, hall)});
        out.finish();
        auto bundle = Bundle::open(folder + "/odd");
        if (auto node = bundle->load<SceneNode>("Lamp")) instantiate(node);
        Scenes::load("Odd");
        engine->frames(2);
        // Spoiling may have removed the Wall, so it is clicked only if it is there.
        if (auto wall = Scenes::find<Switch>()) wall->onClick.raise();
        // The next round writes the same file again, so this bundle is let go first.
        bundle->unload(true);
    }
    Log::setFilter(Log::Level::Log);
}

}
