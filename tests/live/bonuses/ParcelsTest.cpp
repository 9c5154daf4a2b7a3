// The parcel of each morning and the box from the sea, in the game as it ships.
#include "app/scenes/SceneLoaderManager.h"
#include "core/json/JSONNode.h"
#include "core/ports/IPersistentPrefs.h"
#include "engine/base/Files.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/DailyBonusModel.h"
#include "live/bonuses/GiftsRedeemController.h"
#include "lobby/flow/panels/LobbyIconContainerManager.h"
#include "tests/support/EventPlay.h"
#include "tests/support/FaultyDisk.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

namespace {

struct Mornings : EventPlay {
    explicit Mornings(const char* time = "2027-02-01 10:00", int wonLevels = 24, int quiet = 12,
                      const std::filesystem::path& folder = {})
        : EventPlay(folder, time, wonLevels) {
        for (int i = 0; i < 200 && !D::i<BonusManager>(); ++i) engine.frames(1);
        windows(quiet);
    }
    static DailyBonusUserData& parcels() {
        return dynamic_cast<DailyBonusModel&>(*D::i<BonusManager>()->getBonusModel("DailyBonus")).userData();
    }
    void setClock(const char* time) {
        DateTimeProvider::setNow(at(time));
        engine.seconds(1.5);
    }
    static bool hasIcon(const char* name) {
        auto icon = S::di<LobbyIconContainerManager>()->getIcon(name);
        return icon && icon->node()->isActive();
    }
    static std::vector<int64_t> goods() {
        std::vector<int64_t> all{PlayerWallet::of("life")->infiniteUntil()};
        for (auto* name : {"gold", "horn", "amuletMoves", "amuletBomb", "boostHammer", "boostSwapElements"})
            all.push_back(PlayerWallet::of(name)->value());
        return all;
    }
    static int differences(const std::vector<int64_t>& a, const std::vector<int64_t>& b) {
        int count = 0;
        for (size_t i = 0; i < a.size(); ++i) count += a[i] != b[i];
        return count;
    }
    static void tapTake() {
        if (auto popup = PopupManager::instance()->activePopup())
            popup->node()->at("Panel/Take")->get<Button>()->onClick.raise();
    }
    bool takeParcel() {
        if (!hasIcon("DailyBonus")) return false;
        D::i<BonusManager>()->openBonusPopup("DailyBonus");
        engine.seconds(1.5);
        tapTake();
        engine.seconds(3);
        return true;
    }
};

}

TEST(DailyBonus, comesOnceAMorningAndBeginsAnewAfterAMissedDay) {
    Mornings play; // a Monday
    ASSERT_TRUE(play.takeParcel());
    EXPECT_FALSE(play.hasIcon("DailyBonus"));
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
    play.setClock("2027-02-03 07:59");
    ASSERT_TRUE(play.takeParcel());
    EXPECT_EQ(play.parcels().consecutiveTimes(), 2);
}

TEST(DailyBonus, opensByItselfAndFiveTapsPayOnce) {
    Mornings play("2027-02-02 08:01", 11, 0); // no other window is due
    D::i<IPersistentPrefs>()->setInt("DailyBonusPopupShowed", 0);
    auto popups = PopupManager::instance();
    for (int i = 0; i < 40 && !popups->isPopupOpenedOrOpening(); ++i) play.listen(0.5);
    play.engine.seconds(0.5);
    ASSERT_TRUE(popups->isPopupActive("DailyBonus/DailyBonus"));
    play.engine.seconds(1);
    auto before = play.goods();
    int times = play.parcels().consecutiveTimes();
    for (int i = 0; i < 5; ++i) play.tapTake();
    play.engine.seconds(1.2);
    EXPECT_FALSE(popups->activePopup()) << "the island is free again";
    play.engine.seconds(2);
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_EQ(play.parcels().consecutiveTimes(), times + 1);
    EXPECT_FALSE(play.takeParcel());
}

TEST(DailyBonus, aClockThatWasAheadCostsOneMorningAtMost) {
    Mornings play("2028-02-01 10:00");
    play.takeParcel();
    play.setClock("2027-02-01 10:00");
    EXPECT_FALSE(play.hasIcon("DailyBonus"));
    play.setClock("2027-02-02 08:00");
    EXPECT_TRUE(play.hasIcon("DailyBonus"));
}

TEST(DailyBonus, aStoredDrawThatFitsNoRowIsDrawnAnew) {
    Mornings play;
    auto prefs = D::i<IPersistentPrefs>();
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
    static const std::map<std::string, int> prices{{"gold", 1},        {"boostHammer", 30},
                                                   {"horn", 40},       {"amuletMoves", 40},
                                                   {"amuletBomb", 40}, {"boostSwapElements", 30}};
    int sum = 0;
    for (auto& one : product.modifications())
        sum += one->model_name_id == "life" ? 30 : prices.at(one->model_name_id) * int(*one->change.delta);
    return sum;
}

TEST(DailyBonus, whoComesSeldomGetsAsMuchInAVisit) {
    Mornings play;
    auto& parcels = play.parcels();
    auto player = D::i<AbstractGEManager>()->getUserDataManager();
    std::vector<double> ofAVisit;
    int year = 2028;
    for (int step : {1, 3, 7}) {
        int sum = 0, visits = 0;
        auto begin = at((Text::toText(year++) + "-02-01 10:00").c_str());
        for (int day = 0; day < 84; day += step, ++visits) {
            DateTimeProvider::setNow(begin + std::chrono::days(day));
            ASSERT_TRUE(parcels.isAvailable());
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
    EXPECT_LT(most, least * 1.1);
}

// What a start after an end at any moment would find.
TEST(DailyBonus, goodsAndWhatRemembersThemAreSavedTogether) {
    auto folder = std::filesystem::path(testing::TempDir()) / ("parcels-" + std::to_string(getpid()));
    {
        Mornings play("2027-02-01 10:00", 24, 12, folder);
        auto save = [&] {
            bool isSaved = false;
            D::i<AbstractGEManager>()->getUserDataManager()->whenSaved([&] { isSaved = true; });
            while (!isSaved) play.engine.frames(1);
        };
        save();
        std::set<std::pair<std::string, std::string>> states; // goods, and the marks
        auto keep = [&] {
            auto text = Files::read(folder / "ud.json");
            if (!text) return;
            JSONNode saved = JSONNode::parse(*text), prefs = saved["PersistentPrefsUD"];
            states.emplace(saved["resources"].toString(),
                           prefs["DailyBonusLastReceivedTimeStamp"].toString() +
                               prefs["DailyBonusConsecutiveTimes"].toString() +
                               prefs["giftLastRedeedTime"].toString());
        };
        D::i<BonusManager>()->openBonusPopup("DailyBonus");
        play.engine.seconds(1.5);
        save();
        keep();
        FaultyDisk::watch(folder);
        FaultyDisk::beforeCall = keep;
        play.tapTake();
        play.engine.seconds(3);
        save();
        S::di<LobbyIconContainerManager>()->getIcon("gift")->onButtonClick();
        play.engine.seconds(2);
        play.tapTake();
        play.engine.seconds(3);
        save();
        FaultyDisk::beforeCall = {};
        keep();
        EXPECT_EQ(states.size(), 3u) << "before, with the parcel, and with the box";
    }
    std::filesystem::remove_all(folder);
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
    box->onCloseButton();
    play.engine.seconds(1);
    ASSERT_TRUE(popups->activePopup()) << "it has to open first";
    for (int i = 0; i < 5; ++i) box->onCloseButton();
    play.engine.seconds(3);
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_FALSE(play.hasIcon("gift"));
    play.setClock("2027-02-01 17:59");
    EXPECT_FALSE(play.hasIcon("gift"));
    play.setClock("2027-02-01 18:02");
    EXPECT_TRUE(play.hasIcon("gift"));

    before = play.goods();
    S::di<LobbyIconContainerManager>()->getIcon("gift")->onButtonClick();
    play.engine.seconds(0.5);
    SceneLoaderManager::instance()->loadScene("Lobby"); // while it opens
    play.engine.seconds(6);
    breakOffTalk();
    EXPECT_EQ(play.differences(before, play.goods()), 1);
    EXPECT_FALSE(GiftsRedeemController::isReady());

    play.setClock("2026-02-01 10:00");
    EXPECT_FALSE(GiftsRedeemController::isReady());
    play.setClock("2026-02-01 18:02");
    EXPECT_TRUE(GiftsRedeemController::isReady()) << "though the last one lay in the future";
}

}
