/*
 * Checks sounds that are set off by something else: a finished load, an animator state or the
 * birth of particles. The fixture starts the bundles on a game with content, and the tests link to
 * sounds in it, call the component or hook and step frames. Muting and looking up by name go
 * through the shared audio manager.
 */
#include "engine/motion/Animator.h"
#include "engine/scene/Time.h"
#include "tests/support/Bundles.h"
#include "tests/support/TestGame.h"
#include "ui/sound/AnimatorPlaySound.h"
#include "ui/sound/AudioManager.h"
#include "ui/spare/ParticleSoundSystem.h"
#include "ui/spare/RandomAssetBundleSound.h"

namespace game {

namespace {

AssetReference linkTo(const std::string& path) { return AssetReference({"", path, "resources"}); }

// Counts its plays.
class Bell : public AssetBundleSound {
public:
    int plays = 0;
    void play() override { ++plays; }
    static void describe(Describe<Bell>&);
};
DESCRIBE(Bell) { d.base<AssetBundleSound>(); }

class TriggeredSoundsTest : public testing::Test {
protected:
    // The body runs after the members are built, so the game is already there when the bundles
    // start.
    TriggeredSoundsTest() { startBundles(); }

    TestGame game{TestGame::withContent()};
};

}

TEST_F(TriggeredSoundsTest, aSoundOfABundlePlaysAsSoonAsItIsThere) {
    auto node = SceneNode::create("gong");
    auto source = node->add<AudioSource>();
    auto sound = node->add<AssetBundleSound>();
    EXPECT_TRUE(sound->isLoaded()) << "there is nothing to load";
    sound->link = linkTo("sounds/star");
    sound->isMusic = true;
    // The sound was never registered with the music controller; isMusic alone makes it follow that
    // mute.
    AudioManager::instance()->musicController().setMute(true);
    sound->loadAndPlay();
    // loadAndPlay() returns before the clip is there and leaves the start to a later frame.
    EXPECT_FALSE(sound->isPlaying());
    game.frames(4);
    EXPECT_TRUE(sound->isPlaying());
    EXPECT_TRUE(source->mute);
    EXPECT_EQ(sound->shortName, "gong");
    sound->unload();
    EXPECT_FALSE(sound->isLoaded() || sound->isPlaying());
}

TEST_F(TriggeredSoundsTest, chanceTakesOneOfSeveralClipsAndLeavesTheGamesOwnChanceAlone) {
    auto node = SceneNode::create("drops");
    auto source = node->add<AudioSource>();
    auto sound = node->add<RandomAssetBundleSound>();
    sound->links = {linkTo("sounds/burst_1"), linkTo("sounds/burst_2"), linkTo("sounds/burst_3")};
    // The first call came with add(), when links was still empty.
    sound->onCreate(); // as when the scene gives the links
    game.frames(10);
    ASSERT_TRUE(sound->isLoaded());
    // A copy of the generator's state. Both give the same next number only if play() has drawn
    // nothing from the shared one.
    Random before = Random::shared();
    std::set<std::string> heard;
    for (int i = 0; i < 50; i++) {
        sound->play();
        heard.insert(source->clip->name);
    }
    EXPECT_EQ(heard.size(), 3u);
    EXPECT_EQ(before.range(0, 1 << 30), Random::shared().range(0, 1 << 30));
}

TEST_F(TriggeredSoundsTest, aStateIsSilentWhileTheGameStandsStill) {
    auto animator = SceneNode::create("jar")->add<Animator>();
    AnimatorPlaySound hook;
    hook.soundEvent = "whirl";
    auto isHeard = [] {
        Ref<AbstractSound> sound;
        return AudioManager::instance()->soundController().tryGetSound("whirl", sound) && sound->isPlaying();
    };
    hook.onEnter(*animator, {}, 0);
    EXPECT_TRUE(isHeard());
    {
        // The hold ends with this block, and the next onUpdate() lets the sound go on.
        Lock hold = Time::hold(0);
        hook.onUpdate(*animator, {}, 0);
        EXPECT_FALSE(isHeard());
    }
    hook.onUpdate(*animator, {}, 0);
    EXPECT_TRUE(isHeard());
    hook.onExit(*animator, {}, 0);
    EXPECT_FALSE(isHeard());
}

TEST_F(TriggeredSoundsTest, particlesAreHeardInASingleLoopHoweverManyComeAndGo) {
    auto node = SceneNode::create("sparks");
    auto particles = node->add<Particles>();
    particles->rate = 20;
    particles->loop = true;
    particles->lifetime = {0.3f, 0.3f};
    auto sounds = node->add<ParticleSoundSystem>();
    sounds->particleSystem = particles;
    auto bell = SceneNode::create("bell")->add<Bell>();
    sounds->birthSound = bell;
    sounds->loopSound = true;
    // Around 80 particles are born, 0.05 seconds apart and living 0.3, so some are alive at any
    // time after the first. A play for each would give far more than the 2 to 5 allowed.
    game.seconds(4);
    EXPECT_GT(bell->plays, 1);
    EXPECT_LT(bell->plays, 6);
}

}
