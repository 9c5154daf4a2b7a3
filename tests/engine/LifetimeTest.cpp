// Anything may be destroyed at any moment: inside its own hook, in an animator's callback, in an event being raised,
// in a routine that runs on it, during a scene change. Here everything does so at random.
//
// The seed is printed; run with SEED=n to see the same again, with ROUNDS=n for longer.
#include "engine/assets/Assets.h"
#include "engine/base/Log.h"
#include "engine/base/Random.h"
#include "engine/motion/Animator.h"
#include "engine/motion/ClipPlayer.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "engine/scene/Tinted.h"
#include "tests/support/ChanceSeed.h"
#include "tests/support/TestEngine.h"

#include <gtest/gtest.h>

namespace engine {

namespace {

// Makes mischief in all its hooks, and checks that they come in their order.
class Imp : public Scriptlet, public virtual Tinted {
public:
    // Counted here and in the destructor, so the test can tell at the end of a round whether an
    // Imp's memory was kept.
    Imp() { ++living; }
    ~Imp() override { --living; }

    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    void onFrame() override;
    void onLateFrame() override;
    void onDisable() override;
    void onDestroy() override;
    void poke();
    void hear(int);
    Steplet walk(Lock lock, Steplet other);
    Colour tint() const override { return colour; }
    void setTint(const Colour& tint) override;
    static void describe(Describe<Imp>&);

    Event<int> event;
    Colour colour;
    Ref<Imp> friendOf;
    Steplet routine;
    inline static int living = 0;

private:
    // Each hook checks these flags against the order create, enable, start, disable, destroy. They
    // are set before the hook makes mischief, because that may call further hooks of the same Imp.
    bool isCreated_ = false, isEnabled_ = false, isStarted_ = false, isDestroyed_ = false;
};

// Does for the states of an Animator what Imp does for nodes: each hook may set off random actions
// while the animator is in the middle of a change.
class Whisperer : public StateHook {
public:
    Whisperer() { ++living; }
    ~Whisperer() override { --living; }
    void onCreate(Animator&) override;
    void onEnter(Animator&, const StateInfo&, int) override;
    void onUpdate(Animator&, const StateInfo&, int) override;
    void onExit(Animator&, const StateInfo&, int) override;
    void onDestroy() override;
    static void describe(Describe<Whisperer>&);
    inline static int living = 0;
};

// Holds the random source and the objects to choose from, and carries out the actions. Hooks reach
// it through current, so it must outlive the engine whose objects call it. All choices come from
// one seeded Random, so adding or reordering a draw changes what every seed does.
class Chaos {
public:
    explicit Chaos(uint64_t seed) : random(seed) {
        current = this;
        for (auto& controller : controllers) controller = makeController();
        Scenes::setSource([this](const std::string&) -> Scenes::Found {
            // Each scene load builds two new trees, so nothing is shared between one visit to a
            // scene and the next.
            Scenes::Builder build = [this] { return std::vector{makeTree(3), makeTree(2)}; };
            return {[build] { return build; }};
        });
        Scenes::unloaded.add([] { act({}, 5); });
        Scenes::loaded.add([] { act({}, 5); });
    }

    // Something, often to the caller itself, unless it has gone too deep.
    static void act(const Ref<Imp>& self = {}, int times = 1) {
        Chaos* chaos = current;
        if (!chaos || chaos->depth_ > 3) return;
        // Counts down in its destructor, so the depth is right again even when an action throws.
        struct Depth {
            int& depth;
            explicit Depth(int& depth) : depth(++depth) {}
            ~Depth() { --depth; }
        } depth(chaos->depth_);
        for (int i = 0; i < times; ++i) chaos->actOnce(self);
    }

    void frame(TestEngine& engine) {
        // The blueprint may itself have been destroyed, and then a new one is made.
        if (!blueprint) blueprint = makeTree(3);
        guarded([] { act({}, 3); });
        // One step in ten lasts 0.5 seconds, longer than any clip, tween or delay used here, so
        // starts, callbacks and ends fall into a single frame.
        engine.step(random.value() < 0.1f ? 0.5 : 0.02);
        // References to destroyed objects turn empty and are dropped here once a frame. In between
        // the lists may still hold empty ones, so whoever draws from them has to check.
        std::erase_if(nodes, [](auto& node) { return !node; });
        std::erase_if(imps, [](auto& imp) { return !imp; });
    }

    Lock lock() { return input.lock(); }

    inline static Chaos* current = nullptr;
    Random random;
    std::vector<Ref<SceneNode>> nodes;
    std::vector<Ref<Imp>> imps;
    Ref<SceneNode> blueprint;
    Lockable input;

private:
    // The upper bound of range is exclusive for whole numbers, so the size itself is never drawn.
    // An empty list gives an empty reference.
    template<class T> T any(const std::vector<T>& list) {
        return list.empty() ? T() : list[random.range(0, int(list.size()))];
    }
    // Gives one of three kinds of callback: a free one in a fifth of the cases or when no Imp is
    // found, otherwise a bound method or a lambda with an owner, equally often. The lambda holds a
    // bare pointer, so it must not run once its owner is gone.
    Action<> anyAction() {
        Ref<Imp> imp = any(imps);
        if (!imp || random.value() < 0.2f) return [] { act(); };
        if (random.value() < 0.5f) return {imp.get(), &Imp::poke};
        return {imp, [self = imp.get()] { self->poke(); }};
    }

    // Builds a blueprint tree of up to depth + 1 levels. A node gets 0 to 2 Imps and, above the
    // lowest level, 0 to 3 children, so depth 3 makes at most 1 + 3 + 9 + 27 = 40 nodes.
    SceneNode* makeTree(int depth, SceneNode* parent = nullptr) {
        SceneNode* node = World::makeBlueprint("node", parent);
        node->setActive(random.value() < 0.9f);
        for (int i = random.range(0, 3); i > 0; --i) node->add(Type::of<Imp>());
        if (random.value() < 0.5f) addPlayers(node);
        for (int i = depth > 0 ? random.range(0, 4) : 0; i > 0; --i) makeTree(depth - 1, node);
        return node;
    }
    // Components of the engine.
    void addPlayers(Ref<SceneNode> node) {
        static const std::vector<const char*> others{"Camera", "Canvas",     "SpriteRenderer", "Particles",
                                                     "Image",  "LayoutRow",  "CanvasGroup",    "Button",
                                                     "Label",  "ScrollView", "AudioSource",    "BoxCollider"};
        node->add(*Type::find(others[random.range(0, int(others.size()))]));
        if (!node) return;
        if (auto animator = node->add<Animator>()) animator->setController(any(controllers));
        if (auto player = node ? node->add<ClipPlayer>() : Ref<ClipPlayer>()) player->clips = {makeClip()};
    }
    Ref<Clip> makeClip() {
        auto* clip = new Clip;
        clip->name = "clip";
        // With lengths from 0 to 0.2, some clips end before their event at 0.05 or their second
        // key at 0.1, and others run past both.
        clip->length = random.range(0.f, 0.2f);
        clip->loop = random.value() < 0.5f;
        // The tracks reach into the mischief: one clip in five switches its node off while
        // playing, and the colour track writes through Imp::setTint, which may act as well.
        clip->tracks = {
            {.field = "localScale", .keys = {{0, {1, 1, 1}}, {0.1, {2, 2, 2}}}},
            {.field = "active", .keys = {{0, {1}}, {0.1, {random.value() < 0.2f ? 0.f : 1.f}}}},
            {.component = Type::of<Imp>().name(), .field = "colour", .keys = {{0, {1, 0, 0, 1}}}}};
        clip->events = {{0.05, "poke"}};
        return clip;
    }
    Ref<Controller> makeController() {
        auto* controller = new Controller;
        controller->parameters = {{"go"}, {"speed", Controller::Kind::Float, 1}};
        // Each call makes a new Whisperer, so the states A, G and G.B have one each and a
        // controller owns three.
        auto hook = [] { return std::vector<std::shared_ptr<StateHook>>{std::make_shared<Whisperer>()}; };
        auto go = std::vector{*Controller::Condition::parse("go")};
        Controller::State group{.name = "G", .hooks = hook()};
        group.states = {{.name = "B", .clip = makeClip(), .events = {{0, "poke"}}, .hooks = hook()}};
        // A blends into the group when "go" is triggered, and the group returns to A by itself, so
        // enter and exit hooks keep coming without further actions.
        controller->layers = {{.states = {{.name = "A", .clip = makeClip(), .hooks = hook()}, group},
                               .transitions = {{.from = {"A"}, .to = "G", .when = go, .blend = 0.1},
                                               {.from = {"G"}, .to = "A", .at = 1}}}};
        return controller;
    }

    void actOnce(const Ref<Imp>& self) {
        // Half of the time the caller becomes the target, which makes an object destroyed or
        // switched off inside its own hook a common case.
        Ref<Imp> imp = self && random.value() < 0.5f ? self : any(imps), friendOf = any(imps);
        Ref<SceneNode> node = imp && random.value() < 0.5f ? imp->node() : any(nodes), other = any(nodes);
        // With few nodes, or with an empty reference drawn, the action is to grow. This fills the
        // world at the start of a round and after a scene change, and the cases below can rely on
        // all four being there.
        if (nodes.size() < 20 || !node || !other || !imp || !friendOf) return grow(node);
        auto animator = node->get<Animator>();
        auto player = node->get<ClipPlayer>();
        // Draws 0 to 41. Switching nodes, switching Imps and growing have two numbers each and so
        // come up twice as often. A new case needs the bound raised too.
        switch (random.range(0, 42)) {
        case 0:
            return destroyNow(node);
        case 1:
            return destroy(node);
        case 2:
            return destroy(node, 0.1);
        case 3:
            return destroyNow(imp);
        case 4:
            return destroy(imp);
        case 5:
        case 6:
            return node->setActive(!node->isActive());
        case 7:
        case 8:
            return imp->setEnabled(!imp->isEnabled());
        case 9:
        case 10:
            return grow(node);
        case 11:
            if (node->isBlueprint()) return; // nobody would own it
            // A node must not come under itself or its own descendants, as that would close the
            // tree into a circle. The walk starts at other, so node == other is refused as well.
            for (auto above = other; above; above = above->parent())
                if (above == node) return;
            return node->setParent(random.value() < 0.2f ? Ref<SceneNode>() : other);
        case 12:
            return node->setSiblingIndex(random.range(0, 4));
        case 13:
            if (imp->node()->isActiveInTree())
                imp->routine = imp->startSteplet(imp->walk(lock(), friendOf->routine));
            return;
        case 14:
            // The body belongs to friendOf while imp runs it, and it waits for a routine of imp's
            // in turn. Either of the two may be gone before the next step.
            if (imp->node()->isActiveInTree())
                friendOf->routine =
                    imp->startSteplet(friendOf->walk(lock(), imp->walk(lock(), {})), friendOf.as<Object>());
            return;
        case 15:
            // The routine may have been started by another Imp, or be empty.
            return imp->stopSteplet(friendOf->routine);
        case 16:
            return imp->stopAllSteplets();
        case 17:
            Tween::moveX(node, 1, 0.05).onStart(anyAction()).onComplete(anyAction());
            return;
        case 18:
            Tween::colour(imp->node(), {}, 0.1).pingPong(2).onComplete(anyAction());
            return;
        case 19:
            Tween::value(node, 0, 1, 0.1, {imp.get(), &Imp::poke}).realTime();
            return;
        case 20:
            // Half of these calls have no node to belong to, so no node's end can take them along.
            Tween::call(random.value() < 0.5f ? node : Ref<SceneNode>(), 0.05, anyAction());
            return;
        case 21:
            // Runs the completion callbacks during the cancelling, and these may act on the very
            // same node.
            return Tween::cancelAll(node, Completions::Run);
        case 22:
            return imp->event.add({friendOf.get(), &Imp::hear});
        case 23:
            return imp->event.remove({friendOf.get(), &Imp::hear});
        case 24:
            return imp->event.raise(1);
        case 25:
            return node->beginLife();
        case 26:
            return node->endLife();
        case 27:
            if (animator) animator->setTrigger("go");
            return;
        case 28:
            if (animator) animator->play(random.value() < 0.5f ? "A" : "G.B", -1, random.value());
            return;
        case 29:
            if (animator) animator->crossFade("G.B", 0.5f);
            return;
        case 30:
            if (animator) animator->rebind();
            return;
        case 31:
            if (animator) animator->setController(any(controllers));
            return;
        case 32:
            if (animator && animator->controller())
                animator->setClips({{animator->controller()->clips().at(0), makeClip()}});
            return;
        case 33:
            if (animator) animator->setEnabled(!animator->isEnabled());
            return;
        case 34:
            if (player) player->play();
            return;
        case 35:
            node->broadcast("poke");
            return;
        case 36:
            // Kept rare, about once in 420 actions, because a scene change sweeps away much of
            // what has grown.
            if (random.value() < 0.1f) Scenes::load("any");
            return;
        case 37:
            if (!node->parent()) node->keepAcrossScenes();
            return;
        case 38:
            // Thrown from whatever hook or callback is running, so each caller in the engine has
            // to get over an exception as well.
            if (random.value() < 0.05f) throw Error("as the test wants");
            return;
        case 39:
            imp->friendOf = friendOf;
            return imp->friendOf->poke();
        case 40:
            if (animator && !animator->clips().empty()) Assets::unload(animator->clips()[0]);
            return;
        case 41:
            // The old controller may be in use by animators when it is unloaded. The reference
            // declared here needs this case to stay last, or to get braces, since a jump to a
            // later case may not skip its initialisation.
            auto& controller = controllers[random.range(0, 3)];
            Assets::unload(controller);
            controller = makeController();
            return;
        }
    }

    void grow(const Ref<SceneNode>& parent) {
        // An Imp's onCreate lists its node too, so a node may be listed several times. This bound
        // and the 20 in actOnce count entries, not different nodes.
        if (nodes.size() > 150) return;
        if (blueprint && random.value() < 0.3f) {
            // Copies a living node, with whatever state it is in, or the blueprint. Copies get
            // into the lists through the onCreate of their Imps.
            instantiate(parent && random.value() < 0.5f ? parent : blueprint, parent);
            return;
        }
        auto node = SceneNode::create("node", parent);
        nodes.push_back(node);
        if (node) node->add<Imp>();
        // The new Imp's hooks may have destroyed the node already, hence the second test.
        if (node && random.value() < 0.5f) addPlayers(node);
    }

    int depth_ = 0;
    std::vector<Ref<Controller>> controllers = std::vector<Ref<Controller>>(3);
};

void Imp::onCreate() {
    EXPECT_FALSE(isCreated_ || isDestroyed_);
    isCreated_ = true;
    // Listed before it acts, so that this Imp can be picked as a target while its onCreate is
    // still running.
    Chaos::current->imps.push_back(this);
    Chaos::current->nodes.push_back(node());
    event.add({this, &Imp::hear});
    Chaos::act(this);
}
void Imp::onEnable() {
    EXPECT_TRUE(isCreated_ && !isEnabled_ && !isDestroyed_ && isActive());
    isEnabled_ = true;
    Chaos::act(this);
}
void Imp::onStart() {
    // The exchange sets the flag and passes only if it was not set before, so a second start
    // fails. The expectation does real work here and can't be left out.
    EXPECT_TRUE(isEnabled_ && !std::exchange(isStarted_, true));
    Chaos::act(this);
}
void Imp::onFrame() {
    EXPECT_TRUE(isStarted_ && isEnabled_);
    // Runs for each Imp twice a frame, so only one call in ten acts.
    if (Chaos::current->random.value() < 0.1f) Chaos::act(this);
}
void Imp::onLateFrame() { onFrame(); }
void Imp::onDisable() {
    EXPECT_TRUE(std::exchange(isEnabled_, false) && !isDestroyed_);
    Chaos::act(this);
}
void Imp::onDestroy() {
    // Destruction has to come after onDisable if the Imp was enabled, and only once.
    EXPECT_TRUE(isCreated_ && !isEnabled_ && !std::exchange(isDestroyed_, true));
    Chaos::act(this);
}
void Imp::poke() {
    Chaos::act(this);
    colour.r = 1; // its own fields stay readable, whatever happened
}
void Imp::hear(int) {
    // Empties the list of listeners while the event is going through it, so raising must cope with
    // a list that shrinks under it.
    event.clear();
    poke();
}
void Imp::setTint(const Colour& tint) {
    colour = tint;
    if (Chaos::current->random.value() < 0.1f) Chaos::act(this);
}
// Acts between waits of different kinds, so the routine can be stopped, or its Imp destroyed, at
// each of them. The lock is a parameter and lives in the coroutine's frame: a routine that is
// dropped halfway has to free its frame, or the input stays locked and the test fails.
Steplet Imp::walk(Lock lock, Steplet other) {
    Chaos::act(this);
    co_yield Seconds{0.05};
    poke();
    co_yield other;
    poke();
    co_yield EndOfFrame{};
    poke();
    if (lock) co_yield nullptr;
    poke();
}
// Clips, tracks and broadcasts find "colour" and "poke" by these names, so the strings used in
// Chaos must match them.
DESCRIBE(Imp) {
    d.base<Scriptlet>().implements<Tinted>();
    d.field("colour", &Imp::tint, &Imp::setTint);
    d.field("friendOf", &Imp::friendOf);
    d.call("poke", &Imp::poke);
}

Ref<Imp> neighbour(Animator& animator) {
    // Gives nothing for an inactive animator; act then picks any Imp instead.
    return animator.isActive() ? animator.node()->get<Imp>() : Ref<Imp>();
}
void Whisperer::onCreate(Animator& animator) { Chaos::act(neighbour(animator)); }
void Whisperer::onEnter(Animator& animator, const StateInfo&, int) { Chaos::act(neighbour(animator)); }
void Whisperer::onUpdate(Animator& animator, const StateInfo&, int) {
    if (Chaos::current->random.value() < 0.1f) Chaos::act(neighbour(animator));
}
void Whisperer::onExit(Animator& animator, const StateInfo&, int) { Chaos::act(neighbour(animator)); }
void Whisperer::onDestroy() { Chaos::act(); }
DESCRIBE(Whisperer) { d.base<StateHook>(); }

}

TEST(Lifetime, survivesWhateverIsDestroyedWhenever) {
    Log::setFilter(Log::Level(-1)); // there will be many errors
    Log::setStack(Log::Level::Exception, false);
    const char* rounds = std::getenv("ROUNDS");
    uint64_t first = chanceSeed(), end = first + (rounds ? std::strtoull(rounds, nullptr, 10) : 10);
    // Compares with != so that a first seed near the largest number may wrap past zero.
    for (uint64_t seed = first; seed != end; ++seed) {
        std::printf("SEED=%llu\n", static_cast<unsigned long long>(seed));
        // Flushed before the round begins, so the seed is still seen if the round crashes.
        std::fflush(stdout);
        SCOPED_TRACE(seed);
        auto engine = std::make_unique<TestEngine>();
        Chaos chaos(seed);
        for (int i = 0; i < 200; ++i) chaos.frame(*engine);
        // Shows that the round ended with Imps alive, without which the counts of zero below would
        // prove little.
        EXPECT_GT(Imp::living, 0);
        destroyNow(chaos.blueprint);
        // The engine goes while chaos is still alive and current, because the last onDestroy hooks
        // act through it. Only then can the counts be compared with zero.
        engine.reset();
        EXPECT_EQ(Imp::living, 0) << "all memory is given back";
        EXPECT_EQ(Whisperer::living, 0);
        // Every routine given a lock must have released it by now, finished or not.
        EXPECT_FALSE(chaos.input.isLocked());
        Chaos::current = nullptr;
        // Stops at the first bad seed, so the last one printed is the one to repeat.
        if (HasFailure()) return;
    }
}

}
