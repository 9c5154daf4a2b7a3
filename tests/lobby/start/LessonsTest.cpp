#include "app/panel/UIPanelItemsController.h"
#include "engine/assets/Assets.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/ui/Label.h"
#include "lobby/panels/ChangeProfileTutorial.h"
#include "lobby/scenarios/TutorialForSceneNode.h"
#include "lobby/spare/QuestTutorial.h"
#include "lobby/spare/TutorialBlob.h"
#include "tests/lobby/IslandTest.h"
#include "ui/popups/PopupManager.h"

namespace game {

class LessonsTest : public IslandTest {
protected:
    Ref<SceneNode> menu() { return D::i<UIPanelItemsController>()->node(); }
    Ref<PanelItemView> sign(const char* name) {
        return D::i<UIPanelItemsController>()->getTutorialObject(name);
    }
    template<class T> Ref<T> show(const char* blueprint) {
        return instantiate(Assets::load<SceneNode>(blueprint), menu())->get<T>();
    }
};

TEST_F(LessonsTest, aWindowGoesFromSignToSign) {
    game->seconds(1);
    auto lesson = show<TutorialForSceneNode>("Widgets/SceneNodeTutorial");
    lesson->node()->setActive(true);
    std::string story;
    auto tasks = Scenes::findByName("Tasks"), play = Scenes::findByName("Play");
    lesson->show({.tutorialObject = tasks,
                  .callback = [&] { story += "a"; },
                  .exceptTopPanelItems = {"tasks", "play"},
                  .localization = "tasks"});
    lesson->show({.tutorialObject = play,
                  .callback = [&] { story += "b"; },
                  .exceptTopPanelItems = {"play"},
                  .localization = "next"});
    game->seconds(1);
    auto place = [&] { return lesson->spriteMask->position().xy(); };
    EXPECT_LT(distance(place(), tasks->position().xy()), 0.01f);
    EXPECT_EQ(lesson->spriteMask->localScale().x, lesson->smallScale);
    EXPECT_TRUE(sign("gold")->isHidden());
    EXPECT_FALSE(sign("tasks")->isHidden());
    lesson->completeButton->onClick.raise();
    game->seconds(1);
    EXPECT_LT(distance(place(), play->position().xy()), 0.05f) << "it breathes";
    EXPECT_EQ(story, "a");
    lesson->completeButton->onClick.raise();
    game->seconds(1);
    EXPECT_EQ(story, "ab");
    EXPECT_EQ(lesson->spriteMask->localScale().x, lesson->largeScale);
    EXPECT_FALSE(lesson->darkness->node()->isActive());
    EXPECT_FALSE(sign("gold")->isHidden());
}

TEST_F(LessonsTest, theBackButtonEndsALesson) {
    auto make = [&] {
        auto lesson = SceneNode::create("Lesson", menu())->add<QuestTutorial>();
        lesson->firstHint = SceneNode::create("Hint", lesson->node());
        return lesson;
    };
    auto first = make(), second = make();
    EXPECT_FALSE(first->backButtonReceive()) << "it doesn't run";
    int ends = 0;
    first->showTutorial([&] { ++ends; });
    second->showTutorial();
    EXPECT_TRUE(second->backButtonReceive());
    game->frames(2);
    EXPECT_FALSE(second) << "nobody waits for it";
    EXPECT_TRUE(AbstractLobbyTutorial::isTutorialRunning()) << "the other one still does";
    EXPECT_TRUE(first->backButtonReceive());
    first->completeTutorial();
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(AbstractLobbyTutorial::isTutorialRunning());
}

TEST_F(LessonsTest, theBackButtonEndsALessonAlsoWhenItWasPressedBeforeThatWasSeen) {
    auto lesson = show<ChangeProfileTutorial>("Widgets/ProfileTutorial");
    lesson->showTutorial();
    for (bool isSeen : {false, true}) {
        lesson->node()->setActive(isSeen);
        game->seconds(BackButtonController::pressDelay + 0.1);
        Input::simulate().key(Key::Back);
        game->frames(2);
        EXPECT_EQ(AbstractLobbyTutorial::isTutorialRunning(), !isSeen);
    }
}

TEST_F(LessonsTest, theIslandDarkensSlowly) {
    auto lesson = show<ChangeProfileTutorial>("Widgets/ProfileTutorial");
    lesson->node()->setActive(true);
    lesson->showTutorial();
    auto dark = lesson->firstHint->child("Dark")->get<Graphic>();
    EXPECT_EQ(dark->colour.a, 0) << "the first picture comes before its first frame";
    game->seconds(0.5);
    EXPECT_NEAR(dark->colour.a, 0.72f, 0.01f);
}

TEST_F(LessonsTest, aBubbleReportsOnce) {
    auto blob = SceneNode::create("Blob", menu())->add<TutorialBlob>();
    auto text = SceneNode::create("Text", blob->node());
    text->add<Label>();
    blob->localize = text->add<SubstitutionUILocalize>();
    blob->closeButton = SceneNode::create("Close", blob->node())->add<Button>();
    int reports = 0;
    blob->init(
        "great", false, [&] { ++reports; }, true, 1);
    game->frames(2);
    EXPECT_EQ(text->get<Label>()->text, "Great!");
    blob->closeButton->onClick.raise();
    game->seconds(2);
    EXPECT_EQ(reports, 1);
}

}
