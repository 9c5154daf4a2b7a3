/*
 * Drives the debug tools for players on a running island game: passing levels in bulk, opening or
 * starting a level by its name, and small tools that answer with a toast or a label. A test makes
 * a tool on a node of its own, feeds it text through free-standing input fields and lets frames
 * run. It then reads the outcome from shared objects such as the level manager, the wallet and the
 * popup manager. That state lasts through a test, so the steps within one build on each other and
 * their order matters.
 */
#include "app/focus/FocusGroupController.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/Toast.h"
#include "core/settings/DeviceIDHelper.h"
#include "data/profile/UserProfileController.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "level/session/FMInGameCycleController.h"
#include "level/session/LobbyToInGamePasser.h"
#include "models/catalogue/RuxaLevelManager.h"
#include "presentation/popups/LevelTargetsPopup.h"
#include "tests/tools/debug/ToolsOnIsland.h"
#include "tools/debug/ToolHand.h"
#include "tools/debug/player/CurrentFG.h"
#include "tools/debug/player/DebugLevelChooser.h"
#include "tools/debug/player/DebugToolLevelsLoadingView.h"
#include "tools/debug/player/LevelPasser.h"
#include "tools/debug/player/LevelStarter.h"
#include "tools/spare/DebugFocusGroupChanger.h"
#include "tools/spare/LevelSelectorUI.h"
#include "ui/popups/IPopupManager.h"

namespace game {

namespace {

class PlayerToolsTest : public ToolsOnIsland {
protected:
    static Ref<InputField> field(const std::string& text) {
        auto field = SceneNode::create("Field")->add<InputField>();
        field->setText(text);
        return field;
    }
    static Ref<Label> label() { return SceneNode::create("Label")->add<Label>(); }
    // The three frames after adding let the new component start before a test calls it.
    template<class T> Ref<T> tool() {
        auto tool = SceneNode::create("Tool")->add<T>();
        game->frames(3);
        return tool;
    }
    // Steps a frame at a time until ToolHand is idle. The limit of 3000 frames turns an act that
    // hangs into a failed expectation in place of an endless loop, and the extra second lets what
    // the acts set off settle.
    void waitForActs() {
        for (int frame = 0; frame < 3000 && ToolHand::isBusy(); ++frame) game->frames(1);
        EXPECT_FALSE(ToolHand::isBusy());
        game->seconds(1);
    }
    // Looks the popup up anew at each call, so it follows whatever is active now. Callers assert
    // that the result is set before they go through it.
    static Ref<LevelTargetsPopup> targets() {
        return D::i<IPopupManager>()->activePopup().as<LevelTargetsPopup>();
    }
};

}

TEST_F(PlayerToolsTest, levelsCountAsWonOneAfterTheOther) {
    std::vector<std::string> won;
    // Titles are collected in the order the news comes, so the comparison at the end also catches
    // a level that is won twice or out of turn.
    subscribe<LevelWon>(Action<LevelWon>([&won](const LevelWon& news) { won.push_back(news.lvlTitle); }));
    auto levels = RuxaLevelManager::instance();
    auto stars = PlayerWallet::of(PlayerWallet::starResource);
    int before = stars->value();
    auto passer = tool<LevelPasser>();
    // The first four texts are no usable count, so the player must stay at level 1. "3" has to
    // come last because it moves the player on: 1 + 3 = 4.
    for (auto* text : {"", "three", "0", "-1", "3"}) {
        passer->lvlInfoInputField = field(text);
        passer->passLevels();
        waitForActs();
        if (std::string(text) == "3") break;
        EXPECT_EQ(levels->getUserLevel(), 1) << text;
    }
    EXPECT_EQ(levels->getUserLevel(), 4);
    // Three levels won bring one star each.
    EXPECT_EQ(stars->value(), before + 3);
    EXPECT_EQ(won, (std::vector<std::string>{"First Steps", "Two Palms", "Driftwood"}));
}

TEST_F(PlayerToolsTest, theWindowBeforeALevelOpensByItsName) {
    auto chooser = tool<DebugLevelChooser>();
    chooser->startLvlByName("21");
    waitForActs();
    ASSERT_TRUE(targets());
    EXPECT_EQ(targets()->currentLevel()->name(), "21");
    auto next = SceneNode::create("Tool");
    // The node is off while the field is put in, so the chooser finds its input when it wakes and
    // can fill in the remembered name.
    next->setActive(false);
    next->add<DebugLevelChooser>()->lvlTitleInput = field("");
    next->setActive(true);
    EXPECT_EQ(next->get<DebugLevelChooser>()->lvlTitleInput->text(), "21") << "it remembers the last one";
    D::i<IPopupManager>()->closePopup(targets());
    game->seconds(1);

    auto life = PlayerWallet::of("life");
    // Taking away the whole balance leaves 0 lives, so a life given by the starter shows up below.
    PlayerWallet::add("life", -life->balance());
    auto starter = tool<LevelStarter>();
    starter->lvlInfoInputField = field("nowhere");
    starter->startLvlByName();
    game->seconds(1);
    EXPECT_TRUE(D::i<IPopupManager>()->isPopupActive("MessagePopup"));
    // A name that no level bears ends in a message, and no life is given for it.
    EXPECT_EQ(life->balance(), 0);
    D::i<IPopupManager>()->closePopup(D::i<IPopupManager>()->activePopup());
    game->seconds(1);
    starter->lvlInfoInputField->setText("5");
    starter->startLvlByName();
    game->seconds(1);
    ASSERT_TRUE(targets());
    // The player had 0 lives, so the 1 here comes from the starter.
    EXPECT_EQ(life->balance(), 1);
    targets()->onPlayButton();
    game->seconds(3);
    ASSERT_TRUE(S::di<FMInGameCycleController>());
    EXPECT_EQ(S::di<FMInGameCycleController>()->currentLvl()->name(), "5");
    EXPECT_EQ(LobbyToInGamePasser::instance()->winScenarioType, InGameScenarioType::Simplified);
}

TEST_F(PlayerToolsTest, smallToolsTellAndDoTheirOneThing) {
    auto list = SceneNode::create("List")->add<DropDown>();
    list->node()->add<LevelSelectorUI>();
    auto loading = SceneNode::create("Loading");
    // Off until both labels are set, as the view writes to them once it is active.
    loading->setActive(false);
    auto view = loading->add<DebugToolLevelsLoadingView>();
    view->label = label();
    view->isMainSeasonLoadedLabel = label();
    loading->setActive(true);
    game->seconds(0.2);
    // A lower bound, so levels can be added without touching this test.
    ASSERT_GE(list->options.size(), 81u);
    EXPECT_EQ(list->options[0], "1");
    EXPECT_EQ(view->label->text, "Left to update levels: 0");

    // Taking the news empties the list, so at(0) below is the message of the tool and not an older
    // one.
    Toast::takeNews();
    tool<CurrentFG>()->activateTool();
    std::string group = UserProfileController::instance()->focusGroupId();
    EXPECT_EQ(Toast::takeNews().newLogs.at(0).message, "Current FG: " + group);

    auto node = SceneNode::create("Group");
    node->setActive(false);
    auto changer = node->add<DebugFocusGroupChanger>();
    changer->input = field("");
    changer->button = SceneNode::create("Move")->add<Button>();
    changer->devInd = label();
    changer->currentFG = label();
    node->setActive(true);
    game->seconds(0.2);
    EXPECT_EQ(changer->devInd->text, DeviceIDHelper::get());
    // Whether there is a FocusGroupController decides which text is right, so both cases are
    // allowed for.
    EXPECT_EQ(changer->currentFG->text, D::i<FocusGroupController>() ? group : "loading...");
    // An empty text, a word, and a number beyond what 32 bits hold: each must be answered by the
    // same request for a number.
    for (auto* wrong : {"", "group", "1000000000000"}) {
        Toast::takeNews();
        changer->changeFG(wrong);
        EXPECT_EQ(Toast::takeNews().newLogs.at(0).message, "Введите номер ФГ") << wrong;
    }

    tool<LoadLvl>()->click();
    game->seconds(3);
    ASSERT_TRUE(S::di<FMInGameCycleController>());
    EXPECT_EQ(S::di<FMInGameCycleController>()->currentLvl()->name(), "1");
}

}
