/*
 * Plays the quest log on a test island as a user does, by taps, closing and waiting, and checks
 * the quests, rewards, spare lives, hurried builds and notification cards that follow. set brings
 * quests into a state without any talk, openList shows the window and closeAll leaves what is
 * open; in between, tests step game time, because the list works through finished quests by
 * itself. Several tests start the game again or end it with a popup open, to see what was stored.
 * One taps at random for a long time and then looks for anything that stayed locked.
 */
#include "dialogue/database/QuestLog.h"
#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/ui/screen/LettersPopup.h"
#include "engine/base/Random.h"
#include "engine/device/Input.h"
#include "engine/device/InputScript.h"
#include "engine/device/Screen.h"
#include "engine/scene/Time.h"
#include "engine/ui/Button.h"
#include "lobby/camera/CameraController.h"
#include "lobby/select/BuildRushPopup.h"
#include "lobby/states/IImageSelectUI.h"
#include "quests/model/QuestController.h"
#include "quests/questlog/AfterStory.h"
#include "quests/questlog/AwardPopup.h"
#include "quests/questlog/BonusRefresher.h"
#include "quests/questlog/QuestLogProgressView.h"
#include "quests/questlog/QuestLogWindowPopup.h"
#include "quests/questlog/QuestNotificationPanel.h"
#include "quests/questlog/QuestPopupButton.h"
#include "tests/lobby/IslandTest.h"
#include "tests/support/QuietStory.h"
#include "ui/popups/PopupManager.h"

namespace game {

namespace {

// Sometimes a popup doesn't come.
class ForgetfulFactory : public AbstractPopupFactory {
public:
    bool forgets = false;

    // While forgets is set, the caller gets an empty popup instead of none at all, so it has to
    // cope with that answer. Otherwise the usual factory does the work and created is passed on to
    // it. The name is taken by value, because a coroutine can run on after its caller's string is
    // gone.
    Steplet createPopup(std::string name, Ref<SceneNode> parent, Created created, double delay) override {
        if (forgets)
            created({});
        else
            co_yield PopupManager::instance()->popupFactory->createPopup(name, parent, created, delay);
    }
    static void describe(Describe<ForgetfulFactory>& d) { d.base<AbstractPopupFactory>(); }
};

class QuestLogTest : public IslandTest {
protected:
    static constexpr const char* popup = "QuestLog/questLogPopup";

    static int amount(const char* resource) {
        return D::i<BaseResourcesController>()->getResourceUserData(resource)->value();
    }
    static void give(const char* resource, int count) {
        D::i<BaseResourcesController>()->setResourceValue(resource, count);
    }
    // Looks at the active popup alone, so the result is null also while another window covers the
    // list.
    static Ref<UIQuestLogWindowExtended> list() {
        auto open = D::i<IPopupManager>()->activePopup().as<QuestLogWindowPopup>();
        return open ? open->window : nullptr;
    }
    // A failed assertion leaves just this helper; the test that called it goes on.
    void openList() {
        D::i<PersistentPrefsManager>()->set(UIQuestLogWindowExtended::hintPref, "1");
        D::i<IPopupManager>()->openPopup(popup);
        game->seconds(1);
        ASSERT_TRUE(list());
    }
    // A popup may refuse to close while it is busy, and closing one may bring the next, so this
    // asks again every half second, for at most 20 seconds. Popups that are still opening count
    // too.
    void closeAll() {
        for (int tries = 0; tries < 40 && D::i<IPopupManager>()->isPopupOpenedOrOpening(); ++tries) {
            if (auto open = D::i<IPopupManager>()->activePopup()) open->onCloseButton();
            game->seconds(0.5);
        }
    }
    // Nobody says anything.
    static void set(const std::string& quest, QuestState state) {
        // Goes through the states one after the other up to the wanted one, so that nothing is
        // skipped: for CanBeDone these are Active and CanBeDone. This relies on the numbers of
        // QuestState rising in the order of the list.
        for (auto next :
             {QuestState::Active, QuestState::CanBeDone, QuestState::Success, QuestState::BuildingInProcess,
              QuestState::FinalState, QuestState::ReadyToBeAbandoned, QuestState::Abandoned})
            if (int(next) <= int(state)) QuestLog::setQuestState(quest, next, true);
    }
};

}

TEST_F(QuestLogTest, whatIsOverFillsTheBarAndGivesItsRewards) {
    set("pier_plank", QuestState::ReadyToBeAbandoned);
    set("campfire", QuestState::ReadyToBeAbandoned);
    openList();
    // The bar goes from 0 to 1; whole percents are enough to compare.
    int before = Scenes::find<QuestLogProgressView>()->progressBar->fillAmount * 100;
    EXPECT_TRUE(list()->isDoingSomething());
    // Asked to close while it still clears the finished quests, the list has to put that off and
    // do it on its own later.
    D::i<IPopupManager>()->activePopup()->onCloseButton();
    EXPECT_TRUE(list()) << "it stays until all is over";
    game->seconds(1);
    int after = Scenes::find<QuestLogProgressView>()->progressBar->fillAmount * 100;
    EXPECT_GT(after, before);
    EXPECT_GT(after, 30) << "for both of them";
    game->seconds(3);
    EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening()) << "nothing is left in it";
    for (auto quest : {"pier_plank", "campfire"})
        EXPECT_EQ(QuestLog::getQuestState(quest), QuestState::Abandoned) << quest;
}

TEST_F(QuestLogTest, aTouchWhileTheListClearsItselfCountsRightAfterIt) {
    set("pier_plank", QuestState::ReadyToBeAbandoned);
    set("campfire", QuestState::CanBeDone);
    give("rum", 1);
    openList();
    auto rows = list()->questObjects();
    EXPECT_EQ(rows.size(), 1u) << "what is over is gone before anybody has read the rest";
    auto open = std::ranges::find_if(rows, [](auto& row) { return row->info().name == "campfire"; });
    ASSERT_NE(open, rows.end());
    // Without this the tap would meet a list at rest, and the test would prove nothing.
    ASSERT_TRUE(list()->isDoingSomething());
    // The tap has to be remembered until the list is done. Then campfire is paid, and the one star
    // goes from 1 to 0.
    Input::simulate().tap((*open)->abandonButton->node());
    game->seconds(5);
    EXPECT_EQ(amount("rum"), 0);
    EXPECT_GT(int(QuestLog::getQuestState("campfire")), int(QuestState::CanBeDone));
}

TEST_F(QuestLogTest, afterTheStoryTheListShowsWhatThereStillIs) {
    for (auto& quest : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
        set(quest->name(), QuestState::Abandoned);
    auto hut = S::di<IsoFieldController>()->getIsoFieldObjectByName("hut").as<AbstractIsoStaticObject>();
    hut->setStateByName("warm", true);
    openList();
    for (int gifts = 0; gifts < 8; ++gifts) closeAll(); // of all days
    openList();
    auto rest = Scenes::find<AfterStory>();
    ASSERT_TRUE(rest);
    for (auto& row : {rest->looks, rest->letters, rest->levels})
        EXPECT_TRUE(row->isActiveInTree()) << row->name;
    EXPECT_EQ(rest->play->text, "Play 1");
    EXPECT_GE(std::stoi(rest->levelsCount->text), 90);
    rest->onLetters();
    game->seconds(1);
    auto letters = D::i<IPopupManager>()->activePopup().as<LettersPopup>();
    ASSERT_TRUE(letters);
    std::string first = letters->count->text;
    // One back and one forth has to end at the letter it began with.
    letters->onPrevious();
    letters->onNext();
    EXPECT_EQ(letters->count->text, first);
    closeAll();
    openList();
    auto rows = list()->layoutGroup->node();
    EXPECT_TRUE(rows->child("Thanks")->isActive());
    rows->at("Looks/Go")->get<Button>()->onClick.raise();
    game->seconds(2);
    EXPECT_TRUE(S::di<IImageSelectUI>()->isActive());

    Act::of({"films", "on"})->begin();
    Act::of({"win", "30"})->begin();
    game->seconds(2);
    closeAll(); // what comes with them
    openList();
    // The list was closed and opened again, so the rows of the former window are of no use any
    // more.
    rows = list()->layoutGroup->node();
    EXPECT_TRUE(rows->child("FilmRow")->isActive());
    EXPECT_FALSE(rows->child("Thanks")->isActive()) << "there is no room for both";
}

TEST_F(QuestLogTest, theLastQuestOfADayBringsItsReward) {
    // Every quest of the first day waits for its end, so clearing the list finishes the whole day.
    for (auto& quest : D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>())
        if (quest->location == 1) set(quest->name(), QuestState::ReadyToBeAbandoned);
    int before = gold();
    openList();
    // list() turns null as soon as the award covers the window or the window has closed; ten
    // seconds at most.
    for (int tries = 0; tries < 20 && list(); ++tries) game->seconds(0.5);
    ASSERT_TRUE(D::i<IPopupManager>()->activePopup().as<AwardPopup>());
    closeAll();
    EXPECT_EQ(gold(), before + 150);
    // A second visit must not find the day finished once more.
    openList();
    game->seconds(2);
    closeAll();
    EXPECT_EQ(gold(), before + 150) << "once";
}

TEST_F(QuestLogTest, aRewardThatTheEndOfTheGameCutOffComesAgain) {
    auto isShown = [] { return bool(D::i<IPopupManager>()->activePopup().as<AwardPopup>()); };
    // The award follows only after the list has cleared itself, so this waits for it, up to ten
    // seconds.
    auto open = [&] {
        openList();
        for (int tries = 0; tries < 20 && !isShown(); ++tries) game->seconds(0.5);
        ASSERT_TRUE(isShown());
    };
    // Writes the state straight into the user data of the day's quests and starts again, so that
    // the game meets them as something stored and not as a change it has just seen.
    auto goOnWith = [&](int day, QuestState state) {
        breakOffTalk();
        auto manager = D::i<AbstractGEManager>();
        for (auto& quest : manager->getModelManager()->getModels<QuestModel>())
            if (quest->location == day)
                manager->getUserDataManager()->applyUDModifications(
                    quest->questUserData()->createQuestStateModifications(state));
        start();
        game->seconds(2);
        DialogueManager::instance()->abortConversation(); // the next quest's, which would hold the saves
    };
    goOnWith(1, QuestState::ReadyToBeAbandoned);
    int before = gold();
    open();
    // The game ends here with the award open but not closed. No gold may have been given, and the
    // award has to come back.
    start();
    EXPECT_EQ(gold(), before);
    open();
    closeAll();
    EXPECT_EQ(gold(), before + 150);
    // Once it was closed, the gold has to survive a start, without being given a second time.
    start();
    EXPECT_EQ(gold(), before + 150);

    // Older games ended the quests of a day before its reward was given.
    goOnWith(2, QuestState::Abandoned);
    int tools = amount("boostHammer");
    open();
    closeAll();
    EXPECT_EQ(amount("boostHammer"), tools + 1);
}

// Whatever the player does, and whatever doesn't come: nothing stays locked.
TEST_F(QuestLogTest, tenThousandTapsLeaveNothingStuck) {
    auto factory = SceneNode::create("Factory")->add<ForgetfulFactory>();
    // From here on the three popups that matter for the list come from the factory that can
    // forget.
    for (auto name : {"notEnoughStarsPopup", "NewAwardPopup", popup})
        PopupManager::instance()->registerPopup(name, factory);
    D::i<PersistentPrefsManager>()->set(UIQuestLogWindowExtended::hintPref, "1");
    auto quests = D::i<QuestController>()->getAllQuests(~0, true);
    // The seed is fixed, so a failure comes again in the next run.
    Random chance(3);
    int opened = 0;
    for (int tap = 0; tap < 10'000; ++tap) {
        // The upper bound of range is left out, so one try in three finds a factory that forgets.
        factory->forgets = chance.range(0, 3) == 0;
        if (chance.range(0, 200) == 0) give("collectableLife", chance.range(0, 4));
        if (chance.range(0, 300) == 0) give("rum", chance.range(0, 3));
        if (chance.range(0, 400) == 0) D::i<BonusRefresher>()->refreshEvent.raise();
        if (auto open = list()) {
            // Counts the steps with an open list. The check for more than 1000 makes sure that the
            // taps really had something to hit.
            ++opened;
            auto buttons = open->node()->allInChildren<Button>();
            std::erase_if(buttons, [](auto& one) {
                bool leadsAway = one->node()->parent()->name == "Levels" ||
                                 one->node()->name == "Poor"; // also for a tap meant for a row that moves
                if (leadsAway) one->node()->setActive(false);
                return leadsAway;
            });
            if (!buttons.empty())
                Input::simulate().tap(buttons[size_t(chance.range(0, int(buttons.size())))]->node());
        } else if (auto other = D::i<IPopupManager>()->activePopup()) {
            // One step in ten closes the other popup, so it mostly stays for a few frames and the
            // list has to live with it.
            if (chance.range(0, 10) == 0) other->onCloseButton();
        } else if (chance.range(0, 20) == 0) {
            // A talk that is still going on could keep the list from opening, so it is broken off
            // first.
            DialogueManager::instance()->abortConversation();
            auto& quest = quests[size_t(chance.range(0, int(quests.size())))];
            set(quest, chance.range(0, 2) ? QuestState::CanBeDone : QuestState::ReadyToBeAbandoned);
            D::i<IPopupManager>()->openPopup(popup);
        }
        // One frame of 0.05 seconds for each tap, which makes 500 seconds of game time in all.
        // Many taps thus fall into the middle of an animation.
        game->frames(1, 0.05);
    }
    EXPECT_GT(opened, 1000);
    // The cleaning up below has to work with popups that come reliably; what is tested is the
    // state left by the taps.
    factory->forgets = false;
    DialogueManager::instance()->abortConversation();
    closeAll();
    EXPECT_FALSE(D::i<IPopupManager>()->isPopupOpenedOrOpening());
    // A popup or talk that was cut short could have left time slowed or saves locked, and neither
    // would show on the screen.
    EXPECT_EQ(Time::scale(), 1);
    EXPECT_FALSE(D::i<DelayedChanges>()->isLocked());
    openList();
    game->seconds(6);
    // Either the list has closed by itself or it has come to rest; to be busy after six seconds
    // would mean it is stuck.
    EXPECT_TRUE(!list() || !list()->isDoingSomething());
}

TEST_F(QuestLogTest, aBuildThatIsFinishedFromTheListIsShown) {
    give("gold", 1000);
    field()->buildIsoStaticState(thing("hut"), "warm", -1, {});
    set("hut_build", QuestState::BuildingInProcess);
    openList();
    auto row =
        std::ranges::find(list()->questObjects(), "hut_build", [](auto& one) { return one->info().name; });
    ASSERT_NE(row, list()->questObjects().end());
    // Declines first and pays then. The second round taps the same row, which works because the
    // list comes back after the refusal.
    for (bool isPaid : {false, true}) {
        Input::simulate().tap((*row)->rushButton->node());
        game->seconds(1);
        auto question = D::i<IPopupManager>()->activePopup().as<BuildRushPopup>();
        ASSERT_TRUE(question);
        isPaid ? question->onRushButtonClicked() : question->onCloseButton();
        game->seconds(2);
        EXPECT_EQ(bool(list()), !isPaid) << "who declines is back in the list";
    }
    EXPECT_FALSE(thing("hut")->canBeRushed());
    game->seconds(3);
    auto camera = S::di<CameraController>();
    Vec2 place = thing("hut")->focusTransform()->position().xy();
    // Compared at depth 0, so only the place on the island counts: after the payment the camera
    // has to look at the hut.
    EXPECT_TRUE(camera->viewBox().contains(Vec3(place, 0)));
}

TEST_F(QuestLogTest, aBuildThatIsReadyCalls) {
    int before = QuestPopupButton::countCallingQuests();
    field()->buildIsoStaticState(thing("hut"), "warm", -1, {});
    set("hut_build", QuestState::BuildingInProcess);
    game->seconds(1);
    EXPECT_EQ(QuestPopupButton::countCallingQuests(), before);
    // An hour is more than this build needs. Nobody finishes it, so the quest has to call because
    // of the clock alone.
    DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + std::chrono::hours(1));
    game->seconds(1);
    EXPECT_EQ(QuestPopupButton::countCallingQuests(), before + 1);
}

TEST_F(QuestLogTest, theGameMayEndWhileItAsksWhetherToHurryABuild) {
    field()->buildIsoStaticState(thing("hut"), "warm", -1, {});
    set("hut_build", QuestState::BuildingInProcess);
    openList();
    auto rows = list()->questObjects();
    auto row = std::ranges::find(rows, "hut_build", [](auto& one) { return one->info().name; });
    ASSERT_NE(row, rows.end());
    Input::simulate().tap((*row)->rushButton->node());
    game->seconds(1);
    ASSERT_TRUE(D::i<IPopupManager>()->activePopup().as<BuildRushPopup>());
    // Emptied right before the end of the game, so whatever is in the list afterwards was reported
    // while it was taken down with the question open.
    errors.clear();
    game.reset();
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(QuestLogTest, aSpareLifeIsTakenOnlyByWhoHasRoomForIt) {
    give("collectableLife", 2);
    give("life", 4);
    openList();
    auto rows = list()->collectableLifes->currentTemplates();
    ASSERT_EQ(rows.size(), 2u);
    // Takes one of the two spare lives: life goes from 4 to 5, which is full, and one spare life
    // remains.
    Input::simulate().tap(rows[0]->abandonButton->node());
    game->seconds(2);
    EXPECT_EQ(amount("life"), 5);
    EXPECT_EQ(amount("collectableLife"), 1);
    EXPECT_FALSE(list()) << "it closes when there is no room any more";
    openList();
    // With five lives there is no room, so this tap has to leave the spare life where it is.
    Input::simulate().tap(list()->collectableLifes->currentTemplates()[0]->abandonButton->node());
    game->seconds(1);
    EXPECT_EQ(amount("collectableLife"), 1);
    // Ends the waiting time of the timer at once, without touching the clock. The spare life that
    // is left expires while the list is open, and its row has to go as well.
    D::i<BonusRefresher>()->timer->endCountWithTimeout(); // the next morning
    game->seconds(1);
    EXPECT_EQ(amount("collectableLife"), 0);
    ASSERT_TRUE(list());
    EXPECT_TRUE(list()->collectableLifes->currentTemplates().empty());
    EXPECT_FALSE(list()->isDoingSomething());
}

TEST_F(QuestLogTest, theNextMorningMayComeWhileAnotherWindowCoversTheList) {
    openList();
    D::i<IPopupManager>()->openPopup("fm_GetLifesPopup");
    game->seconds(1);
    errors.clear();
    // The refresh reaches the list while it lies under another window. Errors were cleared just
    // before, so any that follow belong to it.
    D::i<BonusRefresher>()->timer->endCountWithTimeout();
    EXPECT_EQ(errors, std::vector<std::string>());
}

TEST_F(QuestLogTest, moreSpareLivesThanTheScreenHasRoomForCanBeScrolled) {
    give("collectableLife", 9);
    openList();
    // A reference and not a copy, so isSeen looks at the rows as the list holds them.
    auto& rows = list()->collectableLifes->currentTemplates();
    // A row counts as seen when the place of its button lies between the lower and the upper edge
    // of the screen.
    auto isSeen = [&](size_t row) {
        Vec2 place = InputScript::locate(*rows[row]->abandonButton->node());
        return place.y > 0 && place.y < Screen::size().y;
    };
    ASSERT_EQ(rows.size(), 9u);
    EXPECT_TRUE(isSeen(0));
    EXPECT_FALSE(isSeen(8));
    EXPECT_NE(rows[0]->timerView->label->text, "") << "how long they stay";
    Vec2 card = InputScript::locate(*rows[2]->node());
    Input::simulate().press(card);
    // Eleven moves from 0 to 1000, with a frame after each, so that the list can follow the finger
    // as it would a real one.
    for (int way = 0; way <= 1000; way += 100, game->frames(1))
        Input::simulate().drag(card + Vec2(0, float(way)));
    Input::simulate().release();
    game->seconds(1);
    EXPECT_TRUE(isSeen(8));
    EXPECT_FALSE(isSeen(0));
}

TEST_F(QuestLogTest, spareLivesAreGoneAtEightInTheMorning) {
    using namespace std::chrono;
    struct Case {
        const char *last, *next;
    };
    // The times of the cases are local, while the stored stamp is in UTC; this is the difference
    // between them.
    auto offset = DateTimeProvider::now() - DateTimeProvider::utcNow();
    // Eight o'clock itself belongs to the new day: a second earlier the next refresh is at once,
    // at 08:00:00 it is a day away. The last case goes over the end of a year.
    for (auto [last, next] : {Case{"2030-05-01 07:59:59", "2030-05-01 08:00:00"},
                              {"2030-05-01 08:00:00", "2030-05-02 08:00:00"},
                              {"2030-12-31 23:10:00", "2031-01-01 08:00:00"}}) {
        // Now is a minute after the last refresh, so that this refresh lies in the past.
        DateTimeProvider::setNow(*parseDateTime(last) + minutes(1));
        // With local time two hours ahead, 07:59:59 would be stored as 05:59:59 UTC, in whole
        // seconds since the epoch.
        auto stamp = floor<seconds>(*parseDateTime(last) - offset).time_since_epoch().count();
        D::i<PersistentPrefsManager>()->set(BonusRefresher::lastRefreshKey, std::to_string(stamp));
        EXPECT_EQ(toText(BonusRefresher::nextRefreshDateTime()), next) << last;
    }
}

TEST_F(QuestLogTest, cardsTellOfNewQuests) {
    auto panel = S::di<QuestNotificationPanel>();
    auto texts = [&] {
        std::string all;
        for (auto& item : panel->activeNotifications()) all += item->nameLabel->text + "; ";
        return all;
    };
    auto play = [&](const char* sequence) {
        DialogueManager::playSequence(sequence);
        game->seconds(0.5);
        return texts();
    };
    // Neither a place at the top nor a call without a quest brings a card.
    EXPECT_EQ(play("ShowQuestNotification(top,campfire); ShowQuestNotification(right)"), "");
    EXPECT_EQ(play("ShowQuestNotification(right,campfire,hut_weeds)"),
              "A fire, for a start; Who's snoring?; ");
    auto& cards = panel->activeNotifications();
    float width = cards[0]->widget->size().x, edge = panel->panel->rect().max().x;
    // The first card stands one and a half widths inside the offset from the right edge. With an
    // edge at 500, an offset of 20 and a width of 100 that is 330, and the second card follows a
    // width and a gap further on.
    EXPECT_NEAR(cards[0]->node()->localPosition().x, edge - float(panel->sideOffset) - width * 1.5f, 1);
    EXPECT_NEAR(cards[1]->node()->localPosition().x - cards[0]->node()->localPosition().x,
                width + float(panel->betweenOffset), 1);
    play("HideQuestNotification(1)");
    // Half a second after the order both cards are still there, and a second later they are gone;
    // cards refers to the panel's own list, so it shows the current number.
    EXPECT_EQ(cards.size(), 2u);
    game->seconds(1);
    EXPECT_EQ(texts(), "");
    EXPECT_EQ(play("ShowQuestNotification(left,nothing)"), "Failed to get quest nothing; ");
    errors.clear();
}

TEST_F(QuestLogTest, anAwardIsGivenWhenItCloses) {
    struct Case {
        Value argument;
        int gold;
    };
    // The argument may be the name of a product, a number or a number as text. For a text that is
    // none, such as much, 500 are given.
    for (auto& [argument, sum] :
         std::vector<Case>{{"reward_day", 150}, {250, 250}, {"70", 70}, {"much", 500}}) {
        int before = gold();
        PopupArguments arguments{argument};
        // The arguments are captured by value, so the callback doesn't depend on when the popup is
        // ready and calls it.
        D::i<IPopupManager>()->openPopup("NewAwardPopup", {.opened = [arguments](const Ref<Popup>& popup) {
                                             popup->objectiveInit(arguments);
                                         }});
        game->seconds(1);
        // Showing the award must not pay it; the gold comes with closing.
        EXPECT_EQ(gold(), before);
        closeAll();
        EXPECT_EQ(gold(), before + sum);
    }
    EXPECT_EQ(errors.size(), 1u) << "an amount that can't be read";
    errors.clear();
}

}
