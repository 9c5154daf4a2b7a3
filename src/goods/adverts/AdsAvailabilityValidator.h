// Whether a film may be offered at one place of the game: when every condition on its node holds, asked in their order. The
// limits of the place are in the parameters "ads", "validation"; without an entry there is no offer.
//
//   - AdsAvailabilityValidator: {location: QuestLog}
//   - CurrentLvlAdsValidator
//   - LastUsageAdsValidator
//   - IsVideoReadyAdsValidator
#pragma once

#include "goods/adverts/BaseAdsValidator.h"

namespace game {

class AdsAvailabilityValidator : public Scriptlet {
public:
    std::string location;

    Event<bool> statusChanged;

    void init(); // the first evaluation follows once the parameters are loaded
    void validate();
    bool isValid() const { return isValid_; }

    void onDestroy() override;
    static void describe(Describe<AdsAvailabilityValidator>&);

private:
    Steplet initialize();
    void loadEntry();

    const std::shared_ptr<ValidationParameters> parameters_ = std::make_shared<ValidationParameters>();
    std::vector<Ref<BaseAdsValidator>> validators_;
    bool isBegun_ = false, isInitialized_ = false, isKnown_ = false, isValid_ = false;
    Steplet initialization_;
};

}
