/*
 * Packs the game's real content once and then plays parts of it in a test engine: animators, the
 * showcase scene and the sounds. The packed folder is shared by the tests, while the engine is
 * made anew for each. The paths "content" and "src" are relative, so the tests must run from the
 * folder that holds both.
 */
#include "engine/assets/Assets.h"
#include "engine/assets/AudioClip.h"
#include "engine/base/Log.h"
#include "engine/motion/Animator.h"
#include "engine/scene/Scenes.h"
#include "tests/packer/ContentFolder.h"

#include <gtest/gtest.h>

namespace packer {

using engine::Animator;
using engine::Ref;
using engine::SceneNode;

// The game's own content, packed once for all of these.
class ShippedContent : public testing::Test {
protected:
    // Runs once, before the first engine is made. Warnings count as failures here just as errors
    // do.
    static void SetUpTestSuite() {
        Packer packer("content", target());
        packer.run();
        EXPECT_EQ(engine::Text::join(packer.problems.errors(), "\n"), "");
        EXPECT_EQ(engine::Text::join(packer.problems.warnings(), "\n"), "");
    }
    static void TearDownTestSuite() { std::filesystem::remove_all(target()); }
    // The process id keeps runs at the same time out of each other's folder. Within one process
    // the path stays the same, so packing, loading and removing meet in one place.
    static std::string target() { return testing::TempDir() + "shipped_" + std::to_string(getpid()); }

    static engine::Options options() {
        auto options = engine::Options::test();
        options.content = target();
        return options;
    }
    Ref<Animator> animate(const std::string& controller) {
        auto animator = SceneNode::create("view")->add<Animator>();
        animator->setController(engine::Assets::load<engine::Controller>("animators/" + controller));
        return animator;
    }

    // Made after the suite's packing, since GoogleTest creates the fixture object later than that.
    engine::TestEngine engine{options()};
};

TEST_F(ShippedContent, aBlockThatDiesIsNotBroughtBackByItsLastDamage) {
    auto block = animate("block");
    block->setInt("lifeCount", 1);
    block->setTrigger("damage");
    engine.frames(1);
    EXPECT_TRUE(block->state(0).is("Damage"));
    engine.seconds(0.5);
    EXPECT_TRUE(block->state(0).is("Idle"));

    block->setInt("lifeCount", 0);
    // Both triggers are set in the same frame, with no lives left. Damage otherwise returns to
    // Idle, as seen above, and here it must not.
    block->setTrigger("damage");
    block->setTrigger("destroy");
    engine.seconds(1);
    EXPECT_TRUE(block->state(0).is("Gone"));
    EXPECT_EQ(block->node()->localScale().x, 0);

    block->play("resetState"); // it serves again as another one
    engine.seconds(0.2);
    EXPECT_TRUE(block->state(0).is("Idle"));
    EXPECT_EQ(block->node()->localScale().x, 1);
}

TEST_F(ShippedContent, aPopupComesAndGoes) {
    auto popup = animate("popup");
    popup->setTrigger("show");
    engine.seconds(0.5);
    EXPECT_TRUE(popup->state(0).is("Shown"));
    popup->setTrigger("hide");
    engine.seconds(0.5);
    EXPECT_TRUE(popup->state(0).is("Hidden"));
}

TEST_F(ShippedContent, theShowcaseRunsWithoutAComplaint) {
    std::vector<std::string> complaints;
    // Added before the load, so that complaints made while the scene loads are caught as well.
    engine::Log::received.add([&](std::string text, std::string, engine::Log::Level level) {
        if (level != engine::Log::Level::Log) complaints.push_back(text);
    });
    auto load = engine::Scenes::load("Showcase");
    engine.seconds(3);
    EXPECT_TRUE(load.done());
    EXPECT_EQ(engine::Text::join(complaints, "\n"), "");
}

// The names stand in quotes where somebody plays or hears them.
TEST_F(ShippedContent, allSoundsThatCodeNamesAreThere) {
    std::set<std::string> names;
    for (auto& file : std::filesystem::recursive_directory_iterator("src")) {
        if (file.path().extension() != ".cpp") continue;
        std::ifstream in(file.path());
        bool isSounds = file.path().stem() == "LevelSounds";
        for (std::string line; std::getline(in, line);) {
            // In LevelSounds any play( counts. In other files the line must also speak of sounds,
            // and "ounds" fits both Sounds and sounds.
            bool plays = line.find("play(") != std::string::npos &&
                         (isSounds || line.find("ounds") != std::string::npos ||
                          line.find("soundController") != std::string::npos);
            if (!plays && line.find("hear(&ElementSounds::") == std::string::npos) continue;
            auto parts = engine::Text::split(line, "\"");
            // Split at the quotes, the quoted parts have the odd places: play("hit") gives play(
            // then hit then ).
            for (size_t i = 1; i < parts.size(); i += 2)
                if (!parts[i].ends_with('_')) names.insert(parts[i]); // else a number follows
        }
    }
    // Without this, a search that no longer finds anything would let the test pass with nothing
    // checked.
    EXPECT_GT(names.size(), 25u);
    for (auto& name : names) {
        auto has = [](const std::string& path) {
            return bool(engine::Assets::load<engine::AudioClip>(path));
        };
        // A name may be a single sound, the first of a numbered row, or a piece of music. One of
        // the three is enough.
        EXPECT_TRUE(has("sounds/" + name) || has("sounds/" + name + "_1") || has("music/" + name)) << name;
    }
}

}
