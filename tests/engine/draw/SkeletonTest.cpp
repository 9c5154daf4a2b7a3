/*
 * Plays clips on a doll with two views and reads the angles its bones have after a given time. The
 * clips name bones by their path below a view, so the same clip moves whichever view is shown, and
 * a clip with the view's name after a dot replaces the common one there. Moves are set or queued
 * on numbered tracks; the engine's frames advance them, and each one that comes to its end is
 * noted in a string by the listener that the fixture adds.
 */
#include "engine/draw/Skeleton.h"

#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

// Two views of an arm with a hand, and its moves.
class SkeletonTest : public testing::Test {
protected:
    SkeletonTest() {
        for (const char* view : {"front", "side"}) {
            auto arm = SceneNode::create("arm", SceneNode::create(view, node));
            auto hand = SceneNode::create("hand", arm);
            arm->add<Bone>();
            hand->add<Bone>()->looks = {{"open", Ref<Sprite>()}, {"fist", Ref<Sprite>()}};
            hand->setLocalPosition({2, 0, 0});
        }
        skeleton = node->add<Skeleton>();
        SkeletonPlayer& player = skeleton->player();
        // Chosen so that an angle tells which clip is at work and how far it is: lift runs through
        // 80 degrees in a second, hang stays at -40, and lift.side reaches only 20.
        player.clips = {clip("lift", 1, {"arm", 0, 80}), clip("hang", 1, {"arm", -40, -40}),
                        clip("grip", 0.5, {"arm/hand", 30, 30}), clip("lift.side", 1, {"arm", 0, 20})};
        // Besides turning the hand, grip changes its look. A text can't be mixed as an angle can,
        // which the test of the tracks relies on.
        player.clips[2]->tracks.push_back({.node = "arm/hand",
                                           .component = "Bone",
                                           .field = "shows",
                                           .keys = {{.time = 0, .text = "fist"}}});
        skeleton->setSkin("front");
        skeleton->completed().add(
            [this](const TrackEntry& entry) { ended += entry.name + std::to_string(entry.track) + " "; });
    }

    // The path of a bone below its view, and its angle in degrees at the start and at the end of
    // the clip.
    struct Turn {
        std::string bone;
        float from, to;
    };
    static Ref<Clip> clip(const std::string& name, double length, const Turn& turn) {
        auto* clip = new Clip;
        clip->name = name;
        clip->length = length;
        clip->tracks = {
            {.node = turn.bone,
             .component = "Bone",
             .field = "angle",
             .keys = {{.time = 0, .numbers = {turn.from}}, {.time = length, .numbers = {turn.to}}}}};
        return clip;
    }
    float angle(const std::string& path) const {
        float angle = node->at(path)->localEuler().z;
        // Brings angles into the range from -180 to 180, so that 320 reads as the -40 a clip was
        // given.
        return angle > 180 ? angle - 360 : angle;
    }

    TestEngine engine;
    Ref<SceneNode> node = SceneNode::create("doll");
    Ref<Skeleton> skeleton;
    std::string ended;
};

TEST_F(SkeletonTest, meltsFromOneMoveToTheNext) {
    skeleton->set(0, "hang", true);
    EXPECT_NEAR(angle("front/arm"), -40, 0.01); // before the first picture
    engine.seconds(0.5);
    skeleton->set(0, "lift", false);
    engine.frames(1);
    // One frame into the new move the arm has hardly left the old pose, though lift by itself
    // would begin at 0.
    EXPECT_NEAR(angle("front/arm"), -40, 5);
    engine.seconds(0.5);
    // Half of lift has passed, and nothing of hang is mixed in any more.
    EXPECT_NEAR(angle("front/arm"), 40, 2);
    engine.seconds(1);
    EXPECT_NEAR(angle("front/arm"), 80, 0.01); // it keeps its last pose
    // The move that was replaced halfway isn't reported as completed.
    EXPECT_EQ(ended, "lift0 ");
}

TEST_F(SkeletonTest, aHigherTrackLiesOverALowerOneUntilItIsEmptied) {
    skeleton->set(0, "lift", true);
    skeleton->set(1, "grip", false);
    engine.seconds(0.5);
    auto hand = node->at("front/arm/hand")->get<Bone>();
    EXPECT_NEAR(angle("front/arm"), 40, 2);
    EXPECT_NEAR(angle("front/arm/hand"), 30, 0.01);
    EXPECT_EQ(hand->shows, "fist");
    skeleton->setEmpty(1, 0.25);
    engine.seconds(0.125);
    // Half of the 0.25 s has passed, so half of the 30 degrees is left.
    EXPECT_NEAR(angle("front/arm/hand"), 15, 2);
    // The look goes back as soon as the fading begins, while the angle is still on its way.
    EXPECT_EQ(hand->shows, "");
    engine.seconds(0.25);
    EXPECT_NEAR(angle("front/arm/hand"), 0, 0.01);
    EXPECT_FALSE(skeleton->current(1));
    EXPECT_EQ(skeleton->current(0)->name, "lift");
}

TEST_F(SkeletonTest, playsWhatWasAddedOneAfterTheOther) {
    skeleton->set(0, "lift", true);
    // The delay counts from the end of the looping lift's current round: grip starts at 1.25 s,
    // ends at 1.75 s, and hang follows until 2.75 s. The checks come at 1.125, 1.375, 1.875 and
    // 2.875 s, each between two changes.
    skeleton->add(0, "grip", false, 0.25);
    skeleton->add(0, "hang", false);
    // A name without a clip is passed over, and the queue before it plays on undisturbed.
    skeleton->add(0, "swim", false); // nobody has shown it that
    engine.seconds(1.125);
    EXPECT_EQ(skeleton->current(0)->name, "lift");
    engine.seconds(0.25);
    EXPECT_EQ(skeleton->current(0)->name, "grip");
    engine.seconds(0.5);
    EXPECT_EQ(skeleton->current(0)->name, "hang");
    engine.seconds(1);
    EXPECT_EQ(ended, "lift0 grip0 hang0 ");
}

TEST_F(SkeletonTest, anotherViewGoesOnWithTheSameMove) {
    skeleton->set(0, "lift", false);
    engine.seconds(0.5);
    skeleton->setSkin("side");
    EXPECT_FALSE(node->at("front")->isActive());
    EXPECT_TRUE(node->at("side")->isActive());
    engine.frames(1);
    // Halfway through lift.side, which goes from 0 to 20; the common clip would give 40.
    EXPECT_NEAR(angle("side/arm"), 10, 1); // it has a look of its own from there
    // There is no such view, so the one shown stays.
    skeleton->setSkin("above");
    EXPECT_EQ(skeleton->skin(), "side");
    // The variant for a view isn't listed as a move of its own.
    EXPECT_EQ(skeleton->names(), (std::vector<std::string>{"lift", "hang", "grip"}));
}

TEST_F(SkeletonTest, tellsWhereABoneIs) {
    node->setPosition({5, 0, 0});
    skeleton->set(0, "lift", false);
    engine.seconds(2);
    // Asked by name alone, though both views have a hand: the one in the view shown is meant. Lift
    // has ended by now and holds the arm at 80 degrees, with the hand 2 units along it.
    auto hand = skeleton->bone("hand");
    ASSERT_TRUE(hand);
    EXPECT_NEAR(hand->position().x, 5 + 2 * std::cos(80 * 3.14159f / 180), 0.001);
    EXPECT_NEAR(hand->position().y, 2 * std::sin(80 * 3.14159f / 180), 0.001);
    EXPECT_FALSE(skeleton->bone("wing"));
}

TEST_F(SkeletonTest, aCopyIsPlacedAsItsSourceAndStartsWithItsOwnMove) {
    auto bone = node->at("front/arm")->get<Bone>();
    bone->y = 1;
    // Brings the changed field to the node, which the copy is then compared with.
    bone->place();
    skeleton->player().animation = "hang";
    auto copy = instantiate(node);
    auto arm = copy->at("front/arm");
    EXPECT_NEAR(arm->localPosition().y, 1, 0.001);
    // The copy plays the animation named in its player at once, though the source itself was never
    // told to start one.
    EXPECT_EQ(copy->get<Skeletal>()->current(0)->name, "hang");
    engine.frames(2);
    EXPECT_NEAR(arm->localPosition().y, 1, 0.001);

    node->setActive(false);
    auto other = instantiate(node);
    // A move set while the copy is still inactive must not be replaced by its own "hang" when it
    // is switched on.
    other->get<Skeletal>()->set(0, "lift", false); // before it appears
    other->setActive(true);
    EXPECT_EQ(other->get<Skeletal>()->current(0)->name, "lift");
}

}
