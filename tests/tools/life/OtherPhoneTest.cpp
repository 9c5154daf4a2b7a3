// A purchase that one phone of the player begins, and another one gets, as real stores do it: the game as it ships, with
// scripts/server.py.
#include "core/acts/Act.h"
#include "core/steplets/DateTimeProvider.h"
#include "goods/billing/PurchaseJournal.h"
#include "tests/tools/life/OnlineDevices.h"

namespace game {

class OtherPhoneTest : public OnlineDevices {
protected:
    // Delivers to each device of the account, as soon as the game listens. The one that buys ends before that.
    struct AccountStore : StoreSdk {
        std::optional<Product> product(const std::string& id) const override {
            return Product{
                .id = id, .isForSale = true, .priceText = "$0.99", .currency = "USD", .price = 0.99};
        }
        void start(const std::string& environment, Action<> done) override {
            for (auto& sale : std::vector(sales)) delivered.raise(sale);
            StoreSdk::start(environment, done);
        }
        void buy(const std::string& id, const std::string& note, Action<Refusal>) override {
            sales.push_back({id, "t1", "", note});
        }
        void finish(const Delivery&, Processed processed) override {
            if (processed == Processed::Complete) sales.clear();
        }
        std::vector<Delivery> sales;
    };

    OtherPhoneTest() { Sdk::set(std::unique_ptr<StoreSdk>(std::make_unique<AccountStore>())); }
    ~OtherPhoneTest() override {
        end();
        Sdk::set(std::make_unique<StoreSdk>());
    }
    static AccountStore& store() { return dynamic_cast<AccountStore&>(Sdk::store()); }
};

TEST_F(OtherPhoneTest, getsThePiggyBankThatWasPaid) {
    for (const char* device : {"tablet", "phone"}) {
        start(device);
        connect("Ann");
    }
    until([] { return bool(D::i<SinglePlayerEventManager>()); });
    Act::of({"won", "24"})->begin();
    auto events = D::i<SinglePlayerEventManager>();
    events->debugActivateEvent(events->getEventByName("piggyBank"),
                               DateTimeProvider::now() + std::chrono::days(3));
    game->seconds(1);
    Act::of({"pig", "700"})->begin();
    Buyer buyer;
    buyer.buy("piggy_bank");
    until([] { return !store().sales.empty() && PlayedGame::userData()->isAllSent(); });

    start("tablet");
    until([] { return store().sales.empty(); });
    auto bought = D::i<PurchaseJournal>()->purchases();
    ASSERT_EQ(bought.size(), 1u);
    EXPECT_EQ(bought[0].goods.front()->change.delta, 700);
}

}
