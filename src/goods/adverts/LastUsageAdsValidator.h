// Only so many films were seen here lately. A timer may show when the next one can be.
#pragma once

#include "core/steplets/NotScriptletTimer.h"
#include "goods/adverts/BaseAdsValidator.h"
#include "ui/widgets/TimerView.h"

namespace game {

class LastUsageAdsValidator : public BaseAdsValidator {
public:
    bool anyLocation = false;        // counts the films of all places
    Ref<TimerView> waitSecondsTimer; // may be missing

    double timeToNewAd(); // seconds; 0: none was seen lately
    bool validate() override;
    static void describe(Describe<LastUsageAdsValidator>&);

protected:
    void initialize() override;

private:
    void onTimeOut();

    std::shared_ptr<NotScriptletTimer> timer_;
    double timeToNewAd_ = 0;
};

}
