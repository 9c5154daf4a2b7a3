// Whatever happens while something is given, be it a fast finger, the way back, another scene or a window that doesn't come:
// the player has it exactly when it isn't due any more.
#include "app/scenes/SceneLoaderManager.h"
#include "core/json/JSONNode.h"
#include "data/parameters/GameParameters.h"
#include "engine/ui/Button.h"
#include "goods/claims/PlayerWallet.h"
#include "live/bonuses/BonusManager.h"
#include "live/bonuses/GiftsRedeemController.h"
#include "live/bonuses/RandomDailyBonusPopup.h"
#include "live/experience/ExperienceController.h"
#include "tests/support/EventPlay.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

namespace {

// One group with three different goods, each of which Goods counts, so any draw shows up as a
// gain.
constexpr const char* giftBoxes =
    R"({"bonusModels": [{"type": "RandomDailyBonus", "parameters": {"resetHour": 8, "availableFromLevel": 11,
        "rewardGroups": [{"rewards": [{"weight": 1, "reward": ["gold=35"]}, {"weight": 1, "reward": ["boostHammer=1"]},
                                      {"weight": 2, "reward": ["horn=1"]}]}]}}]})";

Ref<Popup> popup() { return PopupManager::instance()->activePopup(); }
// Looks for the window anew at each call and does nothing without it, so taps can go on after it
// has closed.
void press(const char* button) {
    if (auto node = popup() ? popup()->node()->at(button) : nullptr) node->get<Button>()->onClick.raise();
}

// One way to get something: whether it is due, how its window opens and how it is taken. An empty
// prepare means that the passing of time is enough to make it due again.
struct Kind {
    const char* name;
    std::function<bool()> isDue;
    std::function<void()> open, take;
    std::function<void()> prepare = {}; // so that it is due again
};

// A snapshot of the wallet at the moment it is made. Amounts are added up into one number, which
// is enough because the test only asks whether something was gained; infinite lives are a time and
// are compared apart.
struct Goods {
    int things = 0;
    int64_t lives = PlayerWallet::of("life")->infiniteUntil();

    Goods() {
        for (auto* name :
             {"gold", "horn", "amuletMoves", "amuletBomb", "boostHammer", "boostSwapElements", "boostCross"})
            things += PlayerWallet::of(name)->value();
    }
    bool isMoreThan(const Goods& other) const { return things > other.things || lives > other.lives; }
};

}

// Plays five disturbances on four kinds of reward, each pair on a day of its own. Afterwards the
// reward must be either due or in the wallet, never both and never neither.
TEST(RewardsInATangle, areThereExactlyWhenTheyAreNotDueAnyMore) {
    EventPlay play({}, "2027-02-01 10:00", 52);
    play.windows(12);
    // Kept before the gift boxes replace these settings, so that the parcels can be put back for
    // their turn in each round.
    auto shipped = D::i<GameParameters>()->data().toJson("bonuses");
    // The functions inside copy what they use, because they are called long after this one has
    // returned.
    auto bonusOf = [&](const char* name, const char* open, const char* take, const JSONNode& parameters) {
        return Kind{name, [=] { return D::i<BonusManager>()->isReadyToTake(name); },
                    [=] { D::i<BonusManager>()->openBonusPopup(name); },
                    [=] {
                        press(open);
                        press(take);
                    },
                    [=] { D::i<GameParameters>()->change("bonuses", parameters); }};
    };
    auto ranks = D::i<ExperienceController>();
    const Kind kinds[] = {
        bonusOf("DailyBonus", "Panel/Take", "Panel/Take", shipped),
        bonusOf("RandomDailyBonus", "Panel/Left", "Panel/Take", JSONNode::parse(giftBoxes)),
        {"box", [] { return GiftsRedeemController::isReady(); },
         [] { Scenes::find<GiftsRedeemController>()->openGiftPopup(); }, [] { press("Panel/Buttons/Take"); }},
        {"rank", [=] { return ranks->isLvlUpAvailable(); }, [=] { ranks->giveRewards(); },
         [] { press("Panel/Take"); },
         [=] { ranks->addExperience(std::max(0, ranks->nearestProgress() - ranks->localCount())); }},
    };
    const struct {
        const char* name;
        std::function<void(const Kind&)> happens;
        // In the order of the kinds above: parcel, boxes, box, rank. The way back, for example,
        // leaves only the parcel untaken.
        bool isTaken[std::size(kinds)];
    } tangles[] = {
        {"many taps",
         [&](auto& kind) {
             for (int i = 0; i < 8; ++i, play.engine.seconds(0.4)) kind.take();
         },
         {true, true, true, true}},
        {"the way back",
         [&](auto&) {
             for (int i = 0; i < 8; ++i, play.engine.seconds(0.4))
                 if (popup()) popup()->onCloseButton();
         },
         {false, true, true, true}},
        {"another scene",
         [&](auto&) { SceneLoaderManager::instance()->loadScene("Lobby"); },
         {false, false, true, true}},
        {"another scene after the tap",
         [&](auto& kind) {
             for (int i = 0; i < 3; ++i, play.engine.seconds(0.6)) kind.take();
             SceneLoaderManager::instance()->loadScene("Lobby");
         },
         {true, true, true, true}},
        {"no window",
         [&](auto& kind) {
             // The real manager is kept aside and put back right after the attempt. In between the
             // windows of all four kinds are missing, so open() has to cope without one; only the
             // rank pays even so.
             auto popups = D::i<IPopupManager>();
             TestPopups::create()->missing = {"DailyBonus/DailyBonus", "DailyBonusNew", "Gifts/GiftReward",
                                              "RewardPopup"};
             kind.open();
             ComponentProvider::registerComponent<IPopupManager>(popups);
         },
         {false, false, false, true}},
    };
    auto time = at("2027-02-02 10:00");
    // The time moves on by a day for each pair and never back, so the waits of the round before
    // are over.
    for (auto& tangle : tangles)
        for (size_t i = 0; i < std::size(kinds); ++i, time += std::chrono::days(1)) {
            SCOPED_TRACE(std::string(kinds[i].name) + ", " + tangle.name);
            DateTimeProvider::setNow(time);
            if (kinds[i].prepare) kinds[i].prepare();
            breakOffTalk();
            play.engine.seconds(1);
            ASSERT_TRUE(kinds[i].isDue());
            // Taken before the window opens, since a reward may be paid without any tap.
            Goods before;
            // That case opens the reward itself, while the windows are missing.
            if (std::string_view(tangle.name) != "no window") {
                kinds[i].open();
                play.engine.seconds(1.5);
            }
            tangle.happens(kinds[i]);
            play.engine.seconds(4);
            // A new scene may still be loading, so this waits up to 200 steps of 0.1 seconds for
            // the island.
            for (int frame = 0; frame < 200 && !IslandPlayer::isThere(); ++frame) play.engine.seconds(0.1);
            breakOffTalk();
            // Both checks use the same flag. A reward that was paid and is still due fails the
            // first, one that vanished without goods fails the second.
            EXPECT_EQ(!kinds[i].isDue(), tangle.isTaken[i]);
            EXPECT_EQ(Goods().isMoreThan(before), tangle.isTaken[i]);
            play.windows(3);
        }
}

}
