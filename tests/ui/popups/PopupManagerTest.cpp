/*
 * Drives a popup manager in simulated time and checks the stack of popups it keeps: what opens, is
 * covered, comes back and closes, and who is told. The fixture puts the manager together by hand
 * with a parent node, two lockers and a factory that makes popups by name. Opening and closing
 * take time, so a test makes a call, lets frames or seconds pass and only then looks.
 */
#include "ui/popups/PopupManager.h"

#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneManagerExtended.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/scene/Time.h"
#include "engine/ui/CanvasGroup.h"
#include "tests/support/TestEngine.h"
#include "ui/popups/ActivePopupCloserVexelUI.h"
#include "ui/popups/BackButtonController.h"
#include "ui/popups/BusyPopup.h"
#include "ui/popups/HiderByPopup.h"
#include "ui/popups/QuestionPopup.h"
#include "ui/popups/QuestionPopupInvoker.h"
#include "ui/spare/PopupConditionAction.h"

#include <gtest/gtest.h>
#include <random>

namespace game {

namespace {

// Works for a second as soon as it is seen.
class WorkingPopup : public BusyPopup {
public:
    // begun goes up when the work starts and done only when its second is over, so work that was
    // cut short shows.
    int begun = 0, done = 0;

    void onCreate() override {
        auto appears = SceneNode::create("Appears", node())->add<CustomAlphaTweener>();
        tweenController = node()->add<PopupTweenController>();
        tweenController->appAnim = tweenController->disappAnim = appears;
        tweenTarget = node();
        node()->add<CanvasGroup>();
        // Called last, when the parts above are in place.
        BusyPopup::onCreate();
    }
    static void describe(Describe<WorkingPopup>&);

protected:
    void onPopupAppeared() override {
        BusyPopup::onPopupAppeared();
        // A popup that comes back appears again: work that was cut short is begun anew, finished
        // work isn't.
        if (!done) keepBusy(work());
    }

private:
    Steplet work() {
        ++begun;
        // Real seconds, as the scale of time is 0 while a popup is open.
        co_yield RealSeconds{1};
        ++done;
    }
};
DESCRIBE(WorkingPopup) { d.base<BusyPopup>(); }

// Makes a plain popup of any name, after some frames; names with an x fail.
class TestFactory : public AbstractPopupFactory {
public:
    // Calls created also for a name with an x, but with an empty popup; that is how the manager
    // learns that it has to abort.
    Steplet createPopup(std::string name, Ref<SceneNode> parent, Created created, double delay) override {
        co_yield RealSeconds{delay};
        Ref<Popup> popup;
        if (name.find('x') == name.npos) {
            auto node = SceneNode::create(name, parent);
            if (name == "question") {
                auto question = node->add<QuestionPopup>();
                question->button = SceneNode::create("Yes", node)->add<Button>();
                popup = question;
            } else if (name == "busy") {
                popup = node->add<WorkingPopup>();
            } else {
                popup = node->add<VexelUIPopup>();
            }
        }
        created(popup);
    }
    static void describe(Describe<TestFactory>&);
};
DESCRIBE(TestFactory) { d.base<AbstractPopupFactory>(); }

class PopupManagerTest : public testing::Test {
protected:
    PopupManagerTest() {
        root = SceneNode::create("UI");
        // The manager has to outlive the scenes that nothingStaysBehind loads.
        root->keepAcrossScenes();
        root->add<BackButtonController>();
        manager = root->add<PopupManager>();
        manager->popupParent_ = SceneNode::create("Popups", root);
        manager->popupFactory = root->add<TestFactory>();
        // The blackout shares a parent with the popups, so its place among them decides what it
        // darkens; the locker lies outside.
        manager->blackout = SceneNode::create("Blackout", manager->popupParent_)->add<GUILocker>();
        manager->invisibleLocker = SceneNode::create("Locker", root)->add<GUILocker>();
        engine.frames(1);
    }

    // Declared first, so it exists before the nodes and outlasts the references to them.
    engine::TestEngine engine;
    Ref<SceneNode> root;
    Ref<PopupManager> manager;
};

}

TEST_F(PopupManagerTest, coversAndComesBack) {
    std::vector<std::string> story;
    auto tell = [&](const char* what) {
        return Action<Ref<Popup>>(
            [&story, what](const Ref<Popup>& popup) { story.push_back(popup->node()->name + " " + what); });
    };
    // Both are asked for at once, but B waits its turn: after 5 frames only A has opened.
    manager->openPopup("A", {.opened = tell("opened"), .closed = tell("closed")});
    manager->openPopup("B", {.opened = tell("opened"), .closed = tell("closed")});
    engine.frames(5);
    ASSERT_EQ(story, std::vector<std::string>{"A opened"});
    EXPECT_EQ(Time::scale(), 0);
    auto a = manager->activePopup();
    engine.seconds(0.4);
    ASSERT_TRUE(manager->isPopupActive("B"));
    EXPECT_EQ(a->currentPopupState(), PopupState::Paused);
    EXPECT_FALSE(a->node()->isActive());
    EXPECT_EQ(manager->blackout->node()->siblingIndex(), manager->activePopup()->node()->siblingIndex() - 1);

    manager->activePopup()->closePopup();
    engine.seconds(0.2);
    // 0.2 seconds are too short for A to be back, and until then the locker stays up.
    EXPECT_EQ(a->currentPopupState(), PopupState::Paused);
    EXPECT_TRUE(manager->invisibleLocker->isShowed());
    engine.seconds(0.2);
    EXPECT_EQ(a->currentPopupState(), PopupState::Resumed);
    EXPECT_EQ(Time::scale(), 0);
    a->closePopup();
    engine.frames(2);
    EXPECT_EQ(Time::scale(), 1);
    EXPECT_EQ(story, (std::vector<std::string>{"A opened", "B opened", "B closed", "A closed"}));
}

TEST_F(PopupManagerTest, oneThatCannotOpenLeavesTheOneBelow) {
    manager->openPopup("A");
    engine.seconds(0.1);
    std::string aborted;
    // A is resumed and the locker let go although nothing came to cover it; the caller hears of
    // the failure by name.
    manager->openPopup("x", {.aborted = [&](const std::string& name) { aborted = name; }});
    engine.seconds(0.5);
    EXPECT_EQ(aborted, "x");
    EXPECT_EQ(manager->activePopup()->currentPopupState(), PopupState::Resumed);
    EXPECT_FALSE(manager->invisibleLocker->isShowed());
}

TEST_F(PopupManagerTest, shopsOpenOnlyWhileOneCanBuy) {
    struct Store : IPurchasing {
        std::string reason = "closed";
        PurchasingAvailability isPurchasingAvailable() const override { return {reason}; }
        std::string currentStoreName() const override { return "The toy store"; }
    };
    EXPECT_EQ(manager->tryOpenShopPopup("Shop", {}, false).reason, "billingManager is null");
    auto store = std::make_shared<Store>();
    ComponentProvider::registerComponent<IPurchasing>(store);
    EXPECT_EQ(manager->tryOpenShopPopup("Shop").reason, "closed");
    engine.seconds(0.1);
    EXPECT_TRUE(manager->isPopupActive("MessagePopup")) << "which says so";
    manager->closeActivePopup();
    engine.seconds(0.5);
    store->reason = "";
    EXPECT_TRUE(manager->tryOpenShopPopup("Shop"));
    engine.seconds(0.1);
    EXPECT_TRUE(manager->isPopupActive("Shop"));
    // The registry is static, so later tests would otherwise still find the store.
    ComponentProvider::clear();
}

TEST_F(PopupManagerTest, backClosesOneAtATime) {
    engine.seconds(1);
    manager->openPopup("A");
    manager->openPopup("B");
    engine.seconds(0.5);
    for (int left : {1, 0}) {
        engine::Input::simulate().key(engine::Key::Back);
        engine.seconds(1.1);
        EXPECT_EQ(manager->popupCount(), left);
    }
}

// The first press falls into the gap in which A is covered and B hasn't come: it closes nothing,
// and with B there are 2. The next two presses close B and then A.
TEST_F(PopupManagerTest, oneThatIsCoveredAfterItsReceiverWasAskedHearsBackAgain) {
    engine.seconds(1);
    manager->openPopup("A");
    engine.seconds(0.1);
    manager->openPopup("B");
    engine.seconds(0.2);
    ASSERT_EQ(manager->popupCount(), 1) << "A has gone, B is on its way";
    for (int left : {2, 1, 0}) {
        engine::Input::simulate().key(engine::Key::Back);
        engine.seconds(1.1);
        EXPECT_EQ(manager->popupCount(), left);
    }
}

TEST_F(PopupManagerTest, nobodyLeavesABusyOneButAnotherMayCoverItAtAnyMoment) {
    // The moments go through the appearing, the second of work and the time after it, so the close
    // button is tried both when it is obeyed and when it is refused.
    for (double moment = 0; moment < 1.6; moment += 0.1) {
        SCOPED_TRACE(moment);
        manager->openPopup("busy");
        engine.seconds(0.1 + moment);
        auto popup = manager->activePopup().as<WorkingPopup>();
        popup->onCloseButton();
        bool isLeft = popup->currentPopupState() == PopupState::Closed;
        EXPECT_EQ(isLeft, !popup->isBusy());
        if (!isLeft) {
            manager->openPopup("B");
            engine.seconds(0.6);
            // While covered it isn't busy. The 2 seconds after B has closed leave room for a whole
            // second of work, after which done is 1 and the close button is obeyed.
            EXPECT_FALSE(popup->isBusy());
            manager->closeActivePopup();
            engine.seconds(2);
            EXPECT_EQ(popup->done, 1);
            popup->onCloseButton();
        }
        engine.seconds(1);
        EXPECT_EQ(manager->popupCount(), 0);
        // The reference turns empty once the popup is destroyed, so nothing is left over for the
        // next moment.
        EXPECT_FALSE(popup);
        EXPECT_FALSE(manager->invisibleLocker->isShowed());
    }
}

TEST_F(PopupManagerTest, whatClosesAsItAppearsBeginsNothing) {
    manager->openPopup("busy");
    engine.seconds(0.1);
    auto popup = manager->activePopup().as<WorkingPopup>();
    // Closed while it still appears. The loop after it ends when the popup is gone or its work has
    // begun, and only the first is right.
    popup->onCloseButton();
    while (popup && !popup->begun) engine.frames(1);
    EXPECT_FALSE(popup);
}

TEST_F(PopupManagerTest, whatTimeHasRunOutForClosesOnceItIsDone) {
    manager->openPopup("busy");
    engine.seconds(0.8);
    auto popup = manager->activePopup().as<WorkingPopup>();
    // The work takes a second and begins after the appearing, so it still runs at 0.8 and 1.0
    // seconds and the closing waits; by 2.0 the popup is gone.
    popup->closeSoon();
    engine.seconds(0.2);
    EXPECT_EQ(popup->currentPopupState(), PopupState::Resumed);
    engine.seconds(1);
    EXPECT_FALSE(popup);
}

TEST_F(PopupManagerTest, oneThatComesBackWhileItStillGoesIsSeen) {
    manager->openPopup("busy");
    engine.seconds(0.5);
    auto popup = manager->activePopup();
    popup->pause();
    engine.seconds(0.1);
    // Resumed after 0.1 seconds, while it still disappears; the end of that must not switch the
    // node off afterwards.
    popup->resume();
    engine.seconds(1);
    EXPECT_TRUE(popup->node()->isActive());
}

TEST_F(PopupManagerTest, aTapBesideClosesOnlyWhatAllowsIt) {
    auto beside = manager->blackout->node()->add<ActivePopupCloserVexelUI>();
    manager->openPopup("A");
    engine.seconds(0.2);
    beside->onClick({});
    EXPECT_EQ(manager->popupCount(), 1) << "the tap was meant for what was there before";
    // With isCollider off a tap beside leaves B open, so B is closed by a call before a tap can
    // reach A.
    manager->openPopup("B", {.opened = [](const Ref<Popup>& popup) { popup->isCollider = false; }});
    engine.seconds(1);
    beside->onClick({});
    EXPECT_EQ(manager->popupCount(), 2);
    manager->activePopup()->closePopup();
    engine.seconds(1);
    beside->onClick({});
    EXPECT_EQ(manager->popupCount(), 0);
}

TEST_F(PopupManagerTest, aQueueGoesOnWhenItsPopupIsGoneOrDoesNotCome) {
    for (auto [name, status] : {std::pair("A", ActionStatus::Success), {"x", ActionStatus::Fail}}) {
        auto action = root->add<PopupConditionAction>();
        action->popupResource = name;
        // Stays empty if the action never reports, which equals neither status.
        std::optional<ActionStatus> result;
        action->actionComplete().add([&](IConditionAction*, ActionStatus how) { result = how; });
        EXPECT_TRUE(action->startAction());
        engine.seconds(0.5);
        if (manager->activePopup()) manager->activePopup()->closePopup();
        engine.seconds(0.5);
        EXPECT_EQ(result, status) << name;
    }
}

TEST_F(PopupManagerTest, whatAPopupHidesComesBackWithItsEnd) {
    auto hider = SceneNode::create("Icons")->add<HiderByPopup>();
    hider->popups = {"A"};
    auto icon = SceneNode::create("Icon", hider->node());
    engine.frames(1);
    manager->openPopup("B");
    engine.seconds(0.5);
    EXPECT_TRUE(icon->isActive());
    manager->openPopup("A");
    manager->openPopup("C");
    engine.seconds(1);
    EXPECT_FALSE(icon->isActive());
    for (int left : {2, 1, 0}) {
        manager->closeActivePopup();
        engine.seconds(0.5);
        // The stack is B, A, C. Closing C leaves 2 with A among them, so the icon stays hidden;
        // closing A leaves 1 and it is back.
        EXPECT_EQ(icon->isActive(), left < 2) << left;
    }
}

TEST_F(PopupManagerTest, questionsWaitForEachOther) {
    auto asker = root->add<QuestionPopupInvoker>();
    auto first = asker->customPopupAsk("question", {"Leave?", "No", "Yes"});
    // Waits behind the first question; 5 is the answer if the popup closes without a button
    // pressed.
    auto second = asker->ask("question", 5);
    engine.seconds(0.2);
    // The child at 1 is the second button, which belongs to the answer at index 1, "Yes".
    manager->activePopup()->node()->child(1)->get<Button>()->onClick.raise();
    engine.seconds(0.2);
    EXPECT_EQ(first.result().to<int>(), 1);
    ASSERT_TRUE(manager->activePopup());
    manager->activePopup()->closePopup();
    engine.seconds(0.2);
    EXPECT_EQ(second.result().to<int>(), 5);
}

TEST_F(PopupManagerTest, nothingStaysBehind) {
    // The scenes have no nodes of their own, and the one named missing can't be found at all.
    Scenes::setSource([](const std::string& name) -> Scenes::Found {
        if (name == "missing") return {};
        return {[] { return Scenes::Builder([] { return std::vector<SceneNode*>(); }); }};
    });
    // A fixed seed, so that a failure can be repeated.
    std::mt19937 random(7);
    int answered = 0, asked = 0;
    // Of 8 draws two open, two close, one may change the scene and three let 0 to 19 frames pass,
    // so calls often come while earlier ones are still under way.
    for (int step = 0; step < 10000; ++step) {
        switch (random() % 8) {
        case 0:
        case 1:
            ++asked;
            manager->openPopup(std::string(1, "abcdx"[random() % 5]),
                               {.opened = [&] { ++answered; },
                                .aborted = [&] { ++answered; },
                                .hidePreviousPopup = random() % 2 == 0});
            break;
        case 2:
        case 3:
            manager->closeActivePopup(random() % 4 == 0);
            break;
        case 4:
            // One in 20 of these draws loads a scene, and one in five of those loads fails to find
            // it.
            if (random() % 20 == 0) SceneManagerExtended::loadScene(random() % 5 ? "next" : "missing");
            break;
        default:
            engine.frames(int(random() % 20));
        }
    }
    SceneManagerExtended::loadScene("last");
    engine.seconds(1);
    // A popup that was asked for ends in opened or aborted, also if it still waited when the scene
    // changed.
    EXPECT_EQ(answered, asked);
    EXPECT_EQ(manager->popupParent_->childCount(), 1) << "only the darkness";
    EXPECT_FALSE(manager->invisibleLocker->isShowed());
    EXPECT_FALSE(manager->blackout->isShowed());
    EXPECT_EQ(Time::scale(), 1);
}

}
