/*
 * Passes events and purchases on to the SDK registered under the service name, between the start
 * in initialize() and the stop in forget().
 */
#include "telemetry/analytics/VexelAnalyticsIntegration.h"

#include "core/log/DebugConsole.h"
#include "core/util/StringTools.h"
#include "engine/device/sdk/Sdk.h"

namespace game {

DESCRIBE(VexelAnalyticsIntegration) { d.base<BaseAnalyticsTracker>(); }

static AnalyticsSdk& vexelSdk() { return Sdk::analytics(VexelAnalyticsIntegration::service); }

void VexelAnalyticsIntegration::initialize() {
    BaseAnalyticsTracker::initialize();
    vexelSdk().start({}, {});
}

void VexelAnalyticsIntegration::track(const std::string& eventName, Texts& paramObjects, int optionalValue) {
    // The set makes the log mention each event name once; the event itself is still sent with all
    // its parameters.
    if (paramObjects.size() > 10 && longEvents_.insert(eventName).second)
        DebugConsole::log("Vexel Analytics has limit of 10 params: " + eventName);
    // A copy, so the number added below stays out of paramObjects, which belongs to the caller. An
    // event that has a "value" already gets the number as "optionalValue".
    AnalyticsSdk::Parameters parameters(paramObjects.begin(), paramObjects.end());
    // Some events have a value of their own.
    parameters.emplace_back(paramObjects.contains("value") ? "optionalValue" : "value", optionalValue);
    vexelSdk().event(eventName, parameters);
}

void VexelAnalyticsIntegration::trackPurchase(const Texts& parameters, bool) {
    auto price = StringTools::floatTryParse(textOf(parameters, "realPriceValue"));
    // A purchase without a readable price isn't reported.
    if (!price) return;
    vexelSdk().purchase({{"transactionId", textOf(parameters, "transactionId")},
                         {"amount", Text::toText(*price)},
                         {"currency", textOf(parameters, "realPriceCurrency")},
                         {"receipt", textOf(parameters, "reciept")},
                         {"productId", textOf(parameters, "productId")}});
}

void VexelAnalyticsIntegration::forget() {
    BaseAnalyticsTracker::forget();
    vexelSdk().stop();
}

}
