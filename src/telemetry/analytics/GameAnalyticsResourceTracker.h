// Reports what the player gains and spends of one resource, and by which product.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class GameAnalyticsResourceTracker : public Scriptlet {
public:
    static constexpr double purchaseGap = 2; // seconds between a change and the purchase that it belongs to

    void watch(const std::shared_ptr<ResourceUserData>& resource);
    void notifyOfPurchase(const std::string& productName);

    static void describe(Describe<GameAnalyticsResourceTracker>&);

private:
    void onValueChanged(int64_t before, int64_t now);
    Steplet report(int64_t change);

    std::shared_ptr<ResourceUserData> resource_;
    std::string lastProduct_;
    double lastPurchase_ = 0; // when
};

}
