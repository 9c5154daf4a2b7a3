// The chain of offers as it ships, for a player without an island.
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/Player.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/scene/Time.h"
#include "shop/offers/OfferManager.h"
#include "shop/offers/OfferModelVersionUtility.h"
#include "tests/data/gem/TestGEManager.h"
#include "tests/support/TestGame.h"

namespace game {

// Adds offers to the types the data manager of the tests knows. Both lists have to name the model:
// the first makes it known, the second says which user data belongs to it.
class OfferTestModules : public TestModulesFactory {
public:
    std::vector<const Type*> allModelTypes() const override {
        auto types = TestModulesFactory::allModelTypes();
        types.push_back(&Type::of<OfferModel>());
        return types;
    }
    OrderedMap<const Type*, const Type*> udTypes() const override {
        auto types = TestModulesFactory::udTypes();
        types[&Type::of<OfferModel>()] = &Type::of<OfferUserData>();
        return types;
    }
};

// Sets up the offers with their data and manager but no windows, and stands in for the window
// itself: show() registers this object as the display. What happened to an offer lives in the
// player's user data, so restart() can replace the manager and go on from there.
class Chain : public IOfferDisplay {
public:
    using State = OfferUserData::OfferState;
    // In seconds, like the time stamps of now() and the duration of an offer.
    static constexpr int64_t day = 24 * 3600;

    Chain() : game(TestGame::withContent()) {
        // The order matters from here on: the factories are registered before the data manager
        // that needs them is initialised, the models come before the player's data for them, and
        // the offer manager starts last, when it can find both.
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<OfferTestModules>());
        auto services = ComponentProvider::instance()->node();
        services->add<GameEventManager>();
        auto data = services->add<TestGEManager>();
        ComponentProvider::registerComponent<AbstractGEManager>(data);
        data->init();
        data->load();
        while (!data->getUserDataManager()->isLoaded()) game.frames(1);
        ComponentProvider::registerComponent<IPersistentPrefs>(services->add<PersistentPrefsManager>());
        game.frames(2);
        auto all = OfferModelVersionUtility::readShipped();
        GEModels offers(all.begin(), all.end());
        models().addOrUpdateModelsByName(Type::of<OfferModel>(), offers);
        // Links carry just names as read. They are resolved after all offers have been added,
        // since the chain runs in circles and an offer may point to one that comes later in the
        // list.
        for (auto& offer : all)
            for (auto& link : offer->links)
                link.nextOfferModel = models().getModel<OfferModel>(link.nextOfferName);
        // The numbers run up from 1000, and a name is made of offer and product, such as
        // "offer.two_crates.crate_gold".
        GEModels marks; // of what was bought; this store makes none
        for (auto& offer : all)
            for (auto& product : offer->currentOfferProducts())
                marks.push_back(std::make_shared<PersistentPrefModel>(
                    1000 + int(marks.size()), "offer." + offer->name() + "." + product->productName));
        models().addOrUpdateModelsByName(Type::of<PersistentPrefModel>(), marks);
        GEModelMap news;
        news[&Type::of<OfferModel>()] = offers;
        news[&Type::of<PersistentPrefModel>()] = marks;
        player().addOrUpdateModels(news, {});
        game.frames(2);
        std::make_shared<OfferManager>()->init();
    }
    ~Chain() override { DateTimeProvider::reset(); }

    static AbstractGEModelManager& models() { return *D::i<AbstractGEManager>()->getModelManager(); }
    static AbstractGEUserDataManager& player() { return *Player::data(); }
    static Service<OfferManager> offers() { return D::i<OfferManager>(); }
    static int64_t now() { return TimeUtils::getUnixTimeStamp(); }

    // Moves the clock by one huge frame. The scale stays at zero afterwards, so the game's own
    // time stands still while offers run out.
    void pass(int64_t seconds) {
        Time::setScale(0); // no time of the game itself
        game.frames(1, double(seconds));
        game.seconds(2); // timers look once a second
    }
    void restart() {
        offers()->deinit();
        std::make_shared<OfferManager>()->init();
    }
    // What runs or is planned: one of them, or the test is over.
    static std::vector<std::shared_ptr<OfferModel>> present() {
        std::vector<std::shared_ptr<OfferModel>> all;
        // The order of the states counts: callers take the first entry, so an offer that runs
        // comes before one that is planned.
        for (auto state : {State::active, State::shouldBeStarted, State::soonToBeStarted, State::expired}) {
            auto some = offers()->getOffers(state);
            all.insert(all.end(), some.begin(), some.end());
        }
        return all;
    }

    // The player sees it, buys these and closes its window.
    void show(const std::shared_ptr<OfferModel>& offer, const std::vector<std::string>& bought = {}) {
        // Set before registering, as the manager can ask the display for its offer from then on.
        shown_ = offer;
        if (offers()->getOfferState(offer) == State::shouldBeStarted) offers()->onOfferBecameActive(offer);
        // A pointer that owns nothing: it is built on an empty one and merely points here, so
        // letting go of it never deletes this object. Purchases fall between registering and
        // unregistering, as they would with an open window.
        offers()->registerDisplay(std::shared_ptr<IOfferDisplay>(std::shared_ptr<void>(), this));
        for (auto& product : bought) buy(*offer, product);
        offers()->unregisterDisplay(std::shared_ptr<IOfferDisplay>(std::shared_ptr<void>(), this));
    }
    // Writes just the mark that the product was sold. No store is asked and no goods are paid out.
    static void buy(const OfferModel& offer, const std::string& product) {
        player().applyUDModifications(OfferManager::createSoldMark(offer, product));
    }

    std::string displayName() const override { return "Test"; }
    std::shared_ptr<OfferModel> offer() const override { return shown_; }
    void closeDisplay() override {}

    TestGame game;

private:
    std::shared_ptr<OfferModel> shown_;
};

}
