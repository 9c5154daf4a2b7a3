// A player who may see films, and a network that does what the test wants.
#pragma once

#include "core/eventbus/GameEvents.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Device.h"
#include "goods/adverts/AdHistory.h"
#include "goods/adverts/AdvertisementManager.h"
#include "goods/adverts/IronSourceAdsProvider.h"
#include "tests/goods/products/Sales.h"

namespace game {

// Stands in for an ad network. It writes down what it is asked to do, and films run when a test
// raises the inherited events opened, rewarded and closed, as Cinema::play does.
class ToldNetwork : public AdsSdk {
public:
    std::vector<std::string> asked; // "start", "consent 0", "show PreLose" …

    void start(const std::string& key, const std::vector<Unit>& units) override {
        hasStarted_ = true;
        // The number of units follows the key with no space between, so key "k" with two units is
        // logged as "start k2".
        asked.push_back("start " + key + std::to_string(units.size()));
    }
    void setConsent(bool given) override { asked.push_back("consent " + std::to_string(given)); }
    void setMetaData(const std::string& key, const std::string& value) override {
        asked.push_back(key + " " + value);
    }
    bool isReady(Kind) const override { return isFilmThere; }
    // A load before start() fails the running test. Loads are counted and not logged, so the order
    // in asked doesn't depend on them.
    void load(Kind) override {
        EXPECT_TRUE(hasStarted_);
        ++loaded;
    }
    void show(Kind, const std::string& placement) override { asked.push_back("show " + placement); }

    void loadBanner(BannerSize, BannerPosition) override { asked.push_back("banner"); }
    void destroyBanner() override { asked.push_back("no banner"); }

    bool isFilmThere = true;
    int loaded = 0;

private:
    bool hasStarted_ = false;
};

class Cinema : public Sales {
protected:
    Cinema() {
        auto sdk = std::make_unique<ToldNetwork>();
        // The pointer is taken before the move, since sdk is empty afterwards. Sdk owns the
        // network, and this one is borrowed.
        network = sdk.get();
        Sdk::set(std::unique_ptr<AdsSdk>(std::move(sdk)));
    }
    // This body runs before Sales is torn down, so the game is still there while the network is
    // exchanged.
    ~Cinema() override { Sdk::set(std::make_unique<AdsSdk>()); }

    // `ads` is the parameter of that name.
    void open(const std::string& ads = R"("enabledFromRAM": -1)") {
        // The text goes between the inner braces, so callers pass bare pairs without braces of
        // their own. The file has to be written before make() is called on the parameters.
        Files::replace(Device::dataFolder() / GameParameters::filename, "{\"ads\": {" + ads + "}}");
        parameters = std::make_shared<GameParameters>(false);
        parameters->make();
        auto services = ComponentProvider::instance()->node();
        services->add<UserProfileController>()->init();
        profile().setShowAds(true);
        profile().setShowInterstitialAds(true);
        auto node = SceneNode::create("Adverts");
        // The node sleeps until both components are on it and the manager knows its provider, so
        // nothing that starts on activation finds them missing.
        node->setActive(false);
        auto provider = node->add<IronSourceAdsProvider>();
        manager = node->add<AdvertisementManager>();
        manager->providers = {{"network", provider}};
        node->setActive(true);
        wait();
    }
    static UserProfileProvider& profile() { return *AdHistory::profile(); }
    // A negative secondsAgo puts the film into the future. The -1 is no current session, so such a
    // film doesn't count for this session until a test changes its sessionId.
    static void saw(const std::string& location, int secondsAgo) {
        profile().advertisementModels().push_back(
            {DateTimeProvider::now() - std::chrono::seconds(secondsAgo), location, -1});
    }
    // A film that is left raises closed without rewarded. For one seen to its end, rewarded comes
    // before closed.
    void play(bool toTheEnd) {
        network->opened.raise(AdsSdk::Kind::Rewarded);
        if (toTheEnd) network->rewarded.raise("");
        network->closed.raise(AdsSdk::Kind::Rewarded);
    }

    ToldNetwork* network;
    std::shared_ptr<GameParameters> parameters;
    Ref<AdvertisementManager> manager;
};

}
