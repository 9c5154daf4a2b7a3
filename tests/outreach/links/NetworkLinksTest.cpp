// Links that lead to the game through the social network.
#include "core/registry/ComponentProvider.h"
#include "outreach/links/FbDeepLinkReceiver.h"
#include "outreach/links/FbDeferredDeepLinkReceiver.h"
#include "tests/support/ScriptedNetwork.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(NetworkLinks, areAskedForOnceTheNetworkIsThere) {
    TestGame game;
    auto& network = ScriptedNetwork::put();
    network.link = {.url = "olvexlinkfb://id=a"};
    network.deferredLink = {.targetUrl = "olvexlinkfb://id=b"};
    auto proxy = ComponentProvider::registerInSingleScope<FacebookProxy>();
    FbDeepLinkReceiver direct(proxy);
    FbDeferredDeepLinkReceiver deferred(proxy);
    // Without a proxy this receiver has nothing to wait for, and its checks must end quietly.
    FbDeepLinkReceiver alone({});
    int looks = 0;
    for (AbstractDeepLinkReceiver* one :
         std::initializer_list<AbstractDeepLinkReceiver*>{&direct, &deferred, &alone}) {
        one->deepLinkChecked.add([&] { ++looks; });
        one->checkForNewDeepLink();
        // The second check comes while the first still waits for the network. The two must share
        // one answer, so the count below is 2 and not 4.
        one->checkForNewDeepLink();
    }
    game.frames(5);
    EXPECT_EQ(looks, 0);
    // Until now the network was registered but not started; this is what the waiting checks need.
    proxy->init();
    game.frames(5);
    EXPECT_EQ(looks, 2) << "one for each, and none without the network";
    EXPECT_EQ(direct.lastReceivedDeepLink(), "olvexlinkfb://id=a");
    EXPECT_EQ(deferred.lastReceivedDeepLink(), "olvexlinkfb://id=b");
    // A failed answer still counts as a finished check, so the listeners are called, but it must
    // not wipe out the link received before.
    network.link = {.error = "none"};
    direct.checkForNewDeepLink();
    game.frames(5);
    EXPECT_EQ(looks, 3);
    EXPECT_EQ(direct.lastReceivedDeepLink(), "olvexlinkfb://id=a") << "the last one stays";
    { // one that ends while it waits
        // Its check is still under way when the block ends. The frames that follow would expose a
        // wait that outlives its receiver.
        FbDeepLinkReceiver gone(proxy);
        gone.checkForNewDeepLink();
    }
    game.frames(5);
    ScriptedNetwork::takeAway();
}

}
