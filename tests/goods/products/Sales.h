// A player with 100 gold, two things to buy, and a store that says what the test wants.
#pragma once

#include "core/eventbus/GameEventManager.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/Events.h"
#include "goods/billing/BillingManager.h"
#include "goods/claims/PlayerWallet.h"
#include "tests/data/gem/TestGEManager.h"
#include "tests/support/TestPopups.h"

#include <gtest/gtest.h>

namespace game {

// Purchases are only noted here and stay open until the test answers them, by calling refuse or
// deliver. Whatever id is asked for, product reports it as for sale at the current price text.
class ToldStore : public engine::StoreSdk {
public:
    std::vector<std::string> asked; // in their order
    // Each buy overwrites this, so the callback of an earlier purchase is gone once a second one
    // is asked for.
    Action<Refusal> refuse;         // the last one

    std::optional<Product> product(const std::string& id) const override {
        return Product{.id = id, .isForSale = true, .priceText = price, .currency = "USD", .price = 0.99};
    }
    void buy(const std::string& id, const std::string&, Action<Refusal> refused) override {
        asked.push_back(id);
        refuse = std::move(refused);
    }
    // The counter goes up before it is used, so the first delivery of gold_pack_1 carries the
    // transaction id "gold_pack_11". No buy has to come first.
    void deliver(const std::string& id) { delivered.raise({id, id + std::to_string(++transactions_)}); }

    std::string price = "$0.99";
    bool isAsking = false;
    bool isWindowOpen() const override { return isAsking; }

private:
    int transactions_ = 0;
};

class Sales : public testing::Test {
protected:
    static constexpr const char *tool = "tool", *pack = "gold_pack_1"; // 2 bonus lives for 50 gold, 300 gold

    Sales() {
        auto sdk = std::make_unique<ToldStore>();
        // The raw pointer has to be taken before the next line moves ownership away. It is good
        // until the destructor puts another store in place.
        store = sdk.get();
        Sdk::set(std::unique_ptr<engine::StoreSdk>(std::move(sdk)));
        ComponentProvider::registerComponent<ModelFactoryProvider>(std::make_shared<ModelFactoryProvider>());
        ComponentProvider::registerComponent<IGEModulesFactory>(std::make_shared<TestModulesFactory>());
        auto services = ComponentProvider::instance()->node();
        services->add<GameEventManager>();
        auto data = services->add<TestGEManager>();
        data->init();
        // Loading takes frames, so the loop runs them one by one until the user data is there. The
        // wallet and the models are filled after that.
        data->load();
        while (!data->getUserDataManager()->isLoaded()) game.frames(1);
        ComponentProvider::registerComponent<IPersistentPrefs>(services->add<PersistentPrefsManager>());
        auto packOfGold = product(9, pack, {change("gold", 300)});
        auto tools = product(10, tool, {change("bonusLife", 2)});
        // A price is a negative change: one tool takes 50 of the 100 gold and leaves 50.
        tools->inGameCurrencyModifications = {change("gold", -50)};
        data->getModelManager()->addOrUpdateModels(Type::of<ProductModel>(), {packOfGold, tools}, false);
        PlayerWallet::add("gold", 100);
        auto billing = services->add<BillingManager>();
        billing->make();
        billing->init(BillingModulePlatforms::Vexel);
        data->getUserDataManager()->startAutoSync();
        game.seconds(0.5);
    }
    ~Sales() override { Sdk::set(std::make_unique<engine::StoreSdk>()); }

    static UDModification::Pointer change(const std::string& resource, int amount) {
        return UDModification::createUDModification<ResourceModel>(resource, "count", {.delta = amount});
    }
    static std::shared_ptr<ProductModel> product(int id, const std::string& name, UDModifications goods) {
        auto product = std::make_shared<ProductModel>(id, name);
        product->setModifications(std::move(goods));
        return product;
    }
    // Files are written beside the game.
    void wait() {
        // Sixty frames with a millisecond of sleep each give the file work at least 60 ms of real
        // time, which frames alone would not.
        for (int i = 0; i < 60; i++) {
            game.frames(1);
            usleep(1000);
        }
    }
    static int has(const std::string& resource) { return PlayerWallet::of(resource)->balance(); }

    // Members are built before the constructor's body runs, so the game exists when services are
    // registered. The popups, declared later, go before it.
    TestGame game;
    ToldStore* store;
    std::shared_ptr<TestPopups> popups = TestPopups::create();
};

}
