/*
 * Checks how scene nodes combine their transforms, are searched, are copied and end their lives.
 * Branch is the scriptlet hung on the nodes: its described fields show whether references follow a
 * copy, and its counters show which instances a call reached. The tests make a TestEngine before
 * their first node, then compare nodes with positions worked out by hand or with references they
 * kept.
 */
#include "engine/base/UiEvent.h"
#include "engine/scene/Scenes.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

struct IRipe {
    virtual ~IRipe() = default;
};

class Branch : public Scriptlet, public virtual IRipe {
public:
    Ref<SceneNode> target;
    std::vector<Ref<Branch>> others;
    UiEvent picked;
    // fruits falls by what was passed and picks rises by one per call, so even a call with 0 would
    // show.
    int fruits = 0, picks = 0;
    void pick(int count) {
        fruits -= count;
        ++picks;
    }
    static void describe(Describe<Branch>&);
};
DESCRIBE(Branch) {
    d.base<Scriptlet>();
    d.field("target", &Branch::target);
    d.field("others", &Branch::others);
    d.field("picked", &Branch::picked);
    d.field("fruits", &Branch::fruits);
    d.call("pick", &Branch::pick);
}

void expectNear(Vec3 a, Vec3 b) { EXPECT_LT(distance(a, b), 1e-4) << a.x << ", " << a.y << ", " << a.z; }

TEST(SceneNode, placesChildrenInTheWorld) {
    TestEngine engine;
    auto parent = SceneNode::create("parent"), child = SceneNode::create("child", parent);
    child->setLocalPosition({1, 0, 0});
    parent->setLocalPosition({10, 0, 0});
    parent->setLocalEuler({0, 0, 90});
    parent->setLocalScale({2, 2, 2});
    // The child's (1, 0, 0) is scaled to (2, 0, 0), turned to (0, 2, 0), then moved to (10, 2, 0).
    // The way back starts from the child's own place: (0, 2, 0) is turned back and halved.
    expectNear(child->position(), {10, 2, 0});
    expectNear(child->toLocal({10, 4, 0}), {1, 0, 0});

    child->setParent({}); // keeps its place, turn and size in the world
    expectNear(child->localPosition(), {10, 2, 0});
    expectNear(child->localEuler(), {0, 0, 90});
    expectNear(child->localScale(), {2, 2, 2});
    child->setParent(parent, Keep::Local);
    // The local (10, 2, 0) is read anew below the parent: scaled (20, 4, 0), turned (-4, 20, 0),
    // then moved by 10.
    expectNear(child->position(), {10 - 4, 20, 0});
    parent->setLocalPosition({});
    expectNear(child->position(), {-4, 20, 0});
}

TEST(SceneNode, findsByPathTypeAndOrder) {
    TestEngine engine;
    auto root = SceneNode::create("root"), a = SceneNode::create("a", root), b = SceneNode::create("b", root);
    auto deep = SceneNode::create("deep", a);
    b->add<Branch>();
    auto first = deep->add<Branch>();
    EXPECT_EQ(root->at("a/deep/../../b"), b);
    EXPECT_FALSE(root->at("a/missing"));
    // The search goes depth first: deep lies below a, which comes before b.
    EXPECT_EQ(root->inChildren<IRipe>(), first);
    EXPECT_EQ(Scenes::find<Branch>(), first);
    b->toFirst();
    EXPECT_EQ(Scenes::find<IRipe>(), b->get<Branch>());
    EXPECT_EQ(deep->inParents<Branch>(), first);
    a->setActive(false);
    EXPECT_EQ(root->allInChildren<Branch>().size(), 1u);
    EXPECT_EQ(root->allInChildren<Branch>(Inactive::Include).size(), 2u);
    EXPECT_THROW(a->setParent(deep), Error);
}

TEST(SceneNode, copiesPointIntoTheCopy) {
    TestEngine engine;
    auto outside = SceneNode::create("outside");
    auto* blueprint = World::makeBlueprint("tree");
    auto* twig = World::makeBlueprint("twig", blueprint);
    auto branch = blueprint->add<Branch>(), small = twig->add<Branch>();
    branch->target = twig;
    branch->others = {small, outside->add<Branch>()};
    branch->fruits = 5;
    branch->picked.bindings = {{small, "pick", 2}};
    // outside has a Branch too, so the search finds one, but not the blueprint's.
    EXPECT_FALSE(Scenes::find<Branch>() == branch);

    auto copy = instantiate(blueprint);
    auto copied = copy->get<Branch>();
    EXPECT_EQ(copied->target, copy->child("twig"));
    EXPECT_EQ(copied->others[0], copy->child("twig")->get<Branch>());
    EXPECT_EQ(copied->others[1], outside->get<Branch>());
    // The copied binding points at the copy's twig: 0 - 2 = -2 there, while the blueprint's twig
    // stays at 0.
    copied->picked.raise();
    EXPECT_EQ(copied->others[0]->fruits, -2);
    EXPECT_EQ(small->fruits, 0);
    EXPECT_EQ(copied->fruits, 5);
    EXPECT_EQ(copy->broadcast("pick", 1), 2);
    EXPECT_EQ(blueprint->broadcast("pick", 1), 0) << "a blueprint never acts";
    EXPECT_THROW(instantiate(Ref<SceneNode>()), AbsentObject);
    destroyNow(Ref<Object>(blueprint));
}

TEST(SceneNode, livesEndWithWhatWasMadeInThem) {
    TestEngine engine;
    auto view = SceneNode::create("view"), inner = SceneNode::create("inner", view),
         pooled = SceneNode::create("pooled", view);
    auto branch = inner->add<Branch>();
    view->beginLife();
    pooled->beginLife();
    // inner began no life of its own, so its Branch belongs to the life of view; pooled began one,
    // which outlasts it. Ending a life doesn't destroy branch, but life then reads as empty and
    // the event passes its listener over.
    LifeRef<Branch> life = branch;
    LifeRef<SceneNode> other = pooled;
    Event<int> event;
    event.add({branch.get(), &Branch::pick});
    view->endLife();
    event.raise(1);
    EXPECT_EQ(branch->picks, 0);
    EXPECT_TRUE(branch && !life && other);
}

}
