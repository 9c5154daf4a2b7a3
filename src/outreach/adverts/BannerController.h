// A banner at the foot of the lobby, for those who are shown banners. It comes once the lobby was reached and so many seconds
// are over, and stays away from levels and talks.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BannerController : public Scriptlet {
public:
    static constexpr int defaultStartTimeout = 60; // seconds

    std::string bannerLocation = "TopBanner";

    bool bannersAreShowing() const { return bannersAreShowing_; }

    void onCreate() override;
    static void describe(Describe<BannerController>&);

private:
    Steplet start();
    void updateParameters();
    Steplet show();

    int bannerStartTimeout_ = defaultStartTimeout;
    bool bannersAreShowing_ = false;
    Steplet showing_;
};

}
