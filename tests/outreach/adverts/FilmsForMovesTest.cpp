/*
 * Plays three rewarded films through a purchase button and checks that the button is switched off
 * after the third and comes back when four hours have passed. The test doesn't wait for that but
 * moves the stored date back.
 */
#include "engine/base/Files.h"
#include "engine/device/Prefs.h"
#include "goods/adverts/AdsProductController.h"
#include "outreach/spare/MovesAdsRewardController.h"
#include "tests/goods/adverts/Cinema.h"

namespace game {

using FilmsForMovesTest = Cinema;

TEST_F(FilmsForMovesTest, threeFilmsAreOfferedUntilTheLastOneIsFourHoursOld) {
    open();
    auto node = SceneNode::create("Offer");
    // Inactive until the fields are filled, so that activation finds the button and its limit
    // already connected.
    node->setActive(false);
    auto on = SceneNode::create("On", node);
    auto button = on->add<AdsProductController>();
    button->availableMultiplePurchase = true;
    auto limit = node->add<MovesAdsRewardController>();
    limit->adsProductController = button;
    limit->adsButtonOn = on;
    node->setActive(true);
    button->updateProduct(pack);
    game.frames(2);
    for (int film = 1; film <= 3; ++film) {
        limit->checkShowAds();
        EXPECT_TRUE(on->isActive()) << film;
        button->tryPurchaseProduct();
        play(true);
        wait();
    }
    EXPECT_FALSE(on->isActive());
    // This makes the last film 3 hours 59 minutes 55 seconds old; the ten seconds taken off below
    // carry it past four hours.
    Prefs::setInt(limit->prefsDateKey, Prefs::getInt(limit->prefsDateKey) - 4 * 3600 + 5);
    limit->checkShowAds();
    EXPECT_FALSE(on->isActive());
    Prefs::setInt(limit->prefsDateKey, Prefs::getInt(limit->prefsDateKey) - 10);
    limit->checkShowAds();
    EXPECT_TRUE(on->isActive());
    EXPECT_EQ(has("gold"), 100 + 3 * 300);
}

}
