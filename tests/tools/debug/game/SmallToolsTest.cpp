/*
 * Builds small tools one by one in a running game and works them by calls or by pressing their
 * buttons. The fixture loads the Preloader scene, ends the talk, switches to the debug profile and
 * collects what is logged as an error. Tests then ask the popup manager, the collected errors, the
 * video player or the tool's own labels for the result. The profile and both log channels outlive
 * a test, so the destructor sets them back.
 */
#include "app/bundles/CommonAssetBundleManager.h"
#include "app/video/VideoPlayerController.h"
#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/ports/ILoadedBundles.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Gui.h"
#include "tests/support/QuietStory.h"
#include "tests/support/TestGame.h"
#include "tools/debug/DebugToolsClickActivator.h"
#include "tools/debug/game/ForceVariantButton.h"
#include "tools/debug/game/PopupSelector.h"
#include "tools/debug/time/FPSIndicator.h"
#include "tools/debug/time/TimeScaleWindow.h"
#include "tools/spare/GenerateCrashReporterLog.h"
#include "tools/spare/PopupTestSpawner.h"
#include "tools/spare/SpineAnimationSwitcher.h"
#include "tools/spare/TestCrasher.h"
#include "tools/spare/TestVideoRunner.h"
#include "ui/popups/PopupManager.h"

namespace game {

// Tools that no scene has.
class SmallToolsTest : public testing::Test {
protected:
    // The listener hangs on two channels, so a message that went through both would count twice.
    // What was logged while the scene came up is thrown away at the end, so a test counts only its
    // own errors.
    SmallToolsTest() {
        Log::received.add(listener);
        DebugConsole::logMessageReceivedThreaded.add(listener);
        Scenes::load("Preloader");
        game.seconds(1.5);
        breakOffTalk();
        DebugModel::init(DebugModel::debug);
        errors.clear();
    }
    // The listener has to be off before the members go: errors and listener are declared after
    // game and so die before it, and a message logged while the game ends would reach them dead.
    ~SmallToolsTest() override {
        Log::received.remove(listener);
        DebugConsole::logMessageReceivedThreaded.remove(listener);
        DebugModel::init(DebugModel::release);
    }
    // The node is awake from the start, so a tool made here has run three frames before the caller
    // fills its fields.
    template<class T> Ref<T> tool() {
        auto tool = SceneNode::create("Tool")->add<T>();
        game.frames(3);
        return tool;
    }
    bool opens(const char* popup) {
        game.seconds(1);
        bool isOpen = PopupManager::instance()->isPopupActive(popup);
        // Closes whichever popup is on top, even another than the one asked for, so that the next
        // check starts without it.
        if (auto open = PopupManager::instance()->activePopup()) PopupManager::instance()->closePopup(open);
        game.seconds(1);
        return isOpen;
    }

    TestGame game{TestGame::withContent()};
    std::vector<std::string> errors;
    Action<std::string, std::string, Log::Level> listener = [this](const std::string& text,
                                                                   const std::string&, Log::Level level) {
        // Plain messages and warnings are dropped; a message of any other level counts as an
        // error.
        if (level != Log::Level::Warning && level != Log::Level::Log) errors.push_back(text);
    };
};

TEST_F(SmallToolsTest, openWindows) {
    auto spawner = tool<PopupTestSpawner>();
    spawner->popupName = "ExitPopup";
    spawner->onBtn();
    EXPECT_TRUE(opens("ExitPopup"));

    auto node = SceneNode::create("Tool");
    // Nobody calls this tool: it opens its popup once it wakes, so the path must be set while the
    // node sleeps.
    node->setActive(false);
    node->add<TestPopupCall>()->popupResourcePath = "ExitPopup";
    node->setActive(true);
    EXPECT_TRUE(opens("ExitPopup"));

    auto list = SceneNode::create("List")->add<DropDown>();
    auto selector = SceneNode::create("Tool")->add<PopupSelector>();
    selector->popupsDropDown = list;
    game.frames(3);
    selector->openPopup(); // nothing is chosen
    for (auto* popup : {"ExitPopup", "MessagePopup"}) {
        auto place = std::ranges::find(list->options, popup);
        // Nothing in this test fills the list, the selector has to. Without the name the index
        // below would point past the end, hence the hard stop.
        ASSERT_NE(place, list->options.end()) << popup;
        list->setValue(int(place - list->options.begin()));
        selector->openPopup();
        game.seconds(1);
        EXPECT_TRUE(PopupManager::instance()->isPopupActive(popup)) << "in place of the one before";
    }
}

TEST_F(SmallToolsTest, logWhatAReportIsMadeOf) {
    tool<GenerateCrashReporterLog>()->generate();
    EXPECT_EQ(errors.size(), 1u);
    errors.clear();
    tool<TestCrasher>();
    for (auto* button : {"MWA-HA-HA", "No MWA-HA-HA"}) {
        Gui::press(button);
        // Each round gives one frame and at least a millisecond of real time, so 0.2 seconds or
        // more per button, for work that doesn't run inside the frames.
        for (int i = 0; i < 200; i++) {
            game.frames(1);
            usleep(1000);
        }
    }
    auto has = [&](const char* part) {
        return std::ranges::any_of(errors, [&](auto& text) { return text.find(part) != text.npos; });
    };
    // Looked for after both buttons and anywhere in the list, so the order in which the messages
    // come doesn't matter.
    for (auto* text : {"Test crash1", "Test crash2", "Task returned"}) EXPECT_TRUE(has(text)) << text;
}

TEST_F(SmallToolsTest, playFilmsAndMoves) {
    auto player = Scenes::find<VideoPlayerController>();
    ASSERT_TRUE(player);
    int ends = 0;
    // Counted rather than noted, so that an end told twice would fail as well as one never told.
    player->playbackFinished.add(Action<>([&ends] { ++ends; }));
    auto film = tool<TestVideoRunner>();
    film->path = "nowhere";
    film->run();
    game.seconds(1);
    EXPECT_EQ(ends, 1) << "there is none, and the game goes on";

    auto hand = instantiate(
        D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>({"Hand", "Widgets/Hand", "resources"}));
    auto switcher = tool<SpineAnimationSwitcher>();
    switcher->anim = hand->inChildren<Skeletal>(Inactive::Include);
    ASSERT_TRUE(switcher->anim);
    auto moves = switcher->anim->names();
    for (int i = 0; i < 8; i++) {
        Gui::press("Switch");
        game.frames(2);
        auto* move = switcher->anim->current(0);
        ASSERT_TRUE(move);
        // The last name in the list must not come up unless it is the only one: of three moves a,
        // b and c, only a and b may play in these eight presses.
        EXPECT_TRUE(move->name != moves.back() || moves.size() == 1) << move->name;
    }
}

TEST_F(SmallToolsTest, showAndHide) {
    auto speed = tool<TimeScaleWindow>();
    speed->time = SceneNode::create("Text")->add<Label>();
    auto rate = tool<FPSIndicator>();
    rate->indicatorFPS = SceneNode::create("Text")->add<Label>();
    game.frames(2);
    EXPECT_EQ(speed->time->text, "TimeScale: X1");
    EXPECT_EQ(rate->indicatorFPS->text.substr(0, 5), "FPS: ");
    // Both tools start out visible, so the first call hides them and the second has to work on a
    // hidden tool.
    for (bool isShown : {false, true}) {
        speed->activateTool();
        rate->activateTool();
        EXPECT_EQ(speed->isActive(), isShown);
        EXPECT_EQ(rate->isActive(), isShown);
    }

    auto screen = SceneNode::create("Start");
    auto panel = SceneNode::create("Panel", screen);
    panel->setActive(false);
    auto activator = screen->add<PreloaderDebugToolsActivator>();
    // Two clicks do nothing and the third opens the panel. Nobody hands the panel to the
    // activator; it is simply the child of its node.
    for (bool isShown : {false, false, true}) {
        activator->onClicked();
        EXPECT_EQ(panel->isActive(), isShown);
    }

    auto quality = SceneNode::create("Tool")->add<ForceVariantButton>();
    quality->currentVariant = SceneNode::create("Text")->add<Label>();
    game.frames(3);
    // With two variants at least one click is a real change, whichever was active before.
    for (auto* variant : {"md", "hd"}) {
        quality->variant = variant;
        quality->click();
        EXPECT_EQ(quality->currentVariant->text, variant);
        EXPECT_EQ(CommonAssetBundleManager::instance()->activeVariant(), variant);
    }
}

}
