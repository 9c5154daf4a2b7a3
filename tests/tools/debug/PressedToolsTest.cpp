// Each tool of the panel is opened in each scene where it lives, and each of its controls is used.
#include "app/GameSceneLoader.h"
#include "app/scenes/SceneLoaderManager.h"
#include "data/entities/Player.h"
#include "data/userdata/DelayedChanges.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Toggle.h"
#include "level/session/FMInGameCycleController.h"
#include "main/Workshop.h"
#include "models/catalogue/LvlUserData.h"
#include "tests/support/NoLessons.h"
#include "tests/support/TestBoard.h"
#include "tests/tools/debug/ToolsOnIsland.h"
#include "tests/tools/life/Processes.h"
#include "tools/debug/DebugToolsActivator.h"
#include "tools/debug/DebugToolsManager.h"
#include "tools/debug/DebugToolsProvider.h"
#include "tools/debug/ToolCard.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/player/AppDataProcessor.h"
#include "ui/popups/GUILocker.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

// Typed into each field: nothing, no number, a negative one, a small one and one too large for 32
// bits. The length counts as well, since use() picks list entries and slider ends by it: "3" and
// the longest have odd lengths, the others even ones.
const std::vector<std::string> texts{"", "word", "-1", "3", "1000000000000"};

// They end, wipe or crash the game.
const std::set<std::string> endings{"Crash", "Delete progress", "Reports", "Snapshots"};

// Finds the tools of the current scene and works their controls. The path is open(), then goTo() a
// scene, then tools() or tool(), then use(). A Tool refers to nodes of the panel as it stands, so
// it has to be fetched again once the scene has changed.
class OpenPanel : public ToolsOnIsland, NoLessons {
protected:
    struct Tool {
        // Empty for the lists of the quick menu, which have no tab; use() checks this before it
        // opens one.
        Ref<ToolTab> tab;
        Ref<SceneNode> node;
        std::string name;
    };

    // Kept apart from SetUp so that a test can start the game inside another process. The device
    // must count as a development one before the workshop opens.
    void open() {
        ToolsOnIsland::SetUp();
        Device::facts().isDevelopment = true;
        Workshop::find()->open();
    }

    // With nothing in the way of the player.
    void goTo(const std::string& scene) {
        // The scene is kept only if it is the right one, its level is not decided and no popup is
        // open or opening. Otherwise it is loaded afresh, because a finished level or a window
        // would get in the way of the next tool.
        auto level = S::di<FMInGameCycleController>();
        bool isOver = level && level->currentGameResult() != GameResult::unknown;
        if (SceneLoaderManager::instance()->currentSceneName() == scene && !isOver &&
            !D::i<IPopupManager>()->isPopupOpenedOrOpening())
            return;
        playActs(*game, scene == "Level" ? "level 2" : "scene " + scene);
        game->seconds(1);
    }
    // All that this scene has, and its quick menu.
    std::vector<Tool> tools() {
        // The panel comes into being some frames after its sign is pressed, so the sign is pressed
        // again each frame until the manager exists, for 600 frames at most.
        for (int frame = 0; frame < 600 && !BaseDebugComponent::debugToolsManager(); ++frame) {
            if (auto sign = Scenes::find<DebugToolsActivator>()) sign->activateTools();
            game->frames(1);
        }
        std::vector<Tool> all;
        auto view = BaseDebugComponent::debugToolsManager()->debugToolsView;
        for (auto& tab : view->toolTabs()) {
            // Each tab is opened before its cards are gathered, since this search does not ask for
            // inactive nodes. The tool itself is the last child in its card's place.
            tab->openTab();
            for (auto& card : view->node()->allInChildren<ToolCard>()) {
                Ref<SceneNode> tool = card->place->children().back();
                all.push_back({tab, tool, tool->name});
            }
        }
        auto menus = BaseDebugComponent::toolsProvider();
        menus->node()->setActive(true);
        menus->activateTools();
        for (auto& menu : menus->node()->allInChildren<DebugToolsList>())
            all.push_back({{}, menu->node(), "menu " + menu->node()->name});
        return all;
    }
    Tool tool(const std::string& name) {
        for (auto& one : tools())
            if (one.name == name) return one;
        throw Error("the panel has no tool " + name);
    }

    // Also controls that show only once another one was pressed.
    void use(const Tool& tool, const std::string& text) {
        // Gathering the tools has opened one tab after another, so the right one has to be opened
        // again.
        if (tool.tab) tool.tab->openTab();
        game->frames(3);
        // Fields, lists, sliders and toggles are set before the buttons are pressed, so that the
        // presses work with the given text.
        for (auto& field : tool.node->allInChildren<InputField>(Inactive::Include))
            if (!field->readOnly) field->setText(text);
        // The length chooses an entry that exists: "word" in a list of three gives 4 % 3 = 1. An
        // empty list is passed over, as there is nothing to divide by.
        for (auto& list : tool.node->allInChildren<DropDown>(Inactive::Include))
            if (!list->options.empty()) list->setValue(int(text.size() % list->options.size()));
        for (auto& slider : tool.node->allInChildren<Slider>(Inactive::Include))
            slider->setValue(text.size() % 2 ? slider->min : slider->max);
        for (auto& toggle : tool.node->allInChildren<Toggle>(Inactive::Include))
            toggle->setOn(!toggle->isOn());
        for (auto& button : tool.node->allInChildren<Button>(Inactive::Include))
            if (button->interactable) button->onClick.raise();
        game->frames(1);
        // In a level two cells are touched after the buttons, so a tool that listens for a touched
        // cell gets one.
        if (auto level = S::di<FMInGameCycleController>())
            for (auto place : {IntVector2(1, 1), IntVector2(2, 3)})
                if (auto position = level->grid()->globalGetCellPositionForced(place))
                    position->onTouchUpEvent.raise(position);
        game->frames(1);
        // Work that a press has begun must end before the next tool is used, or its errors would
        // be put down to the wrong one.
        for (int frame = 0; frame < 6000 && ToolHand::isBusy(); ++frame) game->frames(1);
        EXPECT_FALSE(ToolHand::isBusy());
    }

    // By touches, on a board of the test's own.
    void expectLevelCanBeWon() {
        // The board must be set before the act that loads the level. The goal of five red blocks
        // drops to three, and the swap brings the red block at 4,2 down to 4,1, where it makes R R
        // R with the two at the right end of the bottom row.
        GameSceneLoader::ownBoard = TestBoard::readPicture("  G B R B G B\n"
                                                           "  B Y G R B Y\n"
                                                           "  R R B Y R R\n");
        playActs(*game, "speed 1; level 1; goal redBlock -2");
        game->seconds(3);
        // Tools may have changed the speed, held changes back or locked the screen. None of that
        // may last into a normal level.
        EXPECT_EQ(Time::scale(), 1);
        EXPECT_FALSE(D::i<DelayedChanges>()->isLocked());
        for (auto& locker : Scenes::findAll<GUILocker>(Inactive::Include)) EXPECT_FALSE(locker->isShowed());
        // Taken before the winning swap, so that the level can still be asked 15 seconds later,
        // whatever has become of its session.
        auto level = S::di<FMInGameCycleController>()->currentLvl();
        playActs(*game, "swap 4,2 4,1");
        game->seconds(15);
        EXPECT_TRUE(level->lvlUD()->isComplete());
    }
};

class PressedToolsTest : public OpenPanel,
                         public testing::WithParamInterface<std::tuple<const char*, std::string>> {
protected:
    void SetUp() override {
        open();
        playActs(*game, "win 60"); // whom events, tournaments and the night sky are open to
    }
};

// Runs each test's work in a process of its own, because these tools end the program or wipe its
// data. play() returns how that process ended, and the test compares it with the end it expects.
class EndingToolsTest : public OpenPanel, public testing::WithParamInterface<const char*> {
protected:
    void SetUp() override {} // no engine may run when a process parts

    template<class Job> End play(Job job) {
        return runInProcess([&] {
            open();
            // Only errors from starting the game are dropped; those from entering the scene or
            // doing the job fail the check at the end.
            errors.clear();
            goTo(GetParam());
            job();
            EXPECT_EQ(errors, std::vector<std::string>());
        });
    }
};

}

TEST_P(PressedToolsTest, nonsenseBreaksNothing) {
    auto& [scene, text] = GetParam();
    goTo(scene);
    // Only the number is kept. Each round goes back to the scene and gathers the tools anew,
    // because the tool before may have left the scene and taken the old nodes with it.
    size_t count = tools().size();
    EXPECT_GE(count, 2u);
    for (size_t i = 0; i < count; i++) {
        goTo(scene);
        auto tool = tools().at(i);
        if (endings.contains(tool.name)) continue;
        errors.clear();
        use(tool, text);
        EXPECT_EQ(errors, std::vector<std::string>()) << scene << ", " << tool.name << ", \"" << text << '"';
    }
    expectLevelCanBeWon();
}
INSTANTIATE_TEST_SUITE_P(Scenes, PressedToolsTest,
                         testing::Combine(testing::Values("Lobby", "Level", "fm_darkMode"),
                                          testing::ValuesIn(texts)));

TEST_P(EndingToolsTest, aCrashEndsTheProgramAtOnce) {
    enum Moment { Nothing, Pressed, GoesOn };
    // Lives in memory that both processes see. If the crash ends the program inside use(), the
    // last value written is Pressed; GoesOn would mean that the press had returned.
    auto& moment = shared<Moment>();
    EXPECT_EQ(play([&] {
                  auto crash = tool("Crash");
                  moment = Pressed;
                  use(crash, "");
                  moment = GoesOn;
              }),
              End::ChecksFailed); // as a program that has failed
    EXPECT_EQ(moment, Pressed);
}

TEST_P(EndingToolsTest, aWipeCanBeCalledOffAndLeavesANewPlayer) {
    EXPECT_EQ(play([&] {
                  // Two wins bring the player to level 3, the number that must survive each wipe
                  // that is called off.
                  playActs(*game, "win 2");
                  goTo(GetParam());
                  auto wipe = tool("Delete progress");
                  for (const char* scene : {"Lobby", "Level"}) { // where the button is another one
                      // The first press starts the wipe and the second, after goTo(), calls it
                      // off. The tool is looked up again in between because a new scene has its
                      // own button. Eight seconds are enough for a wipe to quit the game, as the
                      // single press after the loop shows.
                      use(wipe, "");
                      goTo(scene);
                      wipe = tool("Delete progress");
                      use(wipe, "");
                      game->seconds(8);
                      EXPECT_FALSE(Engine::isQuitting());
                      EXPECT_EQ(Player::level(), 3);
                  }
                  use(wipe, "");
                  game->seconds(8);
                  EXPECT_TRUE(Engine::isQuitting());
                  // Starts the game again in the same process, to see what a player finds after
                  // the wipe.
                  start();
                  EXPECT_EQ(Player::level(), 1);
              }),
              End::Normal);
}

TEST_P(EndingToolsTest, aMomentIsKeptUnderEachPlainName) {
    EXPECT_EQ(play([&] {
                  auto keeper = tool("Snapshots");
                  keeper.tab->openTab();
                  auto press = [&](const char* name) {
                      // Presses by the name of the node, so that "Keep" and "Restore" can be used
                      // one at a time; use() would press them all.
                      for (auto& button : keeper.node->allInChildren<Button>())
                          if (button->node()->name == name) button->onClick.raise();
                      game->seconds(1);
                  };
                  for (auto& text : texts) {
                      keeper.node->inChildren<InputField>()->setText(text);
                      press("Keep");
                  }
                  // Five texts give four saves, as the empty one makes none. They are listed in
                  // the order of text and not of numbers, so 1000000000000 comes before 3.
                  EXPECT_EQ(AppDataProcessor().getSavesList(),
                            (std::vector<std::string>{"-1", "1000000000000", "3", "word"}));
                  EXPECT_FALSE(Engine::isQuitting());
                  press("Restore");
                  EXPECT_TRUE(Engine::isQuitting());
              }),
              End::Normal);
}

TEST_P(EndingToolsTest, anExceptionAndAStandstillAreSurvived) {
    EXPECT_EQ(play([&] {
                  use(tool("Reports"), "");
                  // Takes the expected error out and leaves the list empty, since play() checks at
                  // the end that no error remains.
                  EXPECT_EQ(std::exchange(errors, {}),
                            std::vector<std::string>{"Error: Test report for CrashReporter"});
                  expectLevelCanBeWon();
              }),
              End::Normal);
}

INSTANTIATE_TEST_SUITE_P(Scenes, EndingToolsTest, testing::Values("Lobby", "Level"));

}
