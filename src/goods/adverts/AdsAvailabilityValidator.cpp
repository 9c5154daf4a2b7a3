/*
 * Decides whether an advert may be offered at one location. init starts a steplet that waits for
 * the game's parameters, loads the location's entry and hands it to the validators on this node.
 * From then on a change in one of them makes validate ask again, and statusChanged is raised when
 * the answer flips.
 */
#include "goods/adverts/AdsAvailabilityValidator.h"

#include "core/registry/ComponentProvider.h"
#include "core/steplets/StepletRunner.h"
#include "data/parameters/GameParameters.h"

namespace game {

DESCRIBE(AdsAvailabilityValidator) {
    d.base<Scriptlet>();
    d.field("location", &AdsAvailabilityValidator::location).tag("names", "film places");
}

void AdsAvailabilityValidator::init() {
    if (std::exchange(isBegun_, true)) return;
    // Copied once, so location has to be set before the first init.
    parameters_->location = location;
    // Its own node may be hidden until there is something to offer.
    initialization_ = StepletRunner::instance()->runSteplet(initialize());
}

Steplet AdsAvailabilityValidator::initialize() {
    auto parameters = D::i<GameParameters>();
    // Asked for anew at each step, since the parameters may not exist yet at the first.
    for (; !parameters || !parameters->isLoaded(); parameters = D::i<GameParameters>()) co_yield nullptr;
    loadEntry();
    listen(parameters->onChanged, {this, &AdsAvailabilityValidator::loadEntry});
    validators_ = node()->getAll<BaseAdsValidator>();
    for (auto& validator : validators_) {
        validator->initialize(parameters_);
        validator->stateChanged.add({this, &AdsAvailabilityValidator::validate});
    }
    // Set last, so that a validator which reports a change while it is being set up doesn't cause
    // an answer from half of them.
    isInitialized_ = true;
    validate();
}

// The first entry for the location wins. If none fits, the earlier values and isKnown_ stay as
// they are.
void AdsAvailabilityValidator::loadEntry() {
    auto places = D::i<GameParameters>()->data()["ads"]["validation"];
    for (int i = 0; i < places.count(); ++i) {
        auto place = places[i];
        if (place.getString("location") != location) continue;
        auto& p = *parameters_;
        p.currentLvl = place.getInt("currentLvl");
        p.lastPurchaseInSecond = place.getInt("lastPurchaseInSecond");
        p.intervalInSecond = place.getInt("intervalInSecond");
        p.limitInInterval = place.getInt("limitInInterval");
        p.usageCountInSession = place.getInt("usageCountInSession");
        p.winLevelsInSession = place.getInt("winLevelsInSession");
        p.maxVisitCountInSession = place.getInt("maxVisitCountInSession");
        p.maxVisitCountInInterval = place.getInt("maxVisitCountInInterval");
        p.visitIntervalInSecond = place.getInt("visitIntervalInSecond");
        isKnown_ = true;
        return;
    }
}

void AdsAvailabilityValidator::validate() {
    if (!isInitialized_) return;
    // An unknown location is refused even without validators; a known one without validators is
    // allowed. Asking stops at the first refusal.
    bool isValid =
        isKnown_ && std::ranges::all_of(validators_, [](auto& one) { return !one || one->validate(); });
    if (isValid != std::exchange(isValid_, isValid)) statusChanged.raise(isValid);
}

// The steplet runs on the shared runner, not on this node, and would otherwise go on with a
// destroyed object.
void AdsAvailabilityValidator::onDestroy() { initialization_.stop(); }

}
