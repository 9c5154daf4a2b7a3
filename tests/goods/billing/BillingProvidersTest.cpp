// Stores of all kinds, in the game as it starts for players.
#include "core/ports/IServerApiManager.h"
#include "engine/device/Prefs.h"
#include "engine/device/sdk/Sdk.h"
#include "goods/billing/PurchaseJournal.h"
#include "goods/billing/StripeBillingProvider.h"
#include "goods/billing/TestBillingProvider.h"
#include "goods/billing/VexelBillingProvider.h"
#include "net/BaseServerApiManager.h"
#include "net/StripeServerApi.h"
#include "tests/goods/billing/Shop.h"

#include <thread>

namespace game {

using Heard = std::vector<std::string>;

class BillingProvidersTest : public testing::Test {
protected:
    // Sells all that it is asked for, and delivers when the test says so.
    struct HonestStore : StoreSdk {
        // An id that the base class doesn't know stays unknown, and only known products are put on
        // sale.
        std::optional<Product> product(const std::string& id) const override {
            auto known = StoreSdk::product(id);
            if (known) known->isForSale = true;
            return known;
        }
        // Neither delivers nor refuses, so a purchase stays open until a test raises delivered.
        // The note is kept because a delivery can hand it back.
        void buy(const std::string& id, const std::string& note, Action<Refusal>) override {
            asked.push_back(id);
            lastNote = note;
        }
        // Anything but Complete is marked, so transaction "b" that the game can't give yet reads
        // "b pending".
        void finish(const Delivery& delivery, Processed processed) override {
            finished.push_back(delivery.transaction + (processed == Processed::Complete ? "" : " pending"));
        }
        Heard asked, finished;
        std::string lastNote;
    };
    // Declare it before the Shop or game: the store is then in place when the game starts, and
    // goes only after the game has ended, as locals are destroyed in reverse order.
    struct StoreLease { // as there is one for all tests
        StoreLease() { Sdk::set(std::unique_ptr<StoreSdk>(std::make_unique<HonestStore>())); }
        ~StoreLease() { Sdk::set(std::make_unique<StoreSdk>()); }
        HonestStore& store() { return dynamic_cast<HonestStore&>(Sdk::store()); }
    };

    struct WebServer : StripeServerApi {
        WebServer() : StripeServerApi("", nullptr) {}
        void sendAuthorizedRequest(const std::string& route, RequestType, ServerApiCallbacks callbacks,
                                   const std::string&, double) override {
            // The query is cut off, so "/stripe/prices?a=1" finds "/stripe/prices"; without a
            // question mark the whole route is the key. A route with no answer gets an empty one
            // from the map and fails. The callback runs before this method returns.
            std::string answer = answers[route.substr(0, route.find('?'))];
            answer.empty() ? callbacks.fail({}) : callbacks.success(JSONNode::parse(answer));
        }
        std::map<std::string, std::string> answers;
    };
};

TEST_F(BillingProvidersTest, theStoreKnowsProductsByOtherNamesAndEachTransactionCountsOnce) {
    StoreLease lease;
    Shop shop;
    auto& provider = dynamic_cast<VexelBillingProvider&>(*BillingManager::activeBillingProvider());
    // The first product is sold under another name and the second under its own. Buyers go on
    // using the game's name, while the store is asked for, and delivers, its own.
    provider.updateProductOverrides({{"gold_pack_1", "gold_pack_1_cheap"}, {"gold_pack_2", "gold_pack_2"}});
    provider.updateAllowedProducts({"gold_pack_1", "gold_pack_2", "nobody_knows_it"}, {"reward_day"}, true);
    shop.wait();
    Buyer buyer;
    buyer.buy("gold_pack_1");
    shop.wait();
    EXPECT_EQ(lease.store().asked, Heard{"gold_pack_1_cheap"});
    auto deliver = [&](const char* product, const char* transaction) {
        lease.store().delivered.raise({product, transaction});
        shop.wait();
    };
    deliver("gold_pack_1_cheap", "a");
    EXPECT_EQ(buyer.heard, Heard{"gold_pack_1 complete"});
    EXPECT_EQ(shop.gained(), 300);
    // A repeated transaction pays nothing, but is finished again so that the store can let go of
    // it.
    deliver("gold_pack_1_cheap", "a");
    EXPECT_EQ(shop.gained(), 300);
    deliver("nobody_knows_it", "b");
    deliver("reward_day", "c"); // what is bought for ever is given once, however often it is restored
    deliver("reward_day", "d");
    // 300 from before and 150 for reward_day, which "d" doesn't bring a second time. The unknown
    // product in "b" adds nothing and stays pending, while "d" is finished like any other.
    EXPECT_EQ(shop.gained(), 450);
    EXPECT_EQ(lease.store().finished, (Heard{"a", "a", "b pending", "c", "d"}));

    buyer.buy("gold_pack_1");
    shop.wait();
    provider.updateProductOverrides({}); // the price test is over
    // With the override gone, the store's name leads to no product. The note from the purchase
    // still ties the delivery to gold_pack_1, which brings 450 to 750.
    lease.store().delivered.raise({"gold_pack_1_cheap", "e", "", lease.store().lastNote});
    shop.wait();
    EXPECT_EQ(shop.gained(), 750);
    EXPECT_EQ(buyer.heard.back(), "gold_pack_1 complete");
}

// As some stores ask for, and long before the player's data is there.
TEST_F(BillingProvidersTest, whatComesAsSoonAsTheGameListensIsGivenOnceItCanBe) {
    StoreLease lease;
    TestGame game(Shop::options({}));
    Scenes::load("Preloader");
    while (lease.store().delivered.isEmpty()) game.frames(1);
    // Raised in the very frame in which somebody begins to listen. The answer has to be pending,
    // and the store doesn't deliver again: the game itself must remember the transaction and
    // finish it later.
    lease.store().delivered.raise({"gold_pack_1", "early"});
    EXPECT_EQ(lease.store().finished, Heard{"early pending"});
    // Gives up after 640 frames, so a lost delivery fails the test instead of hanging it. The
    // sleep adds real time for work that doesn't depend on frames.
    for (int i = 0; i < 64 * 10 && lease.store().finished.size() < 2; i++) {
        game.frames(1);
        usleep(1000);
    }
    EXPECT_EQ(lease.store().finished, (Heard{"early pending", "early"}));
    breakOffTalk();
}

TEST_F(BillingProvidersTest, aCarelessStoreCostsNobodyAnything) {
    StoreLease lease;
    auto& store = lease.store();
    Shop shop;
    constexpr int sales = 20;
    // The deliveries are raised from a foreign thread, so the game must bring them over to its
    // own. Joining at once means all 20 have been raised before the game runs on, and each has its
    // own transaction.
    std::thread([&] {
        for (int i = 0; i < sales; i++) store.delivered.raise({"gold_pack_1", std::to_string(i)});
    }).join();
    shop.wait();
    EXPECT_EQ(shop.gained(), sales * 300);
    // Without a transaction a repeat can't be told from a new purchase, so neither is given, and
    // both are left with the store.
    for (int i = 0; i < 2; i++) store.delivered.raise({"gold_pack_1", ""});
    shop.wait();
    EXPECT_EQ(shop.gained(), sales * 300) << "nobody could tell one from the other";
    EXPECT_EQ(store.finished.back(), " pending");
}

TEST_F(BillingProvidersTest, anEmptyCatalogueDoesntKeepTheStoreClosedForEver) {
    StoreLease lease;
    Shop shop;
    auto& provider = dynamic_cast<VexelBillingProvider&>(*BillingManager::activeBillingProvider());
    // An empty list is followed by a real one, and the second must still take effect.
    provider.updateAllowedProducts({}, {}, true);
    shop.wait();
    provider.updateAllowedProducts({"gold_pack_3"}, {}, true);
    shop.wait();
    Buyer buyer;
    buyer.buy("gold_pack_1");
    buyer.buy("gold_pack_3");
    shop.wait();
    // gold_pack_1 isn't in the new list and fails without the store being asked. gold_pack_3 gets
    // there, and its buyer has heard nothing because this store hasn't delivered.
    EXPECT_EQ(buyer.heard, Heard{"gold_pack_1 failed"});
    EXPECT_EQ(lease.store().asked, Heard{"gold_pack_3"});
}

TEST_F(BillingProvidersTest, aCheckoutOnTheWebIsPaidOutOnce) {
    Shop shop;
    auto server = std::make_shared<WebServer>();
    // Set before init(), which leads to the questions for prices and for earlier purchases. The
    // list to redeem has s7 twice, an entry without an id, one with two items and one still open;
    // together they bring 650 gold.
    server->answers = {
        {"/stripe/prices", R"({"gold_pack_1": {"price": "0.99", "currency": "USD", "price_id": "p1"},
                               "gold_pack_2": {"price": "1.99", "currency": "USD", "price_id": "p2"}})"},
        {"/stripe/redeem-purchases",
         R"([{"id": "s7", "line_items": [{"price": "p2"}], "payment_status": "paid"},
             {"id": "s7", "line_items": [{"price": "p2"}], "payment_status": "paid"},
             {"line_items": [{"price": "p2"}], "payment_status": "paid"},
             {"id": "s8", "line_items": [{"price": "p2"}, {"price": "p1"}], "payment_status": "paid"},
             {"id": "s9", "line_items": [{"price": "p1"}], "payment_status": "open"}])"}};
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(server);
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    D::i<BillingManager>()->init(BillingModulePlatforms::Stripe);
    shop.wait();
    EXPECT_EQ(shop.gained(), 650);
    EXPECT_EQ(D::i<BillingManager>()->getProductPrice(Buyer::find("gold_pack_1"))->value, "0.99 USD");

    // A reference into a std::map stays valid when other routes are added, so each case can change
    // the answer in place.
    auto& verify = server->answers["/stripe/verify-checkout"];
    // The gold is a running total, so the cases depend on their order: two failures leave 650,
    // then each paid checkout adds 300. The last has no id and is paid all the same, as it answers
    // the buyer's own checkout.
    for (auto& [answer, heard, gained] : std::vector<std::tuple<std::string, std::string, int>>{
             {"", "gold_pack_1 failed", 650},
             {R"({"line_items": [], "payment_status": "unpaid"})", "gold_pack_1 failed", 650},
             {R"({"id": "s10", "line_items": [{"price": "p1"}], "payment_status": "paid"})",
              "gold_pack_1 complete", 950},
             {R"({"line_items": [{"price": "p1"}], "payment_status": "paid"})", "gold_pack_1 complete", 1250},
         }) {
        SCOPED_TRACE(answer);
        verify = answer;
        Buyer buyer;
        buyer.buy("gold_pack_1");
        shop.wait();
        EXPECT_EQ(buyer.heard, Heard{heard});
        EXPECT_EQ(shop.gained(), gained);
    }
}

TEST_F(BillingProvidersTest, aTestBuildSellsEverythingAtOnce) {
    Shop shop;
    // Replaces the provider that the Shop started with. No store has to deliver here: the purchase
    // completes by itself.
    D::i<BillingManager>()->init(BillingModulePlatforms::Test);
    Buyer buyer;
    buyer.buy("gold_pack_1");
    shop.wait();
    EXPECT_EQ(buyer.heard, Heard{"gold_pack_1 complete"});
    EXPECT_EQ(shop.gained(), 300);
    auto price = [] { return D::i<BillingManager>()->getProductPrice(Buyer::find("reward_day"))->value; };
    // Asks twice, as a price that changed between two looks would show here.
    EXPECT_EQ(price(), price()) << "made up once";
}

}
