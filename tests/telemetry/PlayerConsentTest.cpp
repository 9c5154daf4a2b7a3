/*
 * Consent outlives the object that took it, and a folder for reports counts as consent only while
 * its path is set.
 */
#include "telemetry/PlayerConsent.h"
#include "engine/device/sdk/Sdk.h"
#include "net/CommonAuthorizationServerApi.h"
#include "telemetry/ReportsFolder.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

TEST(PlayerConsentTest, isKeptUntilItIsTakenBack) {
    TestGame game;
    auto consent = std::make_shared<PlayerConsent>();
    std::vector<bool> told;
    consent->changed.add([&](bool given) { told.push_back(given); });
    EXPECT_FALSE(consent->isGiven());
    consent->give();
    // Giving it twice tells the listeners once, so just {true, false} is heard in the end.
    consent->give();
    EXPECT_TRUE(PlayerConsent().isGiven());
    consent->withdraw();
    EXPECT_FALSE(PlayerConsent().isGiven());
    EXPECT_EQ(told, (std::vector{true, false}));
}

TEST(PlayerConsentTest, reportsInAFolderAreAYesForThatRunAlone) {
    TestGame game;
    ReportsFolder::path = "/tmp/reports";
    EXPECT_TRUE(PlayerConsent().isGiven());
    // Nothing was stored by the yes above, so clearing the path brings back the no.
    ReportsFolder::path.clear();
    EXPECT_FALSE(PlayerConsent().isGiven());
}

}
