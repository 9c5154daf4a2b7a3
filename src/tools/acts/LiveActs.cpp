// Offers, films and the night sky.
#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/sync/WaitForSyncOperation.h"
#include "engine/base/Describe.h"
#include "engine/base/Error.h"
#include "engine/base/Text.h"
#include "engine/scene/Scenes.h"
#include "engine/scene/Time.h"
#include "goods/adverts/AdsProductController.h"
#include "goods/adverts/AdvertisementManager.h"
#include "goods/adverts/RewardedAdButton.h"
#include "live/darkmode/DarkMode.h"
#include "live/darkmode/DarkModeController.h"
#include "tools/acts/IslandJourneyAct.h"
#include "tools/debug/live/SpecialOffers.h"

namespace game {

namespace {

// Goes to the island first, then forgets the offers and loads the scene again.
class OffersAct : public IslandJourneyAct {
public:
    OffersAct() : IslandJourneyAct("offers", "\"reset\": as if the player had seen no special offer yet") {
        takes("what", what_, [] { return std::vector<std::string>{"reset"}; });
    }
    static void describe(Describe<OffersAct>&);

protected:
    Steplet goOn() override {
        // Has to come before the reload, so that the new scene already finds the offers forgotten.
        SpecialOffers::forget(true);
        SceneLoaderManager::instance()->reloadScene(std::make_shared<WaitForSyncOperation>());
        co_return;
    }

private:
    std::string what_;
};

// Looks through the products of the scene first and then through its buttons, so a product wins
// where both offer the same place.
class FilmAct : public Act {
public:
    FilmAct()
        : Act("film", "watches the one that is offered here, such as for Lives, and gets what it brings") {
        takes("place", place_);
    }
    std::string obstacle() const override {
        return D::i<AdvertisementManager>() ? "" : "there are no films yet";
    }
    void begin() override {
        // Collects the places passed on the way for the message at the end; as a set it names each
        // once and in order.
        std::set<std::string> offered;
        for (auto& offer : Scenes::findAll<AdsProductController>()) {
            offered.insert(offer->location);
            if (offer->location == place_) {
                // The first product with the right place decides: if it has no film now, the act
                // fails without trying another one or the buttons.
                if (!offer->isPurchaseAvailable()) throw Error("there is no film for " + place_ + " now");
                return offer->tryPurchaseProduct();
            }
        }
        for (auto& button : Scenes::findAll<RewardedAdButton>()) {
            // A button doesn't hold its place itself; it is read from the validator on the same
            // node.
            const std::string& location = button->node()->get<AdsAvailabilityValidator>()->location;
            offered.insert(location);
            if (location == place_) {
                if (!button->canBeClicked()) throw Error("there is no film for " + place_ + " now");
                // Goes the way of a click, after the same question whether the button can be
                // clicked.
                return button->onClick();
            }
        }
        // Reached only when no place matched, so the set then holds everything that is offered
        // here.
        throw Error(
            "nothing here offers a film for " + place_ +
            (offered.empty() ? "" : ", but for " + Text::join({offered.begin(), offered.end()}, ", ")));
    }
    static void describe(Describe<FilmAct>&);

private:
    std::string place_;
};

// "dark 3": so many levels more are lit in the night sky. "dark next": the next constellation's turn has come.
class DarkAct : public JourneyAct {
public:
    DarkAct()
        : JourneyAct("dark", "lights so many levels of the night sky; \"next\" leaves a constellation out") {
        takes("levels", levels_);
    }
    // An open night sky with no scene loading is enough. Otherwise the usual rules of a journey
    // apply.
    std::string obstacle() const override {
        auto scenes = SceneLoaderManager::instance();
        return Scenes::find<DarkMode>() && !scenes->isLoading() ? "" : JourneyAct::obstacle();
    }
    static void describe(Describe<DarkAct>&);

protected:
    // Both tests come before the journey, so a wrong word or a closed sky leaves the player's
    // windows as they are.
    void check() override {
        auto sky = D::i<DarkModeController>();
        if (!sky || !sky->isReadyToActivate()) throw Error("the night sky isn't open to this player");
        // Text that is no number becomes -1 and is refused together with negative numbers; 0
        // passes.
        if (levels_ != "next" && Text::parse<int>(levels_).value_or(-1) < 0)
            throw Error(text() + ": it takes a number of levels, or \"next\"");
    }
    Steplet go() override {
        constexpr double longest = 20; // seconds
        auto sky = D::i<DarkModeController>();
        // Leaving a constellation out needs no open sky, so the scene stays as it is.
        if (levels_ == "next") {
            sky->skipCurrentConstellation();
            co_return;
        }
        // A sky that is already open is kept and not opened a second time.
        if (!Scenes::find<DarkMode>()) sky->openDarkMode();
        // Waits at most 20 seconds for the sky to appear, then goes on in any case. A scene still
        // loading is waited for without such a limit.
        for (double end = Time::real() + longest; !Scenes::find<DarkMode>() && Time::real() < end;)
            co_yield nullptr;
        while (SceneLoaderManager::instance()->isLoading()) co_yield nullptr;
        // The number is read without a test, because check() has refused every word but "next"
        // that isn't a number from 0 up.
        sky->debugAddLevels(*Text::parse<int>(levels_));
    }

private:
    std::string levels_;
};

DESCRIBE(OffersAct) { d.base<IslandJourneyAct>().creates<Act>(); }
DESCRIBE(FilmAct) { d.base<Act>().creates<Act>(); }
DESCRIBE(DarkAct) { d.base<JourneyAct>().creates<Act>(); }

}

}
