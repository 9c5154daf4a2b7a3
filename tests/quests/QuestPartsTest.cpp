// Parts of the story's presentation, most of which no scene uses yet.
#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/Transition.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "goods/views/FlyingRewardDestinationsContainer.h"
#include "quests/model/QuestSceneManager.h"
#include "quests/model/StoryMigrations.h"
#include "quests/questlog/QuestHintActivator.h"
#include "quests/questlog/QuestLogWindowPopup.h"
#include "quests/questlog/QuestPopupButton.h"
#include "quests/spare/AnimationRepeater.h"
#include "quests/spare/ChangeSceneButton.h"
#include "quests/spare/NewQuestGrid.h"
#include "quests/spare/OpenQuestLogAfterConversation.h"
#include "quests/spare/QuestIconsCollection.h"
#include "quests/spare/QuestRequiredProgressCounter.h"
#include "quests/spare/RuxaQuestLogHint.h"
#include "quests/spare/TweenPositionAnimation.h"
#include "quests/spare/VexelUIQuestTracker.h"
#include "tests/lobby/IslandTest.h"
#include "tests/support/PackedContent.h"
#include "ui/popups/IPopupManager.h"

namespace game {

using QuestPartsTest = IslandTest;

// The repeater flies copies of anim, and its two events mark different moments: one the end of the
// first copy, the other the end of the last of three.
TEST(AnimationRepeater, tellsOfTheFirstCopyAndOfTheLast) {
    TestGame game;
    auto repeater = SceneNode::create("Repeater")->add<AnimationRepeater>();
    repeater->anim = SceneNode::create("Coin")->add<TweenPositionAnimation>();
    repeater->repeatAmount = 3;
    repeater->animationParameters = {Vec3(), Vec3(4, 0)};
    int first = 0, all = 0;
    repeater->onFirstAnimationFinished.add([&](Ref<AnimationRepeater>) { ++first; });
    repeater->onAnimationFinished.add([&](Ref<AnimationRepeater>) { ++all; });
    repeater->startAnimation();
    // At 2.4 seconds the first copy is done and the last is not; at 3.4 seconds the last is done
    // too. The test sets no durations, so both times hang on the defaults.
    game.seconds(2.4);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(all, 0);
    game.seconds(1);
    EXPECT_EQ(first, 1);
    EXPECT_EQ(all, 1);
    EXPECT_TRUE(repeater->node()->children().empty());
}

TEST(QuestIconsCollection, findsThePictureOfAnIconType) {
    // The names stand in the order of the icon types, counted from 0: plank is 0 and fire is 1.
    // Index 2 is past the end and has to throw.
    PackedContent content{
        {"resources/Icons.asset.yaml", "asset: QuestIconsCollection\nnames: [plank, fire]\n"}};
    TestGame game(content.pack());
    auto icons = Assets::load<QuestIconsCollection>("Icons");
    ASSERT_TRUE(icons);
    EXPECT_EQ((*icons)[1], "fire");
    EXPECT_THROW((*icons)[2], std::exception) << "a type without a picture";
}

// The count walks back over parentTransitions and adds the stars of each quest once, however many
// ways lead to it. The quests cost 1, 2 and 3 stars.
TEST(QuestRequiredProgressCounter, countsEachQuestOnTheWayOnce) {
    TestGame game;
    std::array<std::shared_ptr<QuestModel>, 3> quests;
    for (int i = 0; i < 3; ++i) {
        quests[size_t(i)] = std::make_shared<QuestModel>(i, "quest" + std::to_string(i));
        quests[size_t(i)]->baseRequiredStars = i + 1;
    }
    auto lead = [&](size_t from, size_t to) {
        auto way = std::make_shared<Transition>();
        way->sourceQuest = quests[from];
        quests[to]->parentTransitions.push_back(way);
    };
    lead(0, 1);
    lead(0, 2);
    lead(1, 2);
    EXPECT_EQ(QuestRequiredProgressCounter::getTotalRequiredStars(*quests[1]), 3);
    // Quest 0 lies before quest 2 both directly and by way of quest 1: 3 + 2 + 1 = 6. Counting it
    // on both ways would give 7.
    EXPECT_EQ(QuestRequiredProgressCounter::getTotalRequiredStars(*quests[2]), 6);
    // Closes the ring 0, 1, 2, 0. The walk has to stop when it comes back to quest 0, with 1 + 3 +
    // 2 = 6.
    lead(2, 0);
    EXPECT_EQ(QuestRequiredProgressCounter::getTotalRequiredStars(*quests[0]), 6) << "a circle";
}

TEST_F(QuestPartsTest, showHowFarQuestsAre) {
    QuestMigration migration;
    // With false as the last value the condition asks that the quest is not in the given state, so
    // it holds now and fails once pier_plank is abandoned below.
    migration.conditions = {{.quests = {{"pier_plank", int(QuestState::Abandoned), false}}}};
    EXPECT_TRUE(migration.checkConditions());
    QuestMigration misspelt;
    // A quest the story does not know fails the check even when the condition is a negative one,
    // so a misspelt name does not let a migration through.
    misspelt.conditions = {{.quests = {{"pier_plonk", int(QuestState::Abandoned), false}}}};
    EXPECT_FALSE(misspelt.checkConditions());
    QuestLog::setQuestState("campfire", QuestState::Active, true);
    DialogueLua::setQuestField("campfire", "Trackable", true);
    QuestLog::setQuestTracking("campfire", true);

    auto tracker = SceneNode::create("Tracker")->add<VexelUIQuestTracker>();
    tracker->container = SceneNode::create("Lines");
    tracker->questTrackTemplate = SceneNode::create("Line")->add<VexelUIQuestTrackTemplate>();
    tracker->questTrackTemplate->description = tracker->questTrackTemplate->node()->add<Label>();
    auto grid = SceneNode::create("Grid")->add<NewQuestGrid>();
    for (int i = 0; i < 2; ++i) grid->questItems.push_back(SceneNode::create("Item")->add<NewQuestItem>());
    auto button = SceneNode::create("Change")->add<ChangeSceneButton>();
    button->cafeSprite = SceneNode::create("Cafe");
    button->lobbySprite = SceneNode::create("Lobby");
    button->questName = "pier_plank";
    game->seconds(1);
    EXPECT_EQ(tracker->container->children().size(), 1u);
    EXPECT_FALSE(button->node()->isActive());

    // No time runs between this change and the checks after it, so the button has to turn on
    // within the call.
    QuestLog::setQuestState("pier_plank", QuestState::Abandoned);
    EXPECT_FALSE(migration.checkConditions());
    EXPECT_TRUE(button->node()->isActive());
    EXPECT_EQ(grid->questItems[0]->questName, "campfire");
    EXPECT_FALSE(grid->questItems[1]->node()->isActive());
    EXPECT_EQ(grid->gridState(), NewQuestGrid::QuestGridState::Waiting);
}

TEST_F(QuestPartsTest, aSceneThatIsMissingIsLoggedAndThePlayerStays) {
    auto scenes = D::i<QuestSceneManager>();
    scenes->loadScene(QuestScene::cafe);
    game->seconds(0.5);
    EXPECT_TRUE(QuestSceneManager::currentSceneIsQuestScene());
    // The whole list is compared, so the missing scene has to be told exactly once and no other
    // error may come along.
    EXPECT_EQ(errors, std::vector<std::string>{"There is no scene cafe"});
    EXPECT_EQ(QuestSceneManager::lastQuestScene(), QuestScene::mainLobby);
}

TEST_F(QuestPartsTest, coinsFlyFromTheCounterIntoTheirPlaceAndBack) {
    auto gold = FlyingRewardDestination::container()->getDestination("gold")->transform();
    Vec3 place(1, 2, 0), size(3, 3, 1);
    // A coming coin flies from the counter to its place and grows from 0.5 to 3; a leaving one
    // does the reverse. endScaleValue is a size and not a factor, which would give 1.5.
    for (bool comes : {true, false}) {
        auto coin = SceneNode::create("Coin")->add<CoinsTopPanelFlyAnimation>();
        coin->endScaleValue = 0.5f;
        coin->node()->setPosition(place);
        coin->node()->setLocalScale(size);
        coin->init({comes});
        coin->startAnimation({});
        // Read before a frame has passed: startAnimation itself has to put the coin at its start,
        // or it would be seen at the wrong end.
        Vec3 start = coin->node()->position();
        float sizeAtStart = coin->node()->localScale().x;
        game->seconds(coin->timeToFly + 0.1);
        EXPECT_LT((start - (comes ? gold->position() : place)).length(), 0.01f);
        EXPECT_LT((coin->node()->position() - (comes ? place : gold->position())).length(), 0.01f);
        EXPECT_FLOAT_EQ(sizeAtStart, comes ? 0.5f : 3);
        EXPECT_FLOAT_EQ(coin->node()->localScale().x, comes ? 3 : 0.5f);
    }
}

TEST_F(QuestPartsTest, leadNewPlayersToTheirTasks) {
    auto popups = D::i<IPopupManager>();
    auto hint = Scenes::find<QuestHintActivator>();
    auto grid = SceneNode::create("Grid")->add<NewQuestGrid>();
    auto opener = SceneNode::create("Opener")->add<OpenQuestLogAfterConversation>();
    opener->conversationName = "dear_nora";
    game->frames(2);
    auto hear = [&](const char* talk) {
        DialogueManager::startConversation(talk);
        game->seconds(0.5);
        hint->onQuestLogOpen();
        EXPECT_TRUE(hint->arrow->isActive()) << "somebody speaks, and the list stays closed";
        DialogueManager::instance()->stopConversation();
        // Waits a second longer than the opener's longest wait, so that false means the log stayed
        // closed and not that it was still to come.
        game->seconds(OpenQuestLogAfterConversation::longestWait + 1);
        return bool(popups->activePopup().as<QuestLogWindowPopup>());
    };
    // The talk that the opener does not name goes first, while no log is open. After dear_nora the
    // log stays up and would make the answer true for either.
    EXPECT_FALSE(hear("right_ones"));
    EXPECT_TRUE(hear("dear_nora"));
    auto tasks = Scenes::find<QuestPopupButton>();
    popups->activePopup()->closePopup();
    game->seconds(1);
    Input::simulate().tap(tasks->node());
    game->seconds(1);
    EXPECT_FALSE(hint->arrow->isActive());

    auto rows = popups->activePopup().as<QuestLogWindowPopup>()->window->questObjects();
    ASSERT_FALSE(rows.empty());
    auto lesson = SceneNode::create("Lesson")->add<RuxaQuestLogHint>();
    lesson->popupResource = "YesNoQuestionPopup";
    // The lesson's popup covers the log the first time only. In the second round the log is still
    // the active popup, because the lesson has already been given.
    for (bool isFirst : {true, false}) {
        lesson->init(rows[0]);
        game->seconds(1);
        EXPECT_EQ(bool(popups->activePopup().as<QuestLogWindowPopup>()), !isFirst);
        if (isFirst) popups->activePopup()->closePopup();
        game->seconds(1);
    }
}

}
