/*
 * Hands the limits of a place to a condition and gives it the player's history, which is empty
 * without a profile.
 */
#include "goods/adverts/BaseAdsValidator.h"

namespace game {

DESCRIBE(BaseAdsValidator) {
    d.base<Scriptlet>();
    d.field("useParameters", &BaseAdsValidator::useParameters);
}

void BaseAdsValidator::initialize(std::shared_ptr<const ValidationParameters> parameters) {
    // Stored before the virtual initialize() runs, so that an override can already read
    // parameters().
    parameters_ = std::move(parameters);
    initialize();
}

AdHistory::Models BaseAdsValidator::films() {
    auto profile = AdHistory::profile();
    return profile ? profile->advertisementModels() : AdHistory::Models();
}

AdHistory::Models BaseAdsValidator::visits() {
    auto profile = AdHistory::profile();
    return profile ? profile->advertisementVisitModel() : AdHistory::Models();
}

}
