// One condition under which a film may be offered somewhere. Those beside an AdsAvailabilityValidator all have to hold.
#pragma once

#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"
#include "goods/adverts/AdHistory.h"

namespace game {

// The limits of one place, from the parameters "ads", "validation".
struct ValidationParameters {
    std::string location;
    int currentLvl = 0;
    int lastPurchaseInSecond = 0;
    int intervalInSecond = 0, limitInInterval = 0; // films
    int usageCountInSession = 0, winLevelsInSession = 0;
    int maxVisitCountInSession = 0, maxVisitCountInInterval = 0, visitIntervalInSecond = 0; // offers
};

class BaseAdsValidator : public Scriptlet {
public:
    bool useParameters = true; // else the limits of the scene hold

    Event<> stateChanged; // it may answer otherwise now

    void initialize(std::shared_ptr<const ValidationParameters> parameters);
    virtual bool validate() = 0;

    static void describe(Describe<BaseAdsValidator>&);

protected:
    virtual void initialize() {}
    const ValidationParameters& parameters() const { return *parameters_; }
    static AdHistory::Models films(); // that were seen
    static AdHistory::Models visits();

private:
    std::shared_ptr<const ValidationParameters> parameters_ = std::make_shared<ValidationParameters>();
};

}
