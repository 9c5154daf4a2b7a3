/*
 * Checks how the lobby's light passes between day and night: by timed fades, by the quests and
 * variables of the story, and by the clock of the device. The red part of the ambient light serves
 * as brightness, and the two events are gathered into one string, so a test sees both what is
 * shown and in which order it is told. The dialogue tables have to exist before a light is made,
 * because its day flag is kept there. Fixture tests make their light through start(), while the
 * last test builds its own game with content.
 */
#include "lobby/light/FXController.h"

#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "dialogue/DialogueLua.h"
#include "dialogue/database/QuestLog.h"
#include "dialogue/database/StoryQuests.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "lobby/spare/DayTimeChanger.h"
#include "lobby/spare/DayTimeMaterialChanger.h"
#include "tests/support/TestGame.h"

namespace game {

class FXControllerTest : public testing::Test {
protected:
    TestGame game;
    Ref<FXController> light;
    // Each event adds its word and a space, so an event told twice or out of order changes the
    // string.
    std::string heard;

    void SetUp() override {
        SceneNode::create("registry")->add<SceneComponentProvider>();
        DialogueLua::initializeTables();
    }
    // Gives the light two frames to open and then forgets what it told meanwhile, so heard holds
    // only what the test itself causes.
    void start(bool followsClock = false) {
        light = SceneNode::create("light")->add<FXController>();
        light->followsClock = followsClock;
        // With a black night, brightness runs from 1 by day to 0 by night and can be read as the
        // share of day.
        light->giAmbientLightNight = {0, 0, 0};
        light->dayStarted.add([this] { heard += "day "; });
        light->nightStarted.add([this] { heard += "night "; });
        game.frames(2);
        heard.clear();
    }
    static float brightness() { return Scenes::ambient.r; }
};

TEST_F(FXControllerTest, nightFallsSoftlyAndIsToldOnceAtItsEnd) {
    start();
    light->setNight(2);
    // Halfway through a fade of 2 seconds the brightness is 1 - 1/2 = 0.5, yet it still counts as
    // day. The next 1.1 seconds carry it past the end, and only then does isDay() change and the
    // event come.
    game.seconds(1);
    EXPECT_NEAR(brightness(), 0.5f, 0.02f);
    EXPECT_TRUE(light->isDay());
    EXPECT_EQ(heard, "");
    game.seconds(1.1);
    EXPECT_EQ(brightness(), 0);
    EXPECT_FALSE(light->isDay());
    EXPECT_EQ(heard, "night ");
}

TEST_F(FXControllerTest, theNewerOfTwoChangesGoesOnFromWhatIsSeen) {
    start();
    light->setNight(2);
    game.seconds(1);
    // The interrupted night is told at once although it never became dark, so whoever waits for it
    // isn't left hanging. The brightness goes on from 0.5 without a jump.
    light->setDay(2);
    EXPECT_EQ(heard, "night ") << "somebody waits for it";
    EXPECT_NEAR(brightness(), 0.5f, 0.02f);
    // Runs frame by frame until the day is told, and checks on the way that the light never gets
    // darker.
    for (float last = brightness(); light->isDay() && heard == "night "; last = brightness()) {
        game.frames(1);
        ASSERT_GE(brightness(), last);
    }
    EXPECT_EQ(heard, "night day ");
    EXPECT_EQ(brightness(), 1);
    // A change of zero length is told within the call, with no frame between.
    light->setNight(0);
    EXPECT_EQ(heard, "night day night ");
}

TEST_F(FXControllerTest, theStoryDecidesHowTheIslandOpens) {
    struct Case {
        std::vector<std::pair<const char*, QuestState>> quests;
        std::optional<bool> stored;
        bool isDay;
    };
    // An active day quest outweighs a stored night, an abandoned rideCatamaran turns that day into
    // night, and a later active day makes it light again. With no quests the stored flag decides,
    // and without a flag it is day.
    const Case cases[] = {
        {{}, {}, true},
        {{}, false, false},
        {{{"start_new_day4", QuestState::Active}}, false, true},
        {{{"start_new_day4", QuestState::Active}, {"rideCatamaran", QuestState::Abandoned}}, {}, false},
        {{{"start_new_day8", QuestState::Active},
          {"rideCatamaran", QuestState::Abandoned},
          {"start_new_day7", QuestState::Abandoned}},
         false,
         true},
    };
    for (auto& [quests, stored, isDay] : cases) {
        // Fresh tables keep the quests and the flag of one case out of the next.
        DialogueLua::initializeTables();
        for (auto& [name, state] : quests)
            DialogueLua::setQuestField(name, QuestLog::stateField, QuestLog::stateToString(state));
        if (stored) DialogueLua::setVariable(FXController::dayVariableName, *stored);
        start();
        EXPECT_EQ(light->isDay(), isDay) << &quests - &cases[0].quests;
        // The outcome is written back too, even where the stored flag said otherwise.
        EXPECT_EQ(DialogueLua::findVariable(FXController::dayVariableName).asBool(), isDay);
        destroy(light->node());
        game.frames(1);
    }
}

TEST_F(FXControllerTest, withoutNightsInTheStoryTheClockMakesThem) {
    Device::facts().utcOffset = std::chrono::hours(7) + std::chrono::minutes(59); // after noon
    start(true);
    EXPECT_TRUE(light->isDay());
    // The 80 seconds carry the clock over the border between day and night with the change itself
    // included, so the night has been told by then.
    game.seconds(80);
    EXPECT_FALSE(light->isDay());
    EXPECT_FALSE(DialogueLua::findVariable(FXController::dayVariableName).asBool()) << "people talk of it";
    EXPECT_EQ(heard, "night ");
}

TEST_F(FXControllerTest, aButtonTurnsDayIntoNightAndPeopleTakeOtherColours) {
    start();
    auto person = SceneNode::create("person");
    // The person sleeps while it is put together, so its parts wake with the body and the night
    // colour already in place.
    person->setActive(false);
    auto body = SceneNode::create("body", person)->add<SpriteRenderer>();
    person->add<IsoAlive>();
    person->add<DayTimeMaterialChanger>()->nightColor = {0, 0, 1};
    person->setActive(true);
    auto button = SceneNode::create("button")->add<DayTimeChanger>();
    game.frames(2);
    // No frame passes between the tap and the checks: the light and the material have to change
    // within onClick().
    button->onClick();
    EXPECT_FALSE(light->isDay());
    EXPECT_EQ(body->sharedMaterial()->colour, Colour(0, 0, 1));
    button->onClick();
    EXPECT_TRUE(light->isDay());
    EXPECT_EQ(body->sharedMaterial()->colour, Colour());
}

TEST_F(FXControllerTest, picturesOfOneTimeFadeWithIt) {
    start();
    light->setNight(0);
    auto lamp = SceneNode::create("lamp")->add<SpriteRenderer>(),
         sun = SceneNode::create("sun")->add<SpriteRenderer>();
    Ref<SceneNode> thing = SceneNode::create("thing");
    thing->setActive(false);
    auto container = thing->add<DisablingObjectsContainer>();
    // The empty slot checks that a missing picture is passed over.
    container->daySpriteRenderers = {sun, nullptr};
    container->nightSpriteRenderers = {lamp};
    thing->setActive(true);
    EXPECT_FALSE(sun->isActive()) << "it comes by night";
    EXPECT_EQ(lamp->colour.a, 1);
    // In the middle both pictures are seen at half strength, so the sun has to come back although
    // the night had switched it off.
    light->setDayTime(0.5f);
    EXPECT_EQ(lamp->colour.a, 0.5f);
    EXPECT_EQ(sun->colour.a, 0.5f);
    light->setDay(0);
    EXPECT_FALSE(lamp->isActive());
}

// A night that has begun outlives the end of its quest while the lobby stays open. A light made
// afterwards looks at the story anew and finds day.
TEST(LastNightOfTheStory, staysUntilThePlayerLeaves) {
    TestGame game{TestGame::withContent()};
    SceneNode::create("registry")->add<SceneComponentProvider>();
    DialogueLua::initializeTables();
    auto setState = [](QuestState state) {
        DialogueLua::setQuestField(StoryQuests::instance()->quests.back().name, QuestLog::stateField,
                                   QuestLog::stateToString(state));
    };
    auto open = [&] {
        auto light = SceneNode::create("light")->add<FXController>();
        game.frames(2);
        return light;
    };
    setState(QuestState::Active);
    // Both the quest and this variable have to be set before the light is made, as it chooses its
    // time while opening.
    DialogueLua::setVariable(FXController::toldVariableName, "night");
    auto light = open();
    setState(QuestState::Abandoned);
    game.seconds(60);
    EXPECT_FALSE(light->isDay());
    destroy(light->node());
    game.frames(1);
    EXPECT_TRUE(open()->isDay()) << "it is noon";
}

}
