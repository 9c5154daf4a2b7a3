/*
 * Plays cut-scenes through OneShotAnim and checks when it reports that it has spawned, what it
 * borrows from the island's things and what it gives back. Its fields have to be filled before
 * init, which hides the replaced thing and dresses the mimics; destroyAnim ends it after a delay
 * and shows the thing again.
 */
#include "lobby/anim/OneShotAnim.h"

#include "engine/draw/Skeleton.h"
#include "tests/lobby/IslandTest.h"

#include <gtest/gtest.h>

namespace game {

TEST_F(IslandTest, aCutSceneWearsTheLooksOfTheIsland) {
    auto node = SceneNode::create("boat ride");
    auto boat = SceneNode::create("boat", node)->add<SpriteRenderer>();
    auto anim = node->add<OneShotAnim>();
    anim->mimicObjects = {{boat, "bench", ""}};
    anim->replaces = "bench";
    int spawned = 0;
    anim->init("ride", [&] { ++spawned; });
    // There is no skeleton whose move must end first, so the callback has come before init
    // returns.
    EXPECT_EQ(spawned, 1);
    EXPECT_EQ(OneShotAnim::spawned("ride"), anim);
    EXPECT_TRUE(thing("bench")->isHidden());
    EXPECT_EQ(boat->sprite, thing("bench")->currentState()->mainSprite());
    anim->tryApplyMimic("boat", "bench", "restored");
    EXPECT_EQ(boat->sprite, thing("bench")->stateList()[1].mainSprite());
    EXPECT_EQ(errors, std::vector<std::string>());

    anim->tryApplyMimic("boat", "bench", "golden");
    EXPECT_EQ(boat->sprite, thing("bench")->currentState()->mainSprite());
    anim->applyMimic("barrel", {});
    anim->setTrigger("leave", "barrel");
    // The list was empty above; the unknown state and the two calls for a barrel that is no mimic
    // make the three.
    EXPECT_EQ(errors.size(), 3u);

    anim->destroyAnim(0.5f);
    game->seconds(0.25);
    // 0.25 s lie within the delay of 0.5 s; the next wait makes it 0.75 s, which is past it.
    EXPECT_TRUE(anim);
    game->seconds(0.5);
    EXPECT_FALSE(OneShotAnim::spawned("ride"));
    EXPECT_FALSE(thing("bench")->isHidden());
}

TEST_F(IslandTest, aCutSceneOnBonesGoesOnAtTheEndOfItsFirstMove) {
    auto node = SceneNode::create("jump");
    auto fish = SceneNode::create("fish", node);
    fish->add<Bone>();
    auto skeleton = node->add<Skeleton>();
    Ref<Clip> clip = new Clip;
    clip->name = "jump";
    clip->length = 1;
    skeleton->player().clips = {clip};
    skeleton->set(0, "jump", true);
    auto anim = node->add<OneShotAnim>();
    anim->spineAnimation = skeleton;
    anim->spineFocusBoneName = "fish";
    int spawned = 0;
    anim->init("jump", [&] { ++spawned; });
    EXPECT_EQ(anim->focusTransform(), fish);
    game->seconds(0.5);
    EXPECT_EQ(spawned, 0);
    // 3.5 s are more than three lengths of the clip, yet the callback may come only once.
    game->seconds(3);
    EXPECT_EQ(spawned, 1);
}

}
