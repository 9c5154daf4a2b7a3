#include "engine/assets/Assetlet.h"
#include "engine/assets/Pack.h"
#include "engine/base/Describe.h"
#include "tests/packer/ContentFolder.h"

namespace packer {

static std::string thing(const std::string& name, const std::string& states, const std::string& more = "") {
    std::string text =
        "  - node: " + name + "\n    parts:\n      - IsoStaticObject:\n" + more + "          stateList:\n";
    for (auto& state : engine::Text::split(states, " ")) text += "            - {name: " + state + "}\n";
    return text;
}

// The island is packed with its quests, so what doesn't fit is found before a player does.
TEST(IslandTest, refusesWhatCouldNotBeSavedOrReached) {
    ContentFolder content;
    content.write("resources/IsoObjectModelCollection.asset.yaml",
                  "asset: IsoObjectsModelCollection\nscenes: {island: Scenes/Home}\n");
    content.write("resources/Scenes/Home.scene.yaml",
                  "scene: Home\nnodes:\n" + thing("hut", "ruined warm") + thing("hut", "ruined") +
                      thing("pier", "ruined", "          name: jetty\n") + thing("lamp_1", "dark lit") +
                      thing("lamp_2", "dark") +
                      "  - node: lamps\n    parts: [{CompositeIsoStaticObject: {groupObjects: [../../lamp_1, "
                      "../../lamp_2]}}]\n");
    content.write("resources/story/quests.asset.yaml", "asset: StoryQuests\nquests:\n"
                                                       "  - {name: good, thing: hut, state: warm}\n"
                                                       "  - {name: tower_door, thing: tower, state: door}\n"
                                                       "  - {name: paint, thing: hut, state: pink}\n");
    content.expectErrors({"there are two things named hut", "pier can't be saved as jetty",
                          "lamp_2 has other states than the rest of lamps",
                          "tower_door changes tower, which isn't there",
                          "paint wants hut pink, which has no such state"});
}

// A thing is never behind its latest finished quest. It may be ahead: the next one may be under way.
TEST(IslandTest, tellsWhereTheQuestsHaveBroughtEachThing) {
    ContentFolder content;
    content.write("resources/IsoObjectModelCollection.asset.yaml",
                  "asset: IsoObjectsModelCollection\nscenes: {island: Scenes/Home}\n");
    content.write("resources/Scenes/Home.scene.yaml",
                  "scene: Home\nnodes:\n" + thing("hut", "ruined cleared") +
                      "            - {name: warm, isSelectableByPlayer: true}\n"
                      "            - {name: sea, isSelectableByPlayer: true}\n");
    content.write("resources/story/quests.asset.yaml", "asset: StoryQuests\nquests:\n"
                                                       "  - {name: weeds, thing: hut, state: cleared}\n"
                                                       "  - {name: build, thing: hut, state: warm}\n");
    content.pack();
    engine::Pack pack(content.target + "/resources.pack");
    auto fields = [&](const char* asset) { return pack.fields(pack.find(asset).at(0)); };
    auto collection = fields("IsoObjectModelCollection");
    auto& models = collection["locationCollections"][0]["models"];
    EXPECT_EQ(models[0]["name"].text(), "hut");
    EXPECT_EQ(models[0]["type"].text(), "iso_static");
    std::string states;
    auto patcher = fields("IsoObjectPatcher");
    for (auto& patch : patcher["patches"].list()) {
        states += patch["questName"].text() + ":";
        for (auto& state : patch["isoObjectStates"].list()) states += " " + state.text();
        states += "; ";
    }
    EXPECT_EQ(states, "weeds: cleared warm sea; build: warm sea; ");
}

}
