/*
 * Builds bubbles from bare scene nodes, without any level, and checks the helpers that can be
 * attached to them: an opening animation, a clock that closes them, a layout for wide windows and
 * factories that hand out a bubble of the scene. The tests fill in a component's fields first,
 * then show or wake the bubble and step the engine to see which events came or where things lie.
 */
#include "presentation/spare/BlobComponents.h"

#include "engine/scene/Time.h"
#include "presentation/spare/BlobFactories.h"
#include "tests/support/TestGame.h"
#include "ui/tweens/PropertyTweeners.h"

namespace game {

namespace {

class BlobComponentsTest : public testing::Test {
protected:
    Ref<Blob> bubble(const std::string& name = "Bubble") { return SceneNode::create(name)->add<Blob>(); }

    TestGame engine;
};

}

TEST_F(BlobComponentsTest, aBubbleThatIsClosedEarlyWaitsUntilItHasCome) {
    auto blob = bubble();
    auto coming = blob->node()->add<BlobTweenAnimComponent>();
    coming->showAnim = blob->node()->add<TweenScale>();
    coming->showAnim->duration = 0.5f;
    // Kept off until the bubble is displayed, so that the animation doesn't run by itself
    // beforehand.
    coming->showAnim->setEnabled(false);
    bool isOver = false;
    blob->destroyedEvent.add([&](const Ref<Blob>&) { isOver = true; });
    engine.frames(1);
    blob->display();
    blob->close();
    // The bubble is closed at once, but its animation takes 0.5 seconds: after 0.25 it must still
    // be there, after 0.75 it must be gone.
    engine.seconds(0.25);
    EXPECT_FALSE(isOver);
    engine.seconds(0.5);
    EXPECT_TRUE(isOver);
}

TEST_F(BlobComponentsTest, aBubbleMayGoByItselfAlsoWhileTheGameStands) {
    auto blob = bubble();
    blob->destroyAfterHide = false;
    auto clock = blob->node()->add<AutoCloseBlobComponent>();
    clock->hideDelay = 0.5;
    // Both delays count from the display. After 0.75 seconds only the 0.5 has passed, after 1.25
    // the 1 as well; counted from the hiding, the end would come at 1.5, too late for the last
    // check.
    clock->destroyDelay = 1;
    std::string events;
    blob->finishDisplayEvent.add([&](const Ref<Blob>&) { events += "hides "; });
    blob->destroyedEvent.add([&](const Ref<Blob>&) { events += "ends"; });
    Time::setScale(0);
    blob->display();
    engine.seconds(0.75);
    EXPECT_EQ(events, "hides ");
    engine.seconds(0.5);
    EXPECT_EQ(events, "hides ends");
    // The scale is set statically, not on the fixture, so the test puts it back.
    Time::setScale(1);
}

TEST_F(BlobComponentsTest, aBubbleForWideScreensArrangesWhatAllHaveInCommon) {
    auto blob = bubble();
    auto wide = SceneNode::create("Wide", blob->node());
    SceneNode::create("Words", wide)->setLocalPosition({3, 4, 0});
    auto words = SceneNode::create("Words", blob->node()), button = SceneNode::create("Next", blob->node());
    button->setLocalPosition({1, 1, 0});
    // Asleep while the layout gets its fields, so that it wakes with all of them set.
    blob->node()->setActive(false);
    auto layout = blob->node()->add<BlobChangeRotation>();
    layout->landscape = wide;
    // Elements are matched by name: "Words" takes the place of its namesake under "Wide", while
    // "Next" has none there and stays at 1,1.
    layout->commonElements = {words, button};
    blob->node()->setActive(true);
    engine.frames(1);
    EXPECT_EQ(words->localPosition(), Vec3(3, 4, 0));
    EXPECT_EQ(button->localPosition(), Vec3(1, 1, 0)) << "the wide layout has none";
}

TEST_F(BlobComponentsTest, oneBubbleOfTheSceneServesAgainAndAgain) {
    auto home = SceneNode::create("Home");
    auto english = home->add<FakeBlobFactory>(), russian = home->add<FakeBlobFactory>();
    english->blob = bubble("English");
    russian->blob = bubble("Russian");
    english->blob->node()->setActive(false);
    auto factory = home->add<LocalizedFakeBlobFactory>();
    factory->factories = {english, russian};
    // Neither is the language in use, so the first factory has to answer.
    factory->languages = {"nowhere", "neither"};
    for (int i = 0; i < 2; ++i) {
        auto blob = factory->createBlob();
        ASSERT_EQ(blob, english->blob) << "the first one, for a language that isn't listed";
        EXPECT_TRUE(blob->node()->isActive());
        EXPECT_FALSE(factory->createBlob()) << "it is shown already";
        blob->destroySelf();
        EXPECT_FALSE(blob->node()->isActive());
        // Even after this call on the dismissed bubble, the next round must get the same one
        // again.
        blob->display();
    }
}

}
