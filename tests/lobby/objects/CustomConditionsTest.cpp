/*
 * Checks the conditions that content writes as text, such as a person being present or two being
 * some distance apart. They are asked directly, through the lines of a talk and from scripts. The
 * fixture puts ann and bob on a field and catches logged errors, so one call to check() gives
 * either the answer or the reason there is none.
 */
#include "lobby/objects/CustomConditions.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Log.h"
#include "engine/libs/Script.h"
#include "engine/scene/Scenes.h"
#include "lobby/objects/IsoFieldController.h"
#include "lobby/start/IslandStage.h"
#include "tests/support/Talk.h"

namespace game {

namespace {

struct CustomConditionsTest : testing::Test {
    TestGame engine;
    std::string error;
    Action<std::string, std::string, Log::Level> listener = [this](const std::string& text,
                                                                   const std::string&, Log::Level type) {
        // Drops the two leading colons, so the tests can compare the bare message.
        if (type == Log::Level::Error) error = text.substr(2); // "::"
    };

    CustomConditionsTest() {
        SceneNode::create("Field")->add<IsoFieldController>();
        engine.frames(2);
        // Distance is counted in steps along both axes: from (1, 2) to (4, 0) it is 3 + 2 = 5, the
        // number the tests below rely on.
        addPerson("ann", {1, 2, 0});
        addPerson("bob", {4, 0, 0});
        // Listening begins after the field and the people are ready, so errors from building them
        // aren't kept. The listener holds this fixture, so the destructor has to take it out
        // again.
        Log::received.add(listener);
    }
    ~CustomConditionsTest() { Log::received.remove(listener); }

    static void addPerson(const std::string& name, Vec3 position) {
        auto node = SceneNode::create(name);
        node->add<IsoObject>()->setPosition(position);
        node->add<IsoAlive>();
        node->setActive(true); // those that nobody has met yet aren't there
    }
    // A logged error comes before the result, which tells a condition that is false from one that
    // couldn't be worked out. The flag all chooses whether every part has to hold or one is
    // enough.
    std::string check(const std::string& condition, bool all = true) {
        error.clear();
        bool isTrue = CustomConditions::checkCondition(condition, all, "here");
        return error.empty() ? isTrue ? "true" : "false" : error;
    }
};

}

TEST_F(CustomConditionsTest, askTheIsland) {
    // Blank text holds, spaces around names don't matter, and parts are divided by semicolons. A
    // distance can be taken to a person or to a tile: from ann at (1, 2) to (1, 0) it is 2.
    for (auto [condition, answer] : std::initializer_list<std::pair<const char*, const char*>>{
             {" ", "true"},
             {"IsCharacterEnabled(ann)", "true"},
             {"IsCharacterEnabled( bob ); CompareIsoDistanceBetween(ann, bob, >=, 5)", "true"},
             {"CompareIsoDistanceBetween(ann, bob, <, 5)", "false"},
             {"CompareIsoDistanceBetween(ann, 1, 0, ==, 2)", "true"},
             {";;", "string.Split returned zero strings: ;; here"},
             {"IsCharacterEnabled", "Failed to get args IsCharacterEnabled here"},
             {"IsCharacterEnabled()", "Wrong amount of args for IsCharacterEnabled 0 here"},
             {"IsCharacterEnabled(cat)", "Failed to get isoAlive: cat here"},
             {"Dance(ann)", "Failed to get function by name: Dance here"},
             {"CompareIsoDistanceBetween(ann, bob, ~, 5)", "Unknown comparison operator ~ here"}})
        EXPECT_EQ(check(condition), answer) << condition;
    // Somebody switched off is still known and gives a plain false, unlike the cat, who gives an
    // error.
    Scenes::findByName("ann")->setActive(false);
    EXPECT_EQ(check("IsCharacterEnabled(ann);IsCharacterEnabled(bob)"), "false");
    EXPECT_EQ(check("IsCharacterEnabled(ann);IsCharacterEnabled(bob)", false), "true");
}

TEST_F(CustomConditionsTest, linesOfTalksWaitForTheirs) {
    Talk talk(engine);
    SceneNode::create("Stage")->add<IslandStage>();
    talk.line("Well?");
    // Both answers follow the first line. This one names somebody who doesn't exist, which counts
    // as not fulfilled, so the talk passes on to the next.
    talk.entry(talk.line("Bob is away.", {.after = 1})).customConditionsString = "IsCharacterEnabled(cat)";
    talk.entry(talk.line("Bob is here.", {.after = 1})).customConditionsString = "IsCharacterEnabled(bob)";
    talk.start();
    talk.tap();
    EXPECT_EQ(talk.seen(), "Bob is here.");
}

TEST_F(CustomConditionsTest, scriptsAskItToo) {
    EXPECT_EQ(Script::run("return iso.distance('ann', 'bob')").to<float>(), 5);
    EXPECT_EQ(Script::run("return iso.distanceToTile('ann', 1, 7)").to<float>(), 5);
    // A number in place of a name gives 0 instead of stopping the script.
    EXPECT_EQ(Script::run("return iso.distance('ann', 5)").to<float>(), 0);
    EXPECT_TRUE(Script::run("return iso.areCharactersEnabled('ann', 'bob')").to<bool>());
    // One missing person makes the whole answer false.
    EXPECT_FALSE(Script::run("return iso.areCharactersEnabled('ann', 'cat')").to<bool>());
}

}
