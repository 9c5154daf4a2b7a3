/*
 * Plays a small level with the debug tools in hand and checks what they do to the board. Tools are
 * made by hand or taken from the shipped bundles, then switched on, and touch() raises the events
 * of a cell as a finger would. ToolHand tells when a tool is still at work, so touches and presses
 * wait for it before the board is read. The later tests look at the session instead: its steps,
 * its moves, its level and its result.
 */
#include "core/ports/ILoadedBundles.h"
#include "engine/ui/Image.h"
#include "tests/tools/acts/LevelPlay.h"
#include "tools/debug/DebugToolsProvider.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/level/CellChecker.h"
#include "tools/debug/level/DamageChecker.h"
#include "tools/debug/level/DebugBlockConverter.h"
#include "tools/debug/level/DebugBlockConverterContainer.h"
#include "tools/debug/level/DebugToolInGameSwapCellPosition.h"
#include "tools/debug/level/SwapCellPosition.h"
#include "tools/debug/menu/InGameDebugToolsMenu.h"
#include "tools/debug/menu/IngameDebugToolsList.h"

namespace game {

class LevelToolsTest : public LevelPlay {
protected:
    // An inactive tool gets its parts first.
    template<class T> Ref<T> tool(const std::function<void(T&)>& setUp = {}) {
        auto node = SceneNode::create("Tool");
        node->setActive(false);
        auto tool = node->add<T>();
        if (setUp) setUp(*tool);
        node->setActive(true);
        // Three frames let the tool start before the caller uses it.
        game.frames(3);
        return tool;
    }
    // Gives the node and not the Button, as some callers need a blueprint to copy and others fetch
    // the Button from it.
    static Ref<SceneNode> button(const Ref<SceneNode>& parent = {}) {
        auto node = SceneNode::create("Button", parent);
        node->add<Image>();
        node->add<Button>();
        return node;
    }
    void touch(int column, int row) {
        at(column, row)->onTouchDownEvent.raise(at(column, row));
        at(column, row)->onTouchUpEvent.raise(at(column, row));
        game.frames(2);
        // Waits until the tool has done its work. The limit of 1000 frames turns a tool that never
        // ends into a failed expectation instead of a test that hangs.
        for (int frame = 0; frame < 1000 && ToolHand::isBusy(); ++frame) game.frames(1);
        settle();
    }

    // Columns count from the left and rows from the bottom, both from 1: 2,1 is red, 2,3 blue, 4,1
    // yellow and 5,1 red. The 1 in the corner is the box bv_box1. No three of a colour stand in
    // line.
    static constexpr const char* board = "  G B R B G B\n"
                                         "  B Y G R B Y\n"
                                         "  1 R R Y R Y\n";
};

TEST_F(LevelToolsTest, colouredBlocksBecomeWhatWasChosen) {
    enter(board);
    auto shipped = D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>({"Put", "Board/Put", "tools"});
    auto converter = instantiate(shipped)->get<DebugBlockConverter>();
    game.frames(3);
    std::vector<Ref<Button>> buttons;
    for (auto& button : converter->buttonsContent->allInChildren<Button>(Inactive::Include))
        if (button->node()->name != "Block") buttons.push_back(button); // that is the template
    // From here on the index serves both lists: button i has to stand for view i, which the loop
    // below checks by its result.
    ASSERT_EQ(buttons.size(), converter->allowedViews.size());
    buttons[0]->onClick.raise();
    touch(2, 1);
    EXPECT_EQ(view(2, 1), "redBlock") << "it isn't on";
    converter->onClickActivateButton();
    for (size_t i = 0; i < buttons.size(); i++) {
        const std::string& chosen = converter->allowedViews[i];
        EXPECT_TRUE(buttons[i]->node()->children().at(0)->get<Image>()->sprite) << chosen;
        // Each choice starts from a red block again. Otherwise it would meet what the choice
        // before had left, which may be no coloured block any more.
        play("put redBlock 2,1");
        buttons[i]->onClick.raise();
        touch(2, 1);
        EXPECT_EQ(view(2, 1), chosen);
    }
    // The converter is still on here, and yet the box stays.
    touch(1, 1);
    EXPECT_EQ(view(1, 1), "bv_box1") << "no plain one";
    // The second call switches the converter off, so that only the menu below can change blocks.
    converter->onClickActivateButton();
    play("put redBlock 2,1");

    auto menu = tool<DebugBlockConverterContainer>([](auto& tool) {
        tool.canvas = SceneNode::create("Canvas");
        tool.canvas->setActive(false);
        tool.rootPanelForBlocks = SceneNode::create("Blocks", tool.canvas);
        tool.buttonBlueprint = button();
        // A single name makes a single button, so the first one found under the panel is the one
        // for this block.
        tool.blocsToGenerate = {"bigBombBlockView"};
    });
    menu->show();
    menu->rootPanelForBlocks->inChildren<Button>()->onClick.raise();
    game.frames(3);
    for (int column : {1, 2}) touch(column, 1);
    EXPECT_EQ(view(1, 1), "bv_box1");
    EXPECT_EQ(view(2, 1), "bigBombBlockView");
    menu->hide();
    // Hiding the menu must also end the converting: the yellow block stays although a block was
    // chosen.
    touch(4, 1);
    EXPECT_EQ(view(4, 1), "yellowBlock");
}

TEST_F(LevelToolsTest, twoTouchedBlocksChangePlacesOnce) {
    enter(board);
    auto exchange = tool<DebugToolInGameSwapCellPosition>(
        [](auto& tool) { tool.activateButton = button()->template get<Button>(); });
    exchange->onClickActivateButton();
    EXPECT_TRUE(exchange->isActivated());
    // The first two touches exchange red at 2,1 with blue at 2,3, which aren't even neighbours.
    // The other two would exchange yellow and red if the tool were still on.
    for (auto [column, row] : {std::pair(2, 1), {2, 3}, {4, 1}, {5, 1}}) touch(column, row);
    EXPECT_EQ(view(2, 1) + view(2, 3), "blueBlockredBlock");
    EXPECT_EQ(view(4, 1) + view(5, 1), "yellowBlockredBlock") << "it is off again";
    EXPECT_FALSE(exchange->isActivated());

    auto once = tool<SwapCellPosition>();
    once->activateTool();
    // The same touches with the other tool bring the first pair back to red and blue, and again
    // leave the second pair alone.
    for (auto [column, row] : {std::pair(2, 1), {2, 3}, {4, 1}, {5, 1}}) touch(column, row);
    EXPECT_EQ(view(2, 1) + view(2, 3), "redBlockblueBlock");
    EXPECT_EQ(view(4, 1) + view(5, 1), "yellowBlockredBlock");
    // Exchanges made by a tool don't count as steps of the player.
    EXPECT_EQ(session()->currentStep(), 0);
}

TEST_F(LevelToolsTest, aTouchedPlaceTellsWhatStandsThere) {
    enter(board);
    auto checker = tool<CellChecker>([](auto& tool) {
        tool.activateButton = button()->template get<Button>();
        tool.msg = SceneNode::create("Message")->template add<DebugToolsMessage>();
        tool.msg->messageText = SceneNode::create("Text")->template add<Label>();
    });
    checker->onClickActivateButton();
    touch(1, 1);
    const std::string& text = checker->msg->messageText->text;
    // Touches count from 1 but the message counts from 0, so the cell 1,1 reads as c: 0 and r: 0.
    for (auto* part : {"c: 0 (0) r: 0 (0)", "blockModel.View: bv_box1", "IsCollapsing: False"})
        EXPECT_NE(text.find(part), text.npos) << part << " in\n" << text;
    checker->onClickActivateButton();
    EXPECT_FALSE(checker->msg->node()->isActive());
    EXPECT_EQ(CellChecker::getCellPosInfo({}), "CellPosition is null");
}

// While a tool or a menu is in the player's hand, a drag over the board moves nothing; then it does.
TEST_F(LevelToolsTest, theBoardRestsMeanwhile) {
    auto damage = SceneNode::create("Damage");
    // The checker is there before the level begins and has to outlive the change of scene.
    damage->keepAcrossScenes();
    auto checker = damage->add<DamageChecker>();
    enter(board);
    auto menu = tool<IngameDebugToolsList>();
    auto exchange = tool<DebugToolInGameSwapCellPosition>(
        [](auto& tool) { tool.activateButton = button()->template get<Button>(); });
    // Each pair takes hold of the board and lets it go: the menu ends by a used tool or by
    // closing, the exchange by a second press.
    const std::pair<std::function<void()>, std::function<void()>> holds[] = {
        {[&] { menu->showMenu(); }, [&] { menu->onToolUsed(); }},
        {[&] { menu->showMenu(); }, [&] { menu->close(); }},
        {[&] { exchange->onClickActivateButton(); }, [&] { exchange->onClickActivateButton(); }},
    };
    for (auto& [take, giveBack] : holds) {
        int step = session()->currentStep();
        take();
        // This would be a good move: the red from 4,2 comes down between the others and makes four
        // in the bottom row. So a step that isn't counted shows that the board took no drag.
        play("swap 4,2 4,1");
        game.seconds(1);
        EXPECT_EQ(session()->currentStep(), step);
        giveBack();
    }
    EXPECT_FALSE(checker->isDamage());
    // The same move again with nothing in hand, which now counts as the first step.
    play("swap 4,2 4,1");
    game.seconds(1);
    settle();
    EXPECT_EQ(session()->currentStep(), 1);
    EXPECT_TRUE(checker->isDamage()) << "it has cost a life";
}

// The quick menu as it ships.
TEST_F(LevelToolsTest, theMenuOfALevelDoesWhatItsButtonsSay) {
    auto blueprint = D::i<ILoadedBundles>()->loadAssetFromBundle<SceneNode>({"Menus", "Menus", "tools"});
    auto menus = instantiate(blueprint)->get<DebugToolsProvider>();
    menus->node()->keepAcrossScenes();
    enter(board);
    menus->activateTools();
    game.frames(2);
    auto menu = menus->node()->inChildren<FMInGameDebugToolsMenu>();
    ASSERT_TRUE(menu);
    // Goes by the name of the node and raises the first match only. Buttons on sleeping nodes
    // aren't searched, so the panel that holds a button must be open before it is pressed.
    auto press = [&](const char* name) {
        for (auto& button : menu->node()->allInChildren<Button>())
            if (button->node()->name == name) {
                button->onClick.raise();
                game.frames(2);
                for (int frame = 0; frame < 3000 && ToolHand::isBusy(); ++frame) game.frames(1);
                return;
            }
        ADD_FAILURE() << "there is no button " << name;
    };
    auto moves = [] { return session()->currentInGameResources().at(0)->amount(); };
    press("MoreMoves");
    EXPECT_EQ(moves(), 14);
    press("FewerMoves");
    // The button takes five moves: 14 become 9.
    EXPECT_EQ(moves(), 9);
    press("Move");
    EXPECT_EQ(menu->mainPanel->anchorMin().x, 0);
    press("Switch");
    EXPECT_TRUE(menu->additionalPanel->node()->isActive());
    menu->rateField->setText("24");
    press("SetRate");
    press("Back");
    EXPECT_TRUE(menu->mainPanel->node()->isActive());
    for (auto [button, level] : {std::pair("Next", "2"), {"Next", "3"}, {"Previous", "2"}, {"Again", "2"}}) {
        auto last = session();
        press(button);
        // Again stays on level 2, so the name alone would prove nothing; a new session shows that
        // the level really began anew.
        EXPECT_NE(session(), last) << button;
        EXPECT_EQ(session()->currentLvl()->name(), level) << button;
        EXPECT_FALSE(menu->isActive()) << "it ends with its scene";
        // The menu sleeps but isn't destroyed, because its provider is kept across scenes. It has
        // to be called up again before the next press can find a button.
        menus->activateTools();
    }
    settle();
    press("WinNow");
    EXPECT_NE(session()->currentGameResult(), GameResult::unknown);
    press("CloseMenu");
    EXPECT_FALSE(menu->isActive());
    menus->activateTools();
    EXPECT_TRUE(menu->isActive());
    play("scene Lobby");
    EXPECT_FALSE(menu->isActive()) << "the island has its own";
}

}
