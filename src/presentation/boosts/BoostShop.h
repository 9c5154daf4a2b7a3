// Who has none left of a boost and wants to use it can buy more; then it is in hand at once. A kind says how it is sold.
#pragma once

#include "level/boosts/BoostSwitcher.h"

namespace game {

class BoostShop : public Scriptlet {
public:
    void init(const Ref<BoostSwitcher>& boosts);

    static void describe(Describe<BoostShop>&);

protected:
    virtual void tryPurchaseBoost(const Ref<Boost>& boost) = 0;
    void onSuccessBoostPurchasing(const Ref<Boost>& boost) { boosts_->activateBoost(boost); }
    const Ref<BoostSwitcher>& boosts() const { return boosts_; }

private:
    void onFailedUse(const Ref<Boost>& boost);

    Ref<BoostSwitcher> boosts_;
};

}
