/*
 * The fixture writes a small pack with four clips and a doll into a temporary folder, starts a
 * game on it and lets the tests play moves on that doll. Runners are built on an inactive node,
 * get their settings and begin when the node is activated; the tests then step through time and
 * ask which clip is on a track. As the clips last one second each, the checks are placed between
 * the changes, at quarter or half seconds. The test of replaced clips makes its own controller and
 * clips instead and tells them apart by length.
 */
#include "core/steplets/StepletRunner.h"
#include "engine/assets/Assets.h"
#include "engine/assets/PackWriter.h"
#include "engine/ui/Button.h"
#include "engine/ui/UiSkeleton.h"
#include "tests/support/Bundles.h"
#include "tests/support/TestGame.h"
#include "ui/spare/SpineAnimatableBehaviour.h"
#include "ui/view/AnimationOverridesLoader.h"
#include "ui/view/ClickableSpineAnimation.h"
#include "ui/view/SpineRandomAnimationBehaviour.h"

#include <gtest/gtest.h>

namespace game {

// The content is a figure that knows some moves of a second each.
class SkeletonsTest : public testing::Test {
protected:
    // content() runs while game is being initialised, so the pack is on disk before the game
    // starts. startBundles() follows in the body, when game exists.
    SkeletonsTest() : game(content()) { startBundles(); }
    ~SkeletonsTest() override { std::filesystem::remove_all(folder); }

    // The process id keeps test processes that run side by side out of each other's folder. Within
    // one process the tests share the name, so each creates the folder anew and removes it
    // afterwards.
    static inline const std::string folder = testing::TempDir() + "skeletons_" + std::to_string(getpid());
    static Options content() {
        std::filesystem::create_directories(folder);
        PackWriter out(folder + "/resources.pack", "resources");
        Data clips = Data::List();
        for (std::string name : {"come", "idle", "wave", "hop"}) {
            out.add({name + ".clip", "Move", Data::Map{{"length", 1.0}}});
            clips.add(AssetLink{name + ".clip"});
        }
        out.add(
            {"doll.blueprint", "SceneNode",
             Data::Map{{"node", "doll"}, {"parts", Data::Map{{"UiSkeleton", Data::Map{{"clips", clips}}}}}}});
        out.finish();
        Options options = Options::test();
        options.content = folder;
        return options;
    }
    template<class T> Ref<T> makeRunner(const std::vector<SpineAnimationRunner::AnimData>& animations) {
        auto node = SceneNode::create("Runner");
        // Inactive until the test has filled in the remaining fields; activating it is what starts
        // the runner.
        node->setActive(false);
        auto runner = node->add<T>();
        runner->spineAsset = AssetReference({"doll", "doll", "resources"});
        runner->parent = node;
        runner->animations = animations;
        return runner;
    }
    // Gives an empty string both when no skeleton is there yet and when nothing plays on the
    // track.
    static std::string plays(const Ref<Scriptlet>& runner, int track = 0) {
        auto skeleton = runner->node()->template inChildren<Skeletal>();
        auto* entry = skeleton ? skeleton->current(track) : nullptr;
        return entry ? entry->name : "";
    }

    TestGame game;
};

TEST_F(SkeletonsTest, aChainOfMovesBeginsAgainAtItsEnd) {
    for (bool isLoop : {true, false}) {
        // The moves run like this: come from 0 to 1, a pause of 0.5, wave from 1.5 to 2.5, then
        // come again if the chain loops. The checks fall at about 1.25, 1.75 and 2.75 seconds.
        // Without the loop, wave stays the current entry after its end.
        auto runner = makeRunner<SpineAnimationRunner>({{"come"}, {"wave", false, 0.5f}});
        auto standIn = SceneNode::create("Picture", runner->node());
        // The list holds an empty reference on purpose: it has to be passed over while the picture
        // is switched off.
        runner->objectsToDisable = {standIn, {}};
        runner->loadAsync = false;
        runner->loopAnimationsChain = isLoop;
        int loaded = 0;
        runner->onAssetLoad.add([&] { ++loaded; });
        runner->node()->setActive(true);
        game.frames(1);
        EXPECT_EQ(plays(runner), "come");
        // The first move already plays in this frame, but onAssetLoad is raised only in the next
        // one.
        EXPECT_EQ(loaded, 0);
        EXPECT_FALSE(standIn->isActive());
        game.frames(1);
        EXPECT_EQ(loaded, 1);
        game.seconds(1.25);
        EXPECT_EQ(plays(runner), "come");
        game.seconds(0.5);
        EXPECT_EQ(plays(runner), "wave");
        game.seconds(1);
        EXPECT_EQ(plays(runner), isLoop ? "come" : "wave");
    }
}

TEST_F(SkeletonsTest, showsItselfAndThenDoesWhatComesToItsMind) {
    for (auto [delay, shown] : {std::pair(1.f, "wave"), {-1.f, "come"}}) {
        auto runner = makeRunner<SpineAnimationRandomRunner>({{"idle"}, {"idle"}});
        runner->showAnimations = {{"come"}, {"wave", false, delay}};
        runner->node()->setActive(true);
        game.seconds(0.25);
        // Unlike the test above, this one leaves loadAsync alone, and after a quarter of a second
        // there is still nothing to see.
        EXPECT_EQ(plays(runner), "");
        game.seconds(0.5);
        EXPECT_EQ(plays(runner), shown);
        game.seconds(1.25);
        EXPECT_EQ(plays(runner, 0), "idle");
        // Two entries in animations run side by side, the first on track 0 and the second on track
        // 1.
        EXPECT_EQ(plays(runner, 1), "idle");
        auto skeleton = runner->node()->inChildren<Skeletal>();
        int ends = 0;
        skeleton->completed().add([&](const TrackEntry&) { ++ends; });
        game.seconds(10);
        // Two tracks with a clip of one second complete about 2 x 10 times in ten seconds. A
        // higher number would mean that more entries are started than are played.
        EXPECT_NEAR(ends, 20, 1); // they don't pile up
        // The game is shared by both rounds, so the first runner is removed before the second is
        // made.
        destroyNow(runner->node());
    }
}

TEST_F(SkeletonsTest, aFigureOnACanvasAnswersATouch) {
    auto runner = makeRunner<ClickableSpineAnimation>({{"idle"}});
    runner->showAnimations = {{"come"}};
    runner->clickAnimation = {"hop"};
    runner->isVexelUI = true;
    runner->node()->setActive(true);
    game.seconds(2);
    EXPECT_EQ(plays(runner), "idle");
    // The button is looked for below the runner's node, where it exists only once the figure is
    // loaded. Raising its event stands for the touch, and hop must begin without waiting for a
    // frame.
    runner->node()->inChildren<Button>()->onClick.raise();
    EXPECT_EQ(plays(runner), "hop");
    game.seconds(1.25);
    EXPECT_EQ(plays(runner), "idle");
}

TEST_F(SkeletonsTest, whoWaitsForAMoveIsToldItsEnd) {
    auto node = SceneNode::create("Icon");
    auto icon = node->add<SpineAnimatableBehaviour>();
    // The doll comes under the node after the behaviour was added, so the behaviour cannot rely on
    // finding the skeleton when it is created.
    instantiate(Assets::load<SceneNode>("doll"), node);
    int ended = 0;
    icon->addAnimationCallback([&] { ++ended; });
    icon->startAnimation("wave");
    EXPECT_TRUE(icon->isAnimationRunned());
    game.seconds(0.5);
    icon->stopAnimation(); // the callback waits for one that is played to its end
    EXPECT_FALSE(icon->isAnimationRunned());
    game.seconds(1);
    EXPECT_EQ(ended, 0);
    // The callback added before the stopped wave is still waiting and is served by the end of hop.
    icon->startAnimation("hop");
    game.seconds(1.25);
    EXPECT_EQ(ended, 1);
    EXPECT_FALSE(icon->isAnimationRunned());

    icon->addAnimationCallback([&] { ++ended; });
    icon->startAnimation("fly"); // nobody showed it that
    // An unknown move counts as ended within the call. The count rises by one only, which also
    // shows that the first callback was dropped after it had been called.
    EXPECT_EQ(ended, 2);

    icon->addAnimationCallback([&] { ++ended; }, "hop");
    icon->startAnimation("hop");
    game.seconds(1.25);
    EXPECT_EQ(ended, 3);
}

// Replaces the clips whose names it knows, each after two frames if it has the time.
class Wardrobe : public IAnimationOverridesContainer {
public:
    // Maps a base clip to the one that takes its place.
    std::unordered_map<Ref<Clip>, Ref<Clip>> clips;

    Ref<Clip> getOverrideFor(const Ref<Clip>& baseClip) const override {
        auto found = clips.find(baseClip);
        return found == clips.end() ? nullptr : found->second;
    }
    StepletWithData getOverrideForAsync(const Ref<Clip>& baseClip) const override {
        // The replacement is looked up right away; only handing it over is delayed by the steplet,
        // which yields nothing first and the clip after that.
        return StepletWithData(*StepletRunner::instance(), load(getOverrideFor(baseClip)));
    }
    // Searches the map backwards, from the replacement's name to its base. If several replacements
    // share a name, as the ones called "own" below do, the order of the map decides which base is
    // returned.
    Ref<Clip> getBaseClipByOverrideName(std::string_view clipName) const override {
        for (auto& [base, clip] : clips)
            if (clip->name == clipName) return base;
        return {};
    }

private:
    // The clip is taken by value, so the steplet holds its own reference while it is suspended.
    static Steplet load(Ref<Clip> clip) {
        co_yield nullptr;
        co_yield clip;
    }
};

TEST_F(SkeletonsTest, clipsOfAnAnimatorAreReplacedFromOutside) {
    auto makeClip = [](const char* name, double length) {
        Ref<Clip> clip = new Clip;
        clip->name = name;
        clip->length = length;
        return clip;
    };
    Ref<Controller> controller = new Controller;
    controller->layers.emplace_back();
    auto wardrobe = std::make_shared<Wardrobe>();
    std::vector<Ref<Clip>> base;
    for (const char* name : {"stand", "walk", "swim"}) {
        base.push_back(makeClip(name, 1));
        Controller::State state;
        state.name = name;
        state.clip = base.back();
        controller->layers[0].states.push_back(state);
        // The length marks the replacement: stand gets 2 (size 1 + 1), walk gets 3 (size 2 + 1),
        // and swim has none and keeps its 1. Full replacement therefore reads "2 3 1 ".
        if (name != std::string("swim")) wardrobe->clips[base.back()] = makeClip("own", base.size() + 1.0);
    }
    auto lengths = [&](const Ref<Animator>& animator) {
        std::string lengths;
        for (const char* state : {"stand", "walk", "swim"}) {
            // The state has to be played first, because clips() tells what the animator is playing
            // now.
            animator->play(state);
            lengths += std::to_string(int(animator->clips()[0]->length)) + " ";
        }
        return lengths;
    };
    auto makeAnimator = [&] {
        auto animator = SceneNode::create("Person")->add<Animator>();
        animator->setController(controller);
        return animator;
    };

    // All three share one controller. That the second still reads "1 1 1 " after the first was
    // loaded shows that replacements belong to the animator and leave the controller's states
    // alone.
    auto first = makeAnimator(), second = makeAnimator(), third = makeAnimator();
    // The loader is gone after this line, and its replacements must stay in force.
    std::make_shared<AnimationOverridesLoader>(first, wardrobe)->load();
    EXPECT_EQ(lengths(first), "2 3 1 ");

    auto byName = std::make_shared<AnimationOverridesLoader>(second, wardrobe);
    // A name that belongs to no clip changes nothing.
    byName->load("nobody's");
    EXPECT_EQ(lengths(second), "1 1 1 ");
    byName->load(base[1]);
    EXPECT_TRUE(byName->isOverrideLoaded(base[1]));
    EXPECT_EQ(lengths(second), "1 3 1 ");

    auto oneByOne = std::make_shared<AnimationOverridesLoader>(third, wardrobe);
    auto loading = oneByOne->loadAsync();
    // Without a frame in between, nothing has been replaced yet.
    EXPECT_EQ(lengths(third), "1 1 1 ");
    game.seconds(0.25);
    EXPECT_FALSE(loading.isRunning());
    EXPECT_EQ(lengths(third), "2 3 1 ");
}

TEST_F(SkeletonsTest, groupsOfMovesTakeTurnsAndNoneComesTwiceBeforeAllWereThere) {
    auto node = instantiate(Assets::load<SceneNode>("doll"));
    node->setActive(false);
    auto life = node->add<SpineRandomAnimationBehaviour>();
    // The first group offers three moves, the second a single idle that is played exactly twice
    // (from 2 to 2 times). One turn thus lasts three seconds: a move for one and idle for two.
    life->animationParts = {{{{"come"}, {"wave"}, {"hop"}}}, {{{"idle", 2, 2}}}};
    life->shakeClips = {{"come"}};
    node->setActive(true);
    // Half a second of offset puts each later check into the middle of a clip: the move at 0.5,
    // idle at 1.5 and 2.5, the next move at 3.5.
    game.seconds(0.5);
    std::string last;
    for (int round = 0; round < 6; ++round) {
        std::set<std::string> seen;
        for (int i = 0; i < 3; ++i) {
            std::string move = plays(life);
            // last is kept from one round to the next, so a new round may not begin with the move
            // that ended the one before.
            EXPECT_NE(move, last);
            seen.insert(last = move);
            for (int loop = 0; loop < 2; ++loop) {
                game.seconds(1);
                EXPECT_EQ(plays(life), "idle");
            }
            game.seconds(1);
        }
        EXPECT_EQ(seen.size(), 3u);
    }
    game.seconds(1);
    // Set during the first of the two idle loops. The second loop is still played, then come takes
    // its turn from shakeClips and the flag is cleared.
    life->showShakeAnim = true;
    game.seconds(1);
    EXPECT_EQ(plays(life), "idle") << "its rounds are played to their end";
    game.seconds(1);
    EXPECT_EQ(plays(life), "come");
    EXPECT_FALSE(life->showShakeAnim);
    game.seconds(1);
    EXPECT_NE(plays(life), "idle") << "it begins with the first group again";
}

}
