/*
 * Checks that ScriptletPool hands a released component out again, under the parent asked for or
 * the pool's default one, and copes with objects destroyed while they wait in it.
 */
#include "core/registry/ScriptletPool.h"

#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace game {

struct Spark : Scriptlet {};

TEST(ScriptletPool, usesComponentsAgainInANewLife) {
    TestEngine engine;
    auto effects = SceneNode::create("effects"), board = SceneNode::create("board");
    ScriptletPool<Spark> pool(SceneNode::create("spark")->add<Spark>(), effects);

    Ref<Spark> first = pool.getObject(), second = pool.getObject();
    EXPECT_NE(first, second);
    EXPECT_EQ(first->node()->parent(), effects);

    // A LifeRef is bound to one life: after release and reuse it is empty, although first still
    // refers to the same component.
    LifeRef<Spark> firstLife = first;
    pool.releaseObject(first);
    EXPECT_EQ(pool.getObject(board), first);
    EXPECT_EQ(first->node()->parent(), board);
    EXPECT_FALSE(firstLife);

    pool.releaseObject(first);
    destroyNow(first->node());
    EXPECT_TRUE(pool.getObject());

    EXPECT_FALSE(ScriptletPool<Spark>(ScriptletPool<Spark>::Factory()).getObject());
}

}
