/*
 * Creates an offer from the data of a link and checks that its window opens by itself, that a
 * button for it remains after closing, and that ten more seconds bring no second window.
 */
#include "core/json/JSONNode.h"
#include "outreach/links/AbstractDeepLinkAction.h"
#include "tests/shop/special/Visits.h"

namespace game {

TEST(OfferLinks, openTheirOfferAtOnceAndOnce) {
    Visits play(30);
    // What is already open is closed as well, so that the window seen later can come only from the
    // link.
    Visit::instance()->allow(0); // nothing comes by itself any more
    while (PopupManager::instance()->isPopupOpenedOrOpening()) play.close();
    AbstractDeepLinkAction::create("offer", JSONNode::parse(R"({
        "name": "link_crate", "popupName": "SpecialOffers/OneSpecial", "type": "oneProduct", "generic": true,
        "startDateTime": "2020-01-01 00:00:00", "endDateTime": "2099-01-01 00:00:00", "durationSeconds": 172800,
        "productNames": [{"product": "dry_crate", "fullPriceProduct": "gold_pack_2"}]})"),
                                   "crate");
    // Waits in half seconds, ten seconds at most, and stops as soon as a window is on its way.
    for (int i = 0; i < 20 && !PopupManager::instance()->isPopupOpenedOrOpening(); ++i) play.listen(0.5);
    play.engine.seconds(1);
    ASSERT_TRUE(PopupManager::instance()->isPopupActive("SpecialOffers/OneSpecial"));
    play.close();
    EXPECT_TRUE(play.hasButton("link_crate"));
    play.listen(10);
    EXPECT_FALSE(PopupManager::instance()->isPopupOpenedOrOpening());
}

}
