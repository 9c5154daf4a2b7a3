/*
 * Builds small scenes of things with states, packs them and checks two results: the names and
 * states that are refused, and the list of models that ends up in the packed collection asset.
 * That asset names the scene to read, so it is written along with the scene.
 */
#include "engine/assets/Assetlet.h"
#include "engine/assets/Pack.h"
#include "engine/base/Describe.h"
#include "tests/packer/ContentFolder.h"

namespace packer {

// Makes one node of the scene. The states are split at spaces; more is put in unchanged, so it has
// to bring its own indentation and line break.
static std::string thing(const std::string& name, const std::string& states, const std::string& more = "") {
    std::string text =
        "  - node: " + name + "\n    parts:\n      - IsoStaticObject:\n" + more + "          stateList:\n";
    for (auto& state : engine::Text::split(states, " ")) text += "            - {name: " + state + "}\n";
    return text;
}

TEST(IslandTest, refusesWhatCouldNotBeSaved) {
    ContentFolder content;
    content.write("resources/IsoObjectModelCollection.asset.yaml",
                  "asset: IsoObjectsModelCollection\nscenes: {island: Scenes/Home}\n");
    // lamps groups lamp_1, which has the states dark and lit, with lamp_2, which has just dark; a
    // group needs the same states throughout.
    content.write("resources/Scenes/Home.scene.yaml",
                  "scene: Home\nnodes:\n" + thing("hut", "ruined warm") + thing("hut", "ruined") +
                      thing("pier", "ruined", "          name: jetty\n") + thing("lamp_1", "dark lit") +
                      thing("lamp_2", "dark") +
                      "  - node: lamps\n    parts: [{CompositeIsoStaticObject: {groupObjects: [../../lamp_1, "
                      "../../lamp_2]}}]\n");
    content.expectErrors({"there are two things named hut", "pier can't be saved as jetty",
                          "lamp_2 has other states than the rest of lamps"});
}

TEST(IslandTest, listsTheThingsOfTheScene) {
    ContentFolder content;
    content.write("resources/IsoObjectModelCollection.asset.yaml",
                  "asset: IsoObjectsModelCollection\nscenes: {island: Scenes/Home}\npeople: Friends\n");
    content.write("resources/Scenes/Home.scene.yaml", "scene: Home\nnodes:\n" + thing("hut", "ruined warm"));
    content.write("resources/Friends.blueprint.yaml",
                  "node: Friends\nchildren: [{node: max, parts: [IsoAlive]}]\n");
    content.pack();
    engine::Pack pack(content.target + "/resources.pack");
    auto collection = pack.fields(pack.find("IsoObjectModelCollection").at(0));
    // The things of the scene come first, then those of the people blueprint. The type follows
    // from the component: IsoStaticObject gives iso_static, IsoAlive gives iso_alive.
    auto& models = collection["locationCollections"][0]["models"];
    EXPECT_EQ(models[0]["name"].text(), "hut");
    EXPECT_EQ(models[0]["type"].text(), "iso_static");
    EXPECT_EQ(models[1]["name"].text(), "max");
    EXPECT_EQ(models[1]["type"].text(), "iso_alive");
}

}
