/*
 * Checks when the rating question is due and what is written down once the player has answered it.
 * The helpers put a record as JSON text into the persistent prefs and read it back, so a test can
 * give the player whatever past it needs. The first test asks only for the condition of the
 * scenario item; the second executes the item, goes through the popup by its buttons and then
 * reads the record.
 */
#include "core/eventbus/GameEvents.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/Player.h"
#include "lobby/scenarios/RatePopupScenarioItem.h"
#include "lobby/scenarios/RateUsPopup.h"
#include "lobby/scenarios/Visit.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/Match3LevelManager.h"
#include "tests/lobby/IslandTest.h"
#include "ui/Events.h"
#include "ui/popups/PopupManager.h"

namespace game {

class RatingTest : public IslandTest {
protected:
    // Wins the last available level again and again until the user's level is the wanted one. It
    // can only raise the level, and does nothing if that is already reached.
    void reachLevel(int level) {
        auto levels =
            std::dynamic_pointer_cast<Match3LevelManager>(D::i<AbstractGEManager>()->getLevelManager());
        while (levels->getUserLevel() < level) {
            Player::data()->applyUDModifications(LvlUserData::createLvlStateModification(
                levels->getLastAvailableLevel()->id, LvlUserData::LVL_STATE_COMPLETED));
            game->frames(2);
        }
    }
    static void remember(const std::string& record) {
        D::i<PersistentPrefsManager>()->set(RateRecord::prefsKey, record);
    }
    static JSONNode record() { return D::i<PersistentPrefsManager>()->getJSON(RateRecord::prefsKey); }
    static bool isDue() { return S::di<RatePopupScenarioItem>()->checkCondition(); }
};

TEST_F(RatingTest, whenThePlayerIsAsked) {
    Visit::instance()->allow(0); // the question itself stays away
    reachLevel(11);
    EXPECT_FALSE(isDue()) << "too early";
    reachLevel(12);
    EXPECT_FALSE(isDue()) << "just after the start";
    // Level 12 alone isn't enough: the condition turns true only after this event has been heard.
    notify(PopupClosed{{"CompleteLocationPopup", ""}});
    game->frames(2);
    EXPECT_TRUE(isDue()) << "the first time, after the card of a day";
    struct Case {
        int daysAgo, stars, quests;
        bool isDue;
    };
    // Without stars, three days and nine quests are enough, but eight quests aren't. After three
    // stars six days are too few and eight suffice. After four stars even 100 days and 99 quests
    // bring no question.
    for (auto& now : {Case{1, 0, 9, false}, Case{3, 0, 9, true}, Case{3, 0, 8, false}, Case{6, 3, 9, false},
                      Case{8, 3, 9, true}, Case{100, 4, 99, false}}) {
        JSONClass record;
        // The extra minute puts the last question clearly beyond the full days, so that no case
        // sits right on a limit.
        record.add(RateRecord::showTime, toText(DateTimeProvider::now() - std::chrono::days(now.daysAgo) -
                                                std::chrono::minutes(1)));
        RateRecord::setNumber(record, RateRecord::lastStars, now.stars);
        RateRecord::setNumber(record, RateRecord::questsPassed, now.quests);
        remember(record.toString());
        EXPECT_EQ(isDue(), now.isDue) << record.toString();
    }
    remember(R"({"RateLastRatePopupShowTime":"soon"})");
    EXPECT_TRUE(isDue()) << "an unreadable date is none";
    // Nothing but the refusal is in this record, so it alone must hold the question back.
    remember(R"({"RateNeverAsk":"1"})");
    EXPECT_FALSE(isDue());
}

TEST_F(RatingTest, whatThePlayerSaysIsRemembered) {
    auto item = S::di<RatePopupScenarioItem>();
    CustomBuildSettings::instance()->supportAddress = "help@game.example";
    // With five earlier questions on record the button for never asking again is shown; this
    // execution makes them six.
    remember(R"({"RateShoWCount":"5"})");
    item->execute();
    game->seconds(1);
    auto popup = PopupManager::instance()->activePopup().as<RateUsPopup>();
    ASSERT_TRUE(popup);
    EXPECT_TRUE(popup->neverAskButton->isActive());
    // Buttons count from 0, so this is the second one, and two stars are recorded below.
    popup->buttons[1]->onClick.raise();
    EXPECT_TRUE(popup->helpUsButtons[0]->isActive());
    popup->onRateButton();
    game->seconds(2);
    EXPECT_TRUE(PopupManager::instance()->isPopupActive("RatingFeedback/RatingFeedback"));
    EXPECT_EQ(RateRecord::number(record(), RateRecord::lastStars), 2);
    EXPECT_EQ(RateRecord::number(record(), RateRecord::showCount), 6);
}

}
