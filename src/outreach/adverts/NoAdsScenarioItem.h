// Who sees films that nobody asked for, and has never paid, finds an icon that offers to end them.
#pragma once

#include "lobby/scenarios/AbstractScenarioItem.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class NoAdsScenarioItem : public AbstractScenarioItem {
public:
    static constexpr const char *noAds = "no_ads", *popupName = "NoAds";

    AssetReference iconRef;

    bool isRemovable() const override { return true; }
    bool checkCondition() override;
    void execute() override;
    static void describe(Describe<NoAdsScenarioItem>&);

private:
    static bool willShowBanners();
    static bool willShowInterstitials();
    void open();
};

}
