/*
 * Plays sounds by name through the sound controller and checks which ones it finds, how they
 * follow the mute switch and when they leave. Sounds get in by registration, singly or through a
 * container, or are found in the shipped content without it. Most tests build silent clips in
 * memory, so that a sound can play at once; others leave the loading to the game and step frames
 * until it is done. The last test packs a bundle of its own instead of using the fixture's
 * content.
 */
#include "engine/assets/Bundle.h"
#include "engine/assets/WaveFile.h"
#include "tests/support/Bundles.h"
#include "tests/support/PackedContent.h"
#include "tests/support/TestGame.h"
#include "ui/sound/AnimatorPlaySound.h"
#include "ui/sound/SceneSoundsContainer.h"
#include "ui/sound/SimpleSound.h"
#include "ui/sound/SoundGroup.h"
#include "ui/spare/ProxySound.h"

namespace game {

namespace {

// Samples take two bytes, so one second is 44100 samples and 88200 bytes after the header.
Bytes silentFile(double seconds) {
    Bytes file = WaveFile::header(1, size_t(seconds * 44100));
    file.resize(file.size() + size_t(seconds * 44100) * 2);
    return file;
}

// The node's name is the one the controller later finds the sound by. The clip is handed over
// directly, so there is no path to load.
Ref<SimpleSound> makeSound(const std::string& name, double seconds = 1) {
    auto node = SceneNode::create(name);
    node->setActive(false); // until it is set up
    node->add<AudioSource>()->volume = 0.6f;
    auto sound = node->add<SimpleSound>();
    sound->pathDescr.locationType = ResourceLocationType::Clip;
    sound->clip = AudioClip::fromFile(silentFile(seconds));
    node->setActive(true);
    return sound;
}

class SoundControllerTest : public testing::Test {
protected:
    SoundController& sounds() { return AudioManager::instance()->soundController(); }

    TestGame game{TestGame::withContent()};
};

}

TEST_F(SoundControllerTest, playsWhatIsRegisteredUnderItsName) {
    auto bell = makeSound("testBell");
    EXPECT_FALSE(sounds().play("testBell"));
    EXPECT_FALSE(sounds().play(""));
    sounds().registerSound(bell);
    EXPECT_TRUE(sounds().play("testBell"));
    EXPECT_TRUE(bell->isPlaying());
    EXPECT_FLOAT_EQ(bell->defaultVolume(), 0.6f);
    sounds().stop("testBell");
    EXPECT_FALSE(bell->isPlaying());

    auto later = makeSound("testBell");
    sounds().registerSound(later);
    // The later sound has taken the name over. Unregistering compares the object, so the earlier
    // one leaves without removing its successor.
    sounds().unregisterSound(bell);
    EXPECT_TRUE(sounds().play("testBell")) << "the scene that goes late takes off its own sounds only";
    destroy(later->node());
    game.frames(1);
    sounds().removeDestroyedSounds();
    EXPECT_FALSE(sounds().play("testBell"));
}

TEST_F(SoundControllerTest, aSoundThatIsStillLoadingIsSilent) {
    auto node = SceneNode::create("slow");
    node->add<AudioSource>();
    auto sound = node->add<SimpleSound>();
    sound->pathDescr.path = "sounds/star";
    sounds().registerSound(sound);
    Ref<AbstractSound> found;
    // The result is false although the sound is found and handed out. Callers must go by the
    // result before they play it, while stop() accepts a sound that is not loaded.
    EXPECT_FALSE(sounds().tryGetSound("slow", found));
    EXPECT_EQ(found, sound);
    EXPECT_FALSE(sounds().play("slow"));
    EXPECT_TRUE(sounds().stop("slow"));
    sound->load();
    // Loading is spread over frames, so play() succeeds some frames after load() and not right
    // behind it.
    game.frames(3);
    EXPECT_TRUE(sounds().play("slow"));
}

TEST_F(SoundControllerTest, shippedSoundsNeedNoRegistrationAndVariantsTakeTurns) {
    EXPECT_TRUE(sounds().play("star"));
    std::set<std::string> heard;
    // If the three variants were equally likely, sixty rounds would miss one with a chance of
    // about 3 * (2/3)^60, less than one in a billion.
    for (int i = 0; i < 60; i++) {
        EXPECT_TRUE(sounds().play("touch"));
        Ref<AbstractSound> group;
        sounds().tryGetSound("touch", group);
        group.as<SoundGroup>()->forAllInnerSounds([&](AbstractSound& sound) {
            if (sound.isPlaying()) heard.insert(sound.shortName);
        });
        // Stopped each round, or a variant still sounding from an earlier round would be counted
        // again.
        sounds().stop("touch");
    }
    EXPECT_EQ(heard, (std::set<std::string>{"touch_1", "touch_2", "touch_3"}));
}

TEST_F(SoundControllerTest, allFollowTheSwitchAtOnce) {
    auto early = makeSound("early"), late = makeSound("late");
    sounds().registerSound(early);
    auto settings = D::i<GameSettings>();
    settings->setSound(false);
    EXPECT_TRUE(early->mute());
    // A sound registered while sound is off takes the muted state over at once, without waiting
    // for the next change of the setting.
    sounds().registerSound(late);
    EXPECT_TRUE(late->mute());
    settings->setSound(true);
    EXPECT_FALSE(early->mute() || late->mute());
}

TEST_F(SoundControllerTest, aRoutineWaitsForTheEnd) {
    sounds().registerSound(makeSound("gong", 1));
    auto waiting = AudioManager::instance()->startSteplet(sounds().playSoundAndWaitUntilFinished("gong"));
    game.seconds(0.9);
    EXPECT_TRUE(waiting.isRunning());
    game.seconds(0.2);
    EXPECT_TRUE(waiting.hasEnded());
    // An unknown name ends the routine within startSteplet itself, with no frame between, so
    // whoever waits is not held up.
    EXPECT_TRUE(
        AudioManager::instance()->startSteplet(sounds().playSoundAndWaitUntilFinished("nothing")).hasEnded());
}

TEST_F(SoundControllerTest, aContainerRegistersGroupsWithAllThatIsInThem) {
    auto node = SceneNode::create("container");
    auto group = SceneNode::create("knock")->add<SoundGroup>();
    group->shortName = "knock";
    group->addSound(makeSound("soft"));
    group->addSound(makeSound("hard"));
    auto proxy = SceneNode::create("door")->add<ProxySound>();
    proxy->shortName = "door";
    proxy->actualSound = group->innerSounds[0];
    // The list names the group and the proxy alone; "soft" and "hard" become playable through the
    // group.
    node->add<SceneSoundsContainer>()->soundsList = {group, proxy};
    game.frames(1);
    for (auto name : {"knock", "soft", "hard", "door"}) EXPECT_TRUE(sounds().play(name)) << name;
    sounds().setMute(true);
    EXPECT_TRUE(proxy->actualSound->mute());
    // The group sits on a node of its own and lives on. What goes with the container is the
    // registration.
    destroy(node);
    game.frames(1);
    EXPECT_FALSE(sounds().play("knock"));
}

TEST(SimpleSoundTest, opensTheBundleThatItIsIn) {
    Bytes bell = silentFile(1);
    PackedContent content{{"bundles/bells/bell.wav", {bell.begin(), bell.end()}}};
    // The content has to be packed before the game starts on it, and the bundles are started after
    // that.
    TestGame game(content.pack());
    startBundles();
    auto node = SceneNode::create("bell");
    node->setActive(false); // until it is set up
    node->add<AudioSource>();
    auto sound = node->add<SimpleSound>();
    sound->pathDescr = {ResourceLocationType::BundleFile, "bell", "bells"};
    node->setActive(true);
    // Gives the bundle and then the clip in it time to load.
    game.frames(10);
    sound->play();
    EXPECT_TRUE(sound->isPlaying());
}

}
