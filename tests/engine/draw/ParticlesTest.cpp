/*
 * Runs emitters through exact stretches of game time and counts the particles alive afterwards. An
 * emitter is made on an inactive node, gets its settings and is then switched on, which starts it
 * unless playOnEnable is off. Time passes either for the whole engine or, with advance(), for one
 * emitter and those below it.
 */
#include "tests/support/TestEngine.h"

#include "engine/draw/Particles.h"
#include "engine/scene/Time.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

class ParticlesTest : public testing::Test {
protected:
    Ref<Particles> emitter(Ref<SceneNode> parent = {}) {
        Ref<SceneNode> node = SceneNode::create("Sparks", parent);
        // Off before the emitter is added, or it would start with its default settings before a
        // test could change them.
        node->setActive(false);
        return node->add<Particles>();
    }
    TestEngine engine;
};

}

TEST_F(ParticlesTest, areBornAndDieInTime) {
    auto sparks = emitter();
    sparks->rate = 10;
    sparks->burst = 5;
    sparks->lifetime = {0.5f, 0.5f};
    sparks->node()->setActive(true);
    EXPECT_EQ(sparks->count(), 5);
    engine.seconds(0.25);
    // At 10 a second, one is born at 0.1 s and one at 0.2 s, besides the burst of five.
    EXPECT_EQ(sparks->count(), 5 + 2);
    engine.seconds(0.5);
    EXPECT_EQ(sparks->count(), 5) << "born from 0.25 to 0.75 s";
    engine.seconds(0.5);
    EXPECT_FALSE(sparks->isPlaying()) << "after its duration of a second";
    // Births end at 1 s. At 1.25 s those born after 0.75 s still live, which are the ones from
    // 0.8, 0.9 and 1.0 s.
    EXPECT_EQ(sparks->count(), 3);
    engine.seconds(1);
    EXPECT_EQ(sparks->count(), 0);
}

TEST_F(ParticlesTest, obeysWithItsChildren) {
    auto sparks = emitter();
    sparks->playOnEnable = false;
    auto child = emitter(sparks->node());
    for (auto& one : {sparks, child}) {
        one->burst = 3;
        one->loop = true;
        one->playOnEnable = false;
        one->node()->setActive(true);
    }
    EXPECT_EQ(child->count(), 0);
    sparks->play();
    EXPECT_EQ(child->count(), 3);
    sparks->advance(0.5);
    EXPECT_EQ(child->time(), 0.5);
    sparks->stop();
    engine.seconds(0.25);
    EXPECT_EQ(child->count(), 3) << "the living ones finish";
    sparks->clear();
    EXPECT_EQ(child->count(), 0);
    sparks->play();
    sparks->advance(10.5);
    // A loop lasts a second, so the last burst came at 10 s and is half a second old; all earlier
    // ones have died.
    EXPECT_EQ(sparks->count(), 3) << "only the last loop's are left";
}

TEST_F(ParticlesTest, standStillWithTheGame) {
    auto sparks = emitter();
    sparks->burst = 1;
    sparks->lifetime = {0.1f, 0.1f};
    sparks->node()->setActive(true);
    Time::setScale(0);
    engine.seconds(1);
    EXPECT_EQ(sparks->count(), 1);
    sparks->node()->setActive(false);
    sparks->node()->setActive(true);
    // Still one and not two: switching off drops the old particle, and switching on fires the
    // burst again.
    EXPECT_EQ(sparks->count(), 1) << "starts afresh";
}

TEST_F(ParticlesTest, flyFromWhereTheyWereBorn) {
    auto sparks = emitter();
    sparks->sprite = Sprite::create(Texture::create(2, 2), {0, 0, 2, 2});
    sparks->burst = 1;
    sparks->speed = {2, 2};
    // Ranges with equal ends leave nothing to chance: it flies straight up at 2 a second.
    sparks->direction = {90, 90};
    sparks->lifetime = {10, 10};
    sparks->gravity = {0, -2};
    sparks->node()->setPosition({5, 0, 0});
    sparks->node()->setActive(true);
    sparks->node()->setPosition({9, 0, 0});
    engine.seconds(1);
    // After a second it has risen by 2 * 1 - 2 * 1² / 2 = 1. Its x stays 5, where it was born,
    // though the node moved before any time passed.
    EXPECT_LT(distance(sparks->bounds().centre(), {5, 1, 0}), 0.01f);
    sparks->follows = true;
    // Following applies to the living ones too, without another frame: the same rise, now measured
    // from the node at 9.
    EXPECT_LT(distance(sparks->bounds().centre(), {9, 1, 0}), 0.01f);
}

}
