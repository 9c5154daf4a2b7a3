// A player on the island of the game as it ships, who looks at offers.
#pragma once

#include "core/eventbus/GameEvents.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/Visit.h"
#include "shop/offers/OffersController.h"
#include "shop/special/SpecialOfferManager.h"
#include "shop/special/SpecialOfferUserData.h"
#include "tests/support/Buyer.h"
#include "tests/support/EventPlay.h"
#include "tests/support/NoLessons.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// Carries the game through lobby visits at a chosen date and number of won levels, so that a test
// can meet an offer, buy from it and come back later. A test calls wait() to get the offer's
// window, acts on it with press(), buy() or close(), and moves on with pass() or nextVisit(). The
// date of DateTimeProvider and the running time of the engine are separate: pass() moves the first
// by the given time and lets the second run just 1.5 seconds.
struct Visits : NoLessons, EventPlay {
    explicit Visits(int wonLevels, const std::filesystem::path& folder = {},
                    const char* time = "2027-02-05 12:00")
        : EventPlay(folder, time, wonLevels, true) {
        // The bound itself still leaves the offers alone: with 18 won levels nothing is declined,
        // with 19 decline() is called.
        constexpr int lastWithFirstPurchase = 18;
        if (wonLevels > lastWithFirstPurchase) OffersController::decline();
    }

    // The window of an offer, which comes once all others have had their say. Absent: it doesn't come.
    Ref<Popup> wait(const char* name, int seconds = 20) {
        // Each round listens for half a second, so 20 seconds make 40 rounds. Another window costs
        // a further second and is closed, and the search goes on. The reference is tested again
        // after that second because the window may have gone by itself.
        for (int i = 0; i < seconds * 2; ++i) {
            Visit::instance()->begin();
            listen(0.5);
            auto popup = PopupManager::instance()->activePopup();
            if (!popup) continue;
            engine.seconds(1);
            if (popup && popup->node()->name == name) return popup;
            PopupManager::instance()->closeActivePopup();
        }
        return {};
    }
    void close() {
        PopupManager::instance()->closeActivePopup(false, true);
        engine.seconds(1.5);
    }
    void press(const Ref<SceneNode>& button) {
        button->get<Button>()->onClick.raise();
        waitForDisk();
    }
    void buy(const Ref<SceneNode>& button) {
        press(button);
        // A failed assertion returns from buy() only; the test that called it goes on.
        ASSERT_TRUE(Buyer::isAsked());
        Buyer::tap("BuyNow");
        waitForDisk();
        engine.seconds(4); // the goods fly
    }
    // Each of the 100 frames is followed by a real pause of a millisecond, so at least a tenth of
    // a second passes outside the engine too. Frames alone could be over before the disk has done
    // its work.
    void waitForDisk() {
        for (int i = 0; i < 100; ++i) {
            engine.frames(1);
            usleep(1000);
        }
    }
    void pass(std::chrono::seconds time) {
        DateTimeProvider::setUtcNow(DateTimeProvider::utcNow() + time);
        engine.seconds(1.5);
    }
    void nextVisit() { // as after a level
        Visit::instance()->begin();
        Scenes::load("Preloader");
        engine.seconds(6);
        breakOffTalk();
    }
    static bool hasButton(const char* offer) {
        auto icon = S::di<LobbyIconContainerManager>()->getIcon(offer);
        // An icon that is missing and one that is switched off both count as no button.
        return icon && icon->node()->isActive();
    }
    static std::shared_ptr<SpecialOfferModel> offer(const char* name) {
        return D::i<SpecialOfferManager>()->getSpecialOffer(name);
    }
    static int has(const char* resource) { return PlayerWallet::of(resource)->value(); }
};

}
