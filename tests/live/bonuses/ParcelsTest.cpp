// The parcel of each morning, the gift boxes that a server may have instead, and the box from the sea.
#include "app/scenes/SceneLoaderManager.h"
#include "core/json/JSONNode.h"
#include "core/log/DebugConsole.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/device/Device.h"
#include "engine/device/Prefs.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/DailyBonusModel.h"
#include "live/bonuses/DailyBonusPopup.h"
#include "live/bonuses/DoubleGiftAdvertisementAction.h"
#include "live/bonuses/GiftRewardPopup.h"
#include "live/bonuses/GiftsRedeemController.h"
#include "live/bonuses/RandomDailyBonusPopup.h"
#include "live/experience/ExperienceController.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/Visit.h"
#include "models/config/IMultiplier.h"
#include "models/config/SimpleModificationsStringParser.h"
#include "tests/support/EventPlay.h"
#include "tests/support/PlannedReminder.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// A running game at a fixed time, with helpers to move the clock, look at icons and goods, and
// take a parcel. The constructor runs frames until the BonusManager is there, at most 200 of them,
// and then lets the first windows pass.
struct Mornings : EventPlay {
    explicit Mornings(const char* time = "2027-02-01 10:00", int wonLevels = 24, int quiet = 12)
        : EventPlay({}, time, wonLevels) {
        for (int i = 0; i < 200 && !D::i<BonusManager>(); ++i) engine.frames(1);
        windows(quiet);
    }
    // Asks the manager anew at each call. The cast to a reference throws if the bonus of that name
    // is of another type.
    static DailyBonusUserData& parcels() {
        return dynamic_cast<DailyBonusModel&>(*D::i<BonusManager>()->getBonusModel("DailyBonus")).userData();
    }
    // The engine runs on for 1.5 seconds, so icons and windows can react to the new time before a
    // test looks at them. Tests that only ask the data set DateTimeProvider directly.
    void setClock(const char* time) {
        DateTimeProvider::setNow(at(time));
        engine.seconds(1.5);
    }
    static bool hasIcon(const char* name) {
        auto icon = S::di<LobbyIconContainerManager>()->getIcon(name);
        return icon && icon->node()->isActive();
    }
    // The first entry is the time until which lives are infinite, the others are amounts. The
    // order is fixed, because differences() compares entry by entry.
    static std::vector<int64_t> goods() {
        std::vector<int64_t> all{PlayerWallet::of("life")->infiniteUntil()};
        for (auto* name : {"gold", "horn", "amuletMoves", "amuletBomb", "boostHammer", "boostSwapElements"})
            all.push_back(PlayerWallet::of(name)->value());
        return all;
    }
    // Counts the kinds of goods that changed, not by how much: 30 more gold and 60 more gold both
    // give 1. Tests that must rule out a second payment also look at the row's count or at exact
    // amounts.
    static int differences(const std::vector<int64_t>& a, const std::vector<int64_t>& b) {
        int count = 0;
        for (size_t i = 0; i < a.size(); ++i) count += a[i] != b[i];
        return count;
    }
    // Raises the click on the first button it finds and stops there. Without a window or a button
    // it does nothing, so a test may tap again after the window has closed.
    static void tapTake() {
        auto popup = PopupManager::instance()->activePopup();
        for (const char* place : {"Panel/Take", "Panel/Buttons/Take"}) // the second one beside a film
            if (auto button = popup ? popup->node()->at(place) : nullptr)
                return button->get<Button>()->onClick.raise();
    }
    // The result only says whether the icon was there to begin with. Whether goods came has to be
    // checked with goods() or the count.
    bool takeParcel() {
        if (!hasIcon("DailyBonus")) return false;
        D::i<BonusManager>()->openBonusPopup("DailyBonus");
        engine.seconds(1.5);
        tapTake();
        engine.seconds(5);
        return true;
    }
};

}

TEST(DailyBonus, comesOnceAMorningAndBeginsAnewAfterAMissedDay) {
    Mornings play;               // a Monday
    Visit::instance()->allow(0); // an open window would draw the next row
    ASSERT_TRUE(play.takeParcel());
    EXPECT_FALSE(play.hasIcon("DailyBonus"));
    // The parcel was taken on Monday at 10:00, and a bonus day begins at 08:00. Tuesday 08:00
    // makes the next one available. Wednesday 07:59 still belongs to Tuesday, and a minute later a
    // whole day has been missed.
    struct {
        const char* time;
        bool isAvailable, beginsAnew;
    } cases[]{{"2027-02-01 23:59", false, false},
              {"2027-02-02 07:59", false, false},
              {"2027-02-02 08:00", true, false},
              {"2027-02-03 07:59", true, false},
              {"2027-02-03 08:00", true, true}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.time);
        play.setClock(one.time);
        EXPECT_EQ(play.hasIcon("DailyBonus"), one.isAvailable);
        EXPECT_EQ(play.parcels().isRerollRequired(), one.beginsAnew);
    }
    // Back by one minute, into Tuesday's bonus day. Having looked at 08:00 must not have ended the
    // row, so this parcel is the second.
    play.setClock("2027-02-03 07:59");
    ASSERT_TRUE(play.takeParcel());
    EXPECT_EQ(play.parcels().consecutiveTimes(), 2);
}

TEST(DailyBonus, opensByItselfAndFiveTapsPayOnce) {
    Mornings play("2027-02-02 08:01", 11, 0); // no other window is due
    Visit::instance()->allow(1);
    D::i<IPersistentPrefs>()->setInt("DailyBonusPopupShowed", 0);
    auto popups = PopupManager::instance();
    // Waits for the window in at most 40 rounds. If another one comes instead, the message of the
    // check below names it.
    for (int i = 0; i < 40 && !popups->isPopupOpenedOrOpening(); ++i) play.listen(0.5);
    play.engine.seconds(0.5);
    ASSERT_TRUE(popups->isPopupActive("DailyBonus/DailyBonus"))
        << (popups->activePopup() ? popups->activePopup()->node()->name : "none");
    play.engine.seconds(1);
    auto before = play.goods();
    int times = play.parcels().consecutiveTimes();
    // No time passes between the taps, so all five arrive before the engine runs another frame.
    for (int i = 0; i < 5; ++i) play.tapTake();
    play.engine.seconds(2.5);
    EXPECT_FALSE(popups->activePopup()) << "the island is free again";
    play.engine.seconds(2);
    // One kind of goods changed and, below, the count rose by exactly one. A second receipt would
    // show in the count even if it brought the same goods.
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_EQ(play.parcels().consecutiveTimes(), times + 1);
    EXPECT_FALSE(play.takeParcel());
}

TEST(DailyBonus, itsWindowComesOnceEachDayAlsoToWhoClosesIt) {
    Mornings play("2027-02-01 10:00", 11, 2);
    auto popups = PopupManager::instance();
    // Moves the clock, begins a new visit and counts how often the window is among those that
    // come. A result of 2 would mean that it came twice in one visit.
    auto opensAt = [&](const char* time) {
        play.setClock(time);
        Visit::instance()->begin();
        int times = 0;
        for (auto& name : play.windows(20)) times += name == "DailyBonus";
        return times;
    };
    // The window already came while the game started on Monday at 10:00, and that bonus day lasts
    // until Tuesday 08:00.
    EXPECT_EQ(opensAt("2027-02-02 07:59"), 0) << "the player has seen it";
    EXPECT_EQ(opensAt("2027-02-02 08:00"), 1);
    EXPECT_EQ(opensAt("2027-02-03 07:59"), 0);
    EXPECT_EQ(opensAt("2027-02-03 09:00"), 1);
}

// On a desktop the game may stay open over night.
TEST(DailyBonus, itsWindowComesByItselfToWhoLeftTheGameOpen) {
    Mornings play("2027-02-01 07:20");
    ASSERT_FALSE(PopupManager::instance()->activePopup());
    // 2700 frames of one second each make 45 minutes, so the clock goes from 07:20 to 08:05 and
    // passes 08:00 without a new visit.
    play.engine.frames(45 * 60, 1);
    ASSERT_TRUE(PopupManager::instance()->activePopup());
    EXPECT_EQ(PopupManager::instance()->activePopup()->node()->name, "DailyBonus");
}

// What comes from the game server, as the other device has left it.
static void takeElsewhere(const char* time, int times) {
    std::string stamp = Text::toText(at(time).time_since_epoch().count() / 1000);
    UDModifications changes;
    // Only the time of the last receipt and the count change. No goods are among the changes, so a
    // test can expect the wallet to stay as it was.
    for (auto& [pref, text] :
         std::map<std::string, std::string>{{"DailyBonusLastReceivedTimeStamp", stamp},
                                            {"DailyBonusConsecutiveTimes", Text::toText(times)}}) {
        changes.push_back(UDModification::createStringUDModification<PersistentPrefModel>(
            pref, PersistentPrefUserData::dataFieldName, text));
        // One second ahead, so that the change is newer than whatever this device wrote within the
        // current second.
        changes.back()->applyTime = TimeUtils::getUnixTimeStamp() + 1;
    }
    Player::data()->applyUDModifications(changes, {.serverSync = true, .timestampFromModification = true});
}

// In the first round the window hears of the sync and must switch its button. In the second it
// isn't told, so the tap itself has to find out that the parcel is gone. Either way no goods come
// and the count stays as the other device left it: 1, then 2.
TEST(DailyBonus, whatAnotherDeviceTakesWhileTheWindowIsOpenComesOnce) {
    Mornings play;
    for (bool isHeardInTime : {true, false}) {
        SCOPED_TRACE(isHeardInTime);
        play.setClock(isHeardInTime ? "2027-02-01 10:00" : "2027-02-02 10:00");
        D::i<BonusManager>()->openBonusPopup("DailyBonus");
        play.engine.seconds(1.5);
        auto window = PopupManager::instance()->activePopup().as<DailyBonusPopup>();
        // The parcel must still be on offer here, or a tap without effect would prove nothing.
        ASSERT_TRUE(window && window->activeButton->isActive());
        auto before = play.goods();
        // A minute before the window opened, and thus within the same bonus day.
        takeElsewhere(isHeardInTime ? "2027-02-01 09:59" : "2027-02-02 09:59", isHeardInTime ? 1 : 2);
        if (isHeardInTime) {
            Player::data()->modificationsFromServerSynced.raise(true);
            EXPECT_TRUE(window->inactiveButton->isActive());
        }
        play.tapTake();
        play.engine.seconds(2);
        EXPECT_EQ(play.goods(), before);
        EXPECT_EQ(play.parcels().consecutiveTimes(), isHeardInTime ? 1 : 2);
        PopupManager::instance()->closeActivePopup();
        play.engine.seconds(2);
    }
}

TEST(DailyBonus, aRowGoesOnAfterALookOnADeviceThatWasAwayForDays) {
    Mornings play;
    Visit::instance()->allow(0);
    ASSERT_TRUE(play.takeParcel());
    // The names of the products stand for the row: equal lists mean the same draw.
    auto names = [&] {
        std::vector<std::string> all;
        for (auto& product : play.parcels().rewards()) all.push_back(product->name());
        return all;
    };
    const auto row = names();
    play.setClock("2027-02-05 10:00");
    // The last parcel known here is that of the 1st, so on the 5th the row seems broken: the look
    // draws another one and the count is 0.
    D::i<BonusManager>()->openBonusPopup("DailyBonus");
    play.engine.seconds(1.5);
    EXPECT_EQ(play.parcels().consecutiveTimes(), 0);
    const auto next = names();
    EXPECT_NE(next, row);
    EXPECT_EQ(names(), next) << "the same at each look";
    // The news says that a fourth parcel was taken on the 4th, so no day was missed after all.
    // Count and old row must both return, which means that a mere look may not destroy the earlier
    // draw.
    takeElsewhere("2027-02-04 10:00", 4); // the server was slow
    EXPECT_EQ(play.parcels().consecutiveTimes(), 4);
    EXPECT_EQ(names(), row);
    play.setClock("2027-02-07 10:00"); // this time nobody was there
    // The parcels of the 5th and 6th were missed, so the row really is over. What is shown now
    // must be the row that the first parcel is then taken from, not one drawn again at the tap.
    const auto begun = names();
    PopupManager::instance()->closeActivePopup();
    play.engine.seconds(2);
    ASSERT_TRUE(play.takeParcel());
    EXPECT_EQ(play.parcels().consecutiveTimes(), 1);
    EXPECT_EQ(names(), begun);
}

// The last receipt lies a year in the future once the clock is right again. That day brings
// nothing more, but the next 08:00 does, where a plain comparison of times would make the player
// wait for a year.
TEST(DailyBonus, aClockThatWasAheadCostsOneMorningAtMost) {
    Mornings play("2028-02-01 10:00");
    play.takeParcel();
    play.setClock("2027-02-01 10:00");
    EXPECT_FALSE(play.hasIcon("DailyBonus"));
    play.setClock("2027-02-02 08:00");
    EXPECT_TRUE(play.hasIcon("DailyBonus"));
}

// A bonus day is that of the wall which the player has seen.
TEST(DailyBonus, neitherSummerTimeNorAFlightNorALateYearBringsOneMoreOrEndsTheRow) {
    using std::chrono::hours;
    Mornings play;
    auto prefs = D::i<IPersistentPrefs>();
    // Take the second case: 08:30 at two hours ahead of UTC is 07:30 in the new zone, before the
    // turn at 08:00. Converted like that, the parcel would belong to the day before and another
    // would be due at 08:10. The first case, converted the same way, would seem to have missed a
    // day. The last one lies beyond what 32-bit seconds can hold.
    struct {
        const char *name, *taken;
        hours zoneThen;
        const char* now;
        hours zoneNow;
        bool isAvailable;
    } cases[]{{"summer time has ended", "2027-10-30 08:30", hours(2), "2027-10-31 08:01", hours(1), true},
              {"an hour to the west", "2027-11-02 08:30", hours(2), "2027-11-02 08:10", hours(1), false},
              {"far to the west", "2027-11-04 12:00", hours(10), "2027-11-04 08:00", hours(-8), false},
              {"to the east", "2027-11-06 07:30", hours(1), "2027-11-06 10:00", hours(2), true},
              {"after January 2038", "2039-02-01 10:00", hours(0), "2039-02-01 12:00", hours(0), false}};
    for (auto& one : cases) {
        SCOPED_TRACE(one.name);
        // The zone has to be set before the receipt is written and changed only afterwards, since
        // the receipt must hold the wall time of the place where the parcel was taken.
        Device::facts().utcOffset = one.zoneThen;
        DateTimeProvider::setNow(at(one.taken));
        // With three parcels taken there is a row that could be lost, which the last check of each
        // case needs.
        prefs->setInt("DailyBonusConsecutiveTimes", 3);
        Player::data()->applyUDModifications(play.parcels().receipt());
        Device::facts().utcOffset = one.zoneNow;
        DateTimeProvider::setNow(at(one.now));
        EXPECT_EQ(play.parcels().isAvailable(), one.isAvailable);
        EXPECT_FALSE(play.parcels().isRerollRequired());
    }
}

TEST(Bonuses, whatADeviceTakesThatHasntHeardOfTheLastOneCountsOnceForEachDay) {
    Mornings play("2027-02-25 10:00");
    Visit::instance()->allow(0);
    auto prefs = D::i<PersistentPrefsManager>();
    // Draws the row before its prefs are copied below, so both devices offer the same parcels.
    play.parcels().prepareRewards();
    D::i<GameParameters>()->change("gifts",
                                   JSONNode::parse(R"({"cooldown": 28800, "rewards": ["gift_gold"]})"));
    for (const char* kind : {"DailyBonus", "gift"}) {
        SCOPED_TRACE(kind);
        play.setClock("2027-02-25 10:00");
        // What the device knew before anything was taken. Putting it back later makes a device
        // that hasn't heard of the last receipt, while the wallet keeps what it was given.
        const auto unheard = prefs->withPrefix(kind);
        auto bringsGoods = [&] {
            auto values = prefs->withPrefix(kind);
            // A pref that has come since then can't be taken from the copy, so it is emptied
            // instead.
            for (auto& [name, value] : values) value = unheard.contains(name) ? unheard.at(name) : "";
            prefs->set(values);
            play.engine.seconds(1.5);
            EXPECT_TRUE(play.hasIcon(kind));
            auto before = play.goods();
            S::di<LobbyIconContainerManager>()->getIcon(kind)->onButtonClick();
            play.engine.seconds(2);
            play.tapTake();
            play.engine.seconds(5);
            EXPECT_FALSE(play.hasIcon(kind));
            // The icon shows and the tap goes through each time, so only the goods tell whether
            // the claim counted.
            return play.goods() != before;
        };
        EXPECT_TRUE(bringsGoods());
        EXPECT_FALSE(bringsGoods()) << "it is the same one";
        // The old prefs return once more, but on the next day it is a new parcel or box, so it
        // pays.
        play.setClock("2027-02-26 10:00");
        EXPECT_TRUE(bringsGoods());
    }
}

// Of two devices one may have an older game, which calls a parcel by the one of the day before.
TEST(DailyBonus, whoComesEachDayGetsOneOnANewerAndAnOlderGame) {
    Mornings play;
    ASSERT_TRUE(play.takeParcel());
    std::string last = Text::toText(play.parcels().lastTimeStamp());
    play.setClock("2027-02-02 10:00");
    // One parcel has been taken, so index 1 is the second in the row.
    auto next = play.parcels().rewards().at(1);
    // The mark holds the stamp of the parcel before and the name of the product, not today's date.
    // Its text must stay exactly like this, or two devices would use different marks for the same
    // parcel.
    EXPECT_EQ(play.parcels().claim(*next).mark, "parcel." + last + "." + next->name());
}

TEST(DailyBonus, bringsWhatItsWindowShowsAlsoWhenGoldenHoursEndMeanwhile) {
    struct Twice : IMultiplier {
        int getByName(const std::string&) const override { return 2; }
    };
    Mornings play;
    D::i<IPersistentPrefs>()->setString("DailyBonusSelectedRewardGroup", "legacy");
    // One index for each of the seven days. A fixed draw makes the amount known: 35 gold for the
    // first day.
    D::i<IPersistentPrefs>()->setString("DailyBonusSelectedRewards", "0,0,0,0,0,0,0"); // gold first
    int before = PlayerWallet::of("gold")->value();
    ComponentProvider::registerComponent<IMultiplier>(std::make_shared<Twice>());
    D::i<BonusManager>()->openBonusPopup("DailyBonus");
    play.engine.seconds(1.5);
    // The multiplier ends after the window has opened and before the tap. The 35 gold must still
    // come as 70, so the amount counts as it was when shown.
    ComponentProvider::registerComponent<IMultiplier>(nullptr);
    play.tapTake();
    play.engine.seconds(5);
    EXPECT_EQ(PlayerWallet::of("gold")->value(), before + 2 * 35);
}

TEST(DailyBonus, aStoredDrawThatFitsNoRowIsDrawnAnew) {
    Mornings play;
    auto prefs = D::i<IPersistentPrefs>();
    // An index below zero, one that is too high, too few days, and no numbers at all. Reading such
    // a draw gives an empty row, and prepareRewards() replaces it with seven parcels.
    for (auto* stored : {"0,-1,0,0,0,0,0", "0,0,0,0,0,0,9", "0,1", "none"}) {
        SCOPED_TRACE(stored);
        prefs->setString("DailyBonusSelectedRewards", stored);
        EXPECT_TRUE(play.parcels().rewards().empty());
        play.parcels().prepareRewards();
        EXPECT_EQ(play.parcels().rewards().size(), 7u);
    }
}

// In gold at shop prices.
static int worth(const ProductModel& product) {
    // A good without a price makes at() throw, so a new kind of reward can't slip through
    // uncounted. Life is worth 30 whatever its amount: a parcel with one horn is worth 40, one
    // with life 30.
    static const std::map<std::string, int> prices{{"gold", 1},        {"boostHammer", 30},
                                                   {"horn", 40},       {"amuletMoves", 40},
                                                   {"amuletBomb", 40}, {"boostSwapElements", 30}};
    int sum = 0;
    for (auto& one : product.modifications())
        sum += one->model_name_id == "life" ? 30 : prices.at(one->model_name_id) * int(*one->change.delta);
    return sum;
}

// Plays 84 days with a visit every day, every third day and once a week, which makes 84, 28 and 12
// visits. Only the clock is moved and no frames run.
TEST(DailyBonus, whoComesSeldomGetsAsMuchInAVisit) {
    Mornings play;
    auto& parcels = play.parcels();
    auto player = Player::data();
    std::vector<double> ofAVisit;
    int year = 2028;
    for (int step : {1, 3, 7}) {
        int sum = 0, visits = 0;
        // Each round begins in a later year, so the clock never goes back and the row of the round
        // before has ended.
        auto begin = at((Text::toText(year++) + "-02-01 10:00").c_str());
        for (int day = 0; day < 84; day += step, ++visits) {
            DateTimeProvider::setNow(begin + std::chrono::days(day));
            ASSERT_TRUE(parcels.isAvailable());
            // Has to come before the reward is read: after a missed day it begins a new row, and
            // the count that serves as index below goes with it.
            parcels.prepareRewards();
            int value = worth(*parcels.rewards().at(size_t(parcels.consecutiveTimes())));
            EXPECT_GE(value, 30);
            EXPECT_LE(value, 40);
            sum += value;
            player->applyUDModifications(parcels.receipt());
            ASSERT_FALSE(parcels.isAvailable());
        }
        ofAVisit.push_back(double(sum) / visits);
    }
    auto [least, most] = std::ranges::minmax(ofAVisit);
    // Single parcels may lie between 30 and 40, but the averages must be closer: if the least is
    // 33, the most has to stay below 36.3.
    EXPECT_LT(most, least * 1.1);
}

TEST(GiftsRedeemController, aBoxLiesThereEveryEightHoursAndIsPaidOnce) {
    Mornings play;
    auto popups = PopupManager::instance();
    ASSERT_TRUE(play.hasIcon("gift"));
    auto before = play.goods();
    S::di<LobbyIconContainerManager>()->getIcon("gift")->onButtonClick();
    play.engine.seconds(0.5);
    auto box = popups->activePopup();
    ASSERT_TRUE(box);
    // The first close doesn't end the window but opens the box, so the window must still be there
    // a second later.
    box->onCloseButton();
    play.engine.seconds(1);
    ASSERT_TRUE(popups->activePopup()) << "it has to open first";
    // Five more while the box is giving its goods. They must neither stop the payment nor repeat
    // it.
    for (int i = 0; i < 5; ++i) box->onCloseButton();
    play.engine.seconds(3);
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_FALSE(play.hasIcon("gift"));
    // The reminder is planned for the end of the wait, eight hours or 480 minutes after the box.
    EXPECT_EQ(minutesUntilReminder("box"), 8 * 60);
    play.setClock("2027-02-01 17:59");
    EXPECT_FALSE(play.hasIcon("gift"));
    // The box was taken some seconds after 10:00, so exactly 18:00 would be too early.
    play.setClock("2027-02-01 18:02");
    EXPECT_TRUE(play.hasIcon("gift"));

    before = play.goods();
    S::di<LobbyIconContainerManager>()->getIcon("gift")->onButtonClick();
    play.engine.seconds(0.5);
    // The window goes away with its scene before the box has been emptied. The goods must come all
    // the same, once, and the next wait begins.
    SceneLoaderManager::instance()->loadScene("Lobby"); // while it opens
    play.engine.seconds(6);
    breakOffTalk();
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_FALSE(GiftsRedeemController::isReady());

    // The clock goes back by a year. The player waits eight hours from the new time, until 18:02,
    // and not until the stored time comes round again.
    play.setClock("2026-02-01 10:00");
    EXPECT_FALSE(GiftsRedeemController::isReady());
    play.setClock("2026-02-01 18:02");
    EXPECT_TRUE(GiftsRedeemController::isReady()) << "though the last one lay in the future";
}

// Three gift boxes, in place of the parcels.
struct GiftBoxes : Mornings {
    // Changes the settings of a game that is already running, and RandomDailyBonus is then the
    // only bonus in them. Each group offers 30 gold, one piece of its own good, or two pieces at
    // double weight. With groups = 1 only boostHammer is left.
    explicit GiftBoxes(int groups = 3) {
        std::string all;
        for (std::string good : {"boostHammer", "horn", "amuletBomb"}) {
            if (groups-- <= 0) break;
            all += all.empty() ? "" : ",";
            all += R"({"rewards": [{"weight": 1, "reward": ["gold=30"]}, {"weight": 1, "reward": [")" + good +
                   R"(=1"]}, {"weight": 2, "reward": [")" + good + R"(=2"]}]})";
        }
        D::i<GameParameters>()->change(
            "bonuses", JSONNode::parse(R"({"bonusModels": [{"type": "RandomDailyBonus", "parameters": {
                                           "resetHour": 8, "availableFromLevel": 11, "rewardGroups": [)" +
                                       all + "]}}]}"));
    }
    static RandomDailyBonusUserData& boxes() {
        return dynamic_cast<RandomDailyBonusModel&>(*D::i<BonusManager>()->getBonusModel("RandomDailyBonus"))
            .userData();
    }
};

TEST(RandomDailyBonus, whoMakesNoProgressDrawsFromBetterRewardsAfterFiveDays) {
    GiftBoxes play;
    // Draws once and says which group the draw came from. The drawn reward and the two remaining
    // ones are all three of a group, so without gold a single good is left, and it names the
    // group. Clearing the saved reward at the end lets the next call draw anew.
    auto other = [&](int draw) {
        auto& drawn = play.boxes().rollNewReward();
        EXPECT_EQ(play.boxes().rollNewReward().product, drawn.product) << "the same one until it is taken";
        std::set<std::string> goods;
        for (auto& product : play.boxes().remainingRewards())
            goods.insert(product->modifications()[0]->model_name_id);
        EXPECT_EQ(play.boxes().remainingRewards().size(), 2u) << draw;
        goods.insert(drawn.product->modifications()[0]->model_name_id);
        goods.erase("gold");
        RandomDailyBonusUserData::clearSavedReward();
        return *goods.begin();
    };
    // Draws 1 to 4 come from the first group, 5 to 9 from the second, and from 10 on from the
    // third, which stays since none follows.
    for (int draw = 1; draw <= 11; ++draw)
        EXPECT_EQ(other(draw), draw < 5 ? "boostHammer" : draw < 10 ? "horn" : "amuletBomb") << draw;
    // The counter stands at 11 but belongs to another level, so it no longer counts and draws
    // begin at the first group.
    D::i<IPersistentPrefs>()->setString("RandomDailyBonusLastUserLevelAndCounter", "24,11"); // a level ago
    EXPECT_EQ(other(12), "boostHammer");
    // There are three groups of three rewards, so indices end at 2: one below zero, a group too
    // high, a reward too high, and no numbers. Each must lead to a new draw and not to an empty
    // one.
    for (auto* stored : {"0,-1", "7,0", "0,3", "none"}) {
        SCOPED_TRACE(stored);
        Prefs::setText("RandomDailyBonusSavedReward", stored);
        EXPECT_TRUE(play.boxes().rollNewReward().product);
    }
}

TEST(RandomDailyBonus, theWayBackOpensTheSecondBoxAndTakesIt) {
    GiftBoxes play(1);
    EXPECT_FALSE(play.hasIcon("RandomDailyBonus")) << "it waits for its window";
    auto before = play.goods();
    D::i<BonusManager>()->openBonusPopup("RandomDailyBonus");
    play.engine.seconds(1);
    auto popup = PopupManager::instance()->activePopup().as<RandomDailyBonusPopup>();
    ASSERT_TRUE(popup);
    // The way back chooses the second box, index 1. The click on the first box below comes too
    // late and must not change that choice.
    popup->onCloseButton();
    play.engine.seconds(1.2);
    popup->rewardViews[0]->click();
    EXPECT_TRUE(popup->rewardViews[1]->giftBox->gifts->node()->isActive());
    // The box is open but its goods are still to come, so payment happens once and at the end.
    EXPECT_EQ(play.goods(), before);
    play.engine.seconds(1.2); // 0.5 + 0.6 + 1 since the beginning
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_FALSE(D::i<BonusManager>()->isReadyToTake("RandomDailyBonus"));
}

TEST(RandomDailyBonus, whoLeavesTheBoxesClosedFindsAnIcon) {
    GiftBoxes play(1);
    D::i<BonusManager>()->openBonusPopup("RandomDailyBonus");
    play.engine.seconds(1);
    // Closes the window directly and not by onCloseButton(), which would have chosen a box. The
    // bonus is still due, and now the icon offers it.
    PopupManager::instance()->activePopup()->closePopup();
    play.engine.seconds(2);
    EXPECT_TRUE(play.hasIcon("RandomDailyBonus"));
}

static Ref<GiftRewardPopup> openBox(GiftBoxes& play, const std::shared_ptr<ProductModel>& pack) {
    auto popups = PopupManager::instance();
    // The pack is captured by reference, so the caller must keep it until the window has opened.
    // The inner function returns no changes of its own, so only the goods of the pack reach the
    // player.
    popups->openPopup("Gifts/GiftReward", {.opened = [&](const Ref<Popup>& popup) {
                          popup.as<GiftRewardPopup>()->initProductModel(pack,
                                                                        [] { return UDModifications(); });
                      }});
    play.engine.seconds(2);
    return popups->activePopup().as<GiftRewardPopup>();
}

// As a film would, which comes with adverts.
TEST(Bonuses, canBeDoubledOnce) {
    GiftBoxes play(1);
    auto pack = std::make_shared<ProductModel>(-1, "pack");
    auto goods = SimpleModificationsStringParser::parseString("gold=100, life=1");
    // This sets the horns to 7 and doesn't add 7. Doubling must leave such a value alone, while
    // gold goes from 100 to 200 and life from 1 to 2.
    goods.push_back(UDModification::createUDModification<ResourceModel>("horn", "count", {.value = 7}));
    pack->setModifications(goods);
    // Takes three lives away first, so that there is room for the two that come.
    PlayerWallet::add("life", -3);
    int gold = PlayerWallet::of("gold")->value(), lives = PlayerWallet::of("life")->value();
    auto box = openBox(play, pack);
    ASSERT_TRUE(box);
    // The second call must change nothing, or 400 gold would come.
    for (int i = 0; i < 2; ++i) box->doubleReward();
    box->receiveReward();
    play.engine.seconds(3);
    EXPECT_EQ(PlayerWallet::of("gold")->value(), gold + 200);
    EXPECT_EQ(PlayerWallet::of("life")->value(), lives + 2);
    EXPECT_EQ(PlayerWallet::of("horn")->value(), 7);
}

TEST(Bonuses, aFilmThatIsTouchedTogetherWithTakeBringsThemOnceMore) {
    GiftBoxes play(1);
    auto pack = std::make_shared<ProductModel>(-1, "pack");
    pack->setModifications(SimpleModificationsStringParser::parseString("gold=100"));
    int gold = PlayerWallet::of("gold")->value();
    auto box = openBox(play, pack);
    ASSERT_TRUE(box);
    box->receiveReward();
    // The reward has been taken already when the film pays. The action may be inactive by then, so
    // the search includes inactive nodes. The film adds the 100 gold once more, which makes 200 in
    // all.
    box->node()->allInChildren<DoubleGiftAdvertisementAction>(Inactive::Include).at(0)->payment()();
    play.engine.seconds(3);
    EXPECT_EQ(PlayerWallet::of("gold")->value(), gold + 200);
}

TEST(DailyBonus, aWindowOfItsOwnMayGiveAParcelInstead) {
    Mornings play;
    auto manager = D::i<BonusManager>();
    auto before = play.goods();
    manager->openBonusPopup("DailyBonus");
    play.engine.seconds(1);
    auto popups = PopupManager::instance();
    // The parcel now hands over to a window that can't be opened. As nothing is given, the bonus
    // must remain due.
    for (auto& parcel : popups->activePopup()->node()->allInChildren<DailyBonusRewardView>())
        parcel->rewardPopupPath = "OtherParcels";
    play.tapTake();
    play.engine.seconds(2);
    EXPECT_EQ(play.goods(), before);
    EXPECT_TRUE(manager->isReadyToTake("DailyBonus")) << "there is no such window";
}

TEST(DailyBonus, theWindowShowsTheNextParcelWhenItsTimeHasCome) {
    Mornings play("2027-02-01 10:00");
    ASSERT_TRUE(play.takeParcel());
    play.setClock("2027-02-02 07:59");
    D::i<BonusManager>()->openBonusPopup("DailyBonus");
    play.engine.seconds(1);
    auto window = PopupManager::instance()->activePopup().as<DailyBonusPopup>();
    ASSERT_TRUE(window);
    EXPECT_FALSE(window->activeButton->isActive());
    EXPECT_TRUE(window->inactiveButton->isActive());
    // Carries the clock from 07:59 past 08:00 with the window open. The button must change by
    // itself, and the tap then brings the second parcel.
    play.engine.seconds(61);
    EXPECT_TRUE(window->activeButton->isActive());
    play.tapTake();
    play.engine.seconds(2);
    EXPECT_EQ(play.parcels().consecutiveTimes(), 2);
}

// What can't be given is left out, the log says so once, and the rest works.
TEST(Bonuses, aServersMistakesSpoilNothingElse) {
    Mornings play;
    int errors = 0;
    Action<std::string, std::string, LogType> count = [&](const std::string&, const std::string&,
                                                          LogType type) {
        errors += type == LogType::Error || type == LogType::Exception;
    };
    for (auto* log : {&DebugConsole::logMessageReceivedThreaded, &Log::received}) log->add(count);
    // Changes one setting, lets the game run for five seconds and returns the errors logged
    // meanwhile, with the counter back at 0. A mistake that is reported again each frame would
    // show as a higher number.
    auto change = [&](const char* name, const char* value) {
        D::i<GameParameters>()->change(name, JSONNode::parse(value));
        play.engine.seconds(5);
        return std::exchange(errors, 0);
    };
    EXPECT_EQ(change("gifts", R"({"cooldown": 28800, "rewards": ["gift_good", "gift_gold", "gift_gold"]})"),
              1);
    EXPECT_TRUE(play.hasIcon("gift"));
    EXPECT_EQ(change("gifts", R"({"cooldown": 28800, "rewards": ["gift_godl", "gift_gold"]})"), 1);
    EXPECT_FALSE(play.hasIcon("gift"));
    EXPECT_EQ(
        change("bonuses",
               R"({"bonusModels": [{"type": "Boons"}, {"type": "DailyBonus", "parameters": {"rewardGroups": [
                         {"name": "one", "rewards": [["gold=30", "golt=30"], ["30 gold", "horn=1"]]},
                         {"name": "two", "rewards": [["gold=30"]]}]}}]})"),
        4);
    // The parcels that could be read must still work beside those that were left out.
    ASSERT_TRUE(play.takeParcel());
    EXPECT_EQ(change("exp", R"({"expToLvl": [10, 0]})"), 1);
    EXPECT_FALSE(D::i<ExperienceController>()->isLvlUpAvailable());
    // The handler refers to a local counter, so it has to leave both logs before the test ends.
    for (auto* log : {&DebugConsole::logMessageReceivedThreaded, &Log::received}) log->remove(count);
}

}
