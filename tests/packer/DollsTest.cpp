/*
 * Draws a small doll in three views as SVG, packs it with a table of moves and checks how its
 * skeleton stands and moves, or which rows of the table are refused. The fixture writes the doll
 * and a cup to hold; each test adds its own moves.tsv before it packs. The sizes expected of the
 * skeleton come from the drawing: 200 units of the SVG make 1 in the engine.
 */
#include "engine/assets/Assets.h"
#include "engine/draw/Skeleton.h"
#include "tests/packer/ContentFolder.h"

#include <gtest/gtest.h>

namespace packer {

using engine::Assets;

// A hand that hangs below an arm and can be a fist, and holds things.
class DollsTest : public testing::Test {
protected:
    DollsTest() {
        std::string views;
        // V stands for the view in each id, and all of them are replaced, so the template can't
        // use a capital V for anything else.
        for (std::string view : {"front", "side", "back"})
            views += engine::Text::replace(R"svg(<g id="V" transform="translate(50 90)">
 <g id="V.arm" transform="translate(10 -40)">
  <g id="V.hand" transform="translate(0 20)">
   <g id="V.hand.open"><rect x="-4" width="8" height="10"/></g>
   <g id="V.hand.fist" display="none"><rect x="-4" width="8" height="6"/></g>
   <g id="V.near_thing" transform="translate(0 8)">
   </g>
  </g>
  <path d="M-5 0h10v20h-10z"/>
 </g>
</g>
)svg",
                                           "V", view);
        doll = "<svg xmlns=\"http://www.w3.org/2000/svg\" width=\"100\" height=\"100\">\n<defs>\n</defs>\n" +
               views + "</svg>\n";
        content.write("resources/people/max.doll.svg", doll);
        content.write(
            "resources/people/hand_cup.svg",
            R"(<svg xmlns="http://www.w3.org/2000/svg" width="10" height="10"><rect width="9" height="9"/></svg>)");
    }
    ContentFolder content;
    std::string doll;
};

TEST_F(DollsTest, standAndMoveAsTheirTableSays) {
    // The at row gives times as shares of the move, so 0.5 of 2 seconds is 1 second. Rows for all
    // serve whoever has the move; side.arm takes the place of arm in the side view.
    content.write("resources/people/moves.tsv", "move\twho\tjoint\tkeys\n"
                                                "idle\tmax\tseconds\t2\tloop\n"
                                                "idle\tall\tat\t0\t0.5\t1\n"
                                                "idle\tall\tarm\t0\t30\t0\n"
                                                "idle\tall\tarm.y\t0\t20\t0\n"
                                                "idle\tall\tside.arm\t0\t60\t0\n"
                                                "idle\tall\tholds\tcup\tnear\n"
                                                "walk\tmax\tseconds\t1\tloop\n"
                                                "walk\tmax\tstep\t0.4\ttiles\n"
                                                "walk\tmax\thand.shows\tfist\n");
    EXPECT_EQ(content.pack(),
              "resources/people/hand_cup.svg\nresources/people/max.doll.svg\nresources/people/moves.tsv");
    engine::TestEngine engine(content.options());
    auto max = engine::instantiate(Assets::load<engine::SceneNode>("people/max"));
    auto skeleton = max->get<engine::Skeleton>();
    ASSERT_TRUE(skeleton);
    EXPECT_EQ(skeleton->names(), (std::vector<std::string>{"idle", "walk"}));
    auto arm = max->at("front/arm");
    auto hand = arm->child("hand")->get<engine::Bone>();
    // The hand comes before the arm's path in the SVG, so it is drawn first and lies below it.
    EXPECT_LT(hand->order, arm->get<engine::Bone>()->order);
    EXPECT_TRUE(arm->at("hand/near_thing")->get<engine::Bone>()->sprite());
    // The arm sits 40 above the view's origin, 40 / 200 = 0.2. A second later the middle key of
    // arm.y has added 20 / 200 = 0.1.
    EXPECT_NEAR(arm->position().y, 0.2, 0.001);
    engine.seconds(1);
    EXPECT_NEAR(arm->localEuler().z, 30, 0.1);
    EXPECT_NEAR(arm->position().y, 0.3, 0.001);
    skeleton->setSkin("side");
    engine.frames(1);
    EXPECT_NEAR(max->at("side/arm")->localEuler().z, 60, 0.5);

    skeleton->set(0, "walk", true);
    // A resulting speed of 2 means that the walk's own pace counts as 0.8 a second, twice its step
    // of 0.4.
    skeleton->current(0)->follow(1.6); // twice as fast as by itself
    EXPECT_NEAR(skeleton->current(0)->speed, 2, 0.001);
    engine.frames(1);
    EXPECT_EQ(max->at("side/arm/hand")->get<engine::Bone>()->shows, "fist");
    // Arm 20 and fist 6 make 26 / 200 = 0.13. With the cup, which would reach down to 20 + 8 + 9 =
    // 37, it would be 0.185.
    EXPECT_NEAR(skeleton->bounds().size().y, 0.13, 0.02); // the cup is put away
}

TEST_F(DollsTest, movesThatNobodyCanMakeAreRefused) {
    content.write("resources/people/moves.tsv", "move\twho\tjoint\tkeys\n"
                                                "idle\tmax\tseconds\t2\n"
                                                "idle\tmax\ttail\t4\n"
                                                "idle\tmax\tside.hand.shows\tclaw\n"
                                                "idle\tmax\tholds\tspoon\tnear\n"
                                                "idle\tmax\tarm\tup\n"
                                                "idle\tmax\tarm\t1\t2\n"
                                                "idle\teva\tseconds\t2\n");
    content.expectErrors({"resources/people/moves.tsv:3: no doll has the joint tail",
                          "resources/people/moves.tsv:4: no doll's hand shows claw",
                          "resources/people/moves.tsv:5: there is no hand_spoon.svg",
                          "resources/people/moves.tsv:6: up is no number",
                          "resources/people/moves.tsv:7: there are more keys than times",
                          "resources/people/moves.tsv:8: there is no doll eva"});
}

TEST_F(DollsTest, whoLacksWhatTheirMovesNeedIsNamed) {
    // Renames the joint and both of its shapes for kim, while max keeps hand. The row for all is
    // then wrong for kim alone.
    content.write("resources/people/kim.doll.svg", engine::Text::replace(doll, ".hand", ".paw"));
    content.write("resources/people/moves.tsv", "move\twho\tjoint\tkeys\n"
                                                "idle\tmax\tseconds\t2\n"
                                                "idle\tkim\tseconds\t2\n"
                                                "idle\tall\thand\t4\n");
    content.expectErrors({"resources/people/moves.tsv:4: kim has no joint hand"});
}

}
