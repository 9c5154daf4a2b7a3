// That of a build for the publisher, whose kit starts the network and keeps it loaded.
#pragma once

#include "goods/adverts/MediatedAdsProvider.h"

namespace game {

class KestruneAdsProvider : public MediatedAdsProvider {
public:
    bool isRewardedAdsReady(const std::string& location) const override;
    bool isAdsReady(const std::string& location) const override;
    void loadBanner(const std::string& location, BannerSize size, BannerPosition position) override;
    void destroyBanner() override;
    static void describe(Describe<KestruneAdsProvider>&);

protected:
    void doInitialize() override { hearNetwork(); }
    void requestShow(Kind kind, const std::string& location) override;
};

}
