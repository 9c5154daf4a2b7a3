/*
 * Passes levels and purchases on to the publisher's services, as long as the Kestrune object is
 * found in the scenes. Wins go through that object, starts and losses through AppMetricaEvents,
 * and purchases straight to the attribution service.
 */
#include "telemetry/analytics/KestruneAnalyticsTracker.h"

#include "core/util/StringTools.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/Scenes.h"
#include "goods/adverts/AppMetricaEvents.h"
#include "goods/adverts/Kestrune.h"
#include "level/Events.h"

namespace game {

DESCRIBE(KestruneAnalyticsTracker) { d.base<BaseAnalyticsTracker>(); }

void KestruneAnalyticsTracker::track(const std::string& eventName, Texts& paramObjects, int) {
    auto level = mainSeasonLevel(paramObjects);
    // The scenes are searched only for events that carry a main season level; the others end at
    // the check below.
    auto kit = level ? Scenes::find<Kestrune>() : nullptr;
    if (!kit) return;
    if (eventName == LevelWon::eventName) kit->notifyLevelCompleted(*level, true);
    if (eventName == LevelLost::eventName) AppMetricaEvents::notifyLevelCompleted(*level, false);
    if (eventName == LevelStarted::eventName) AppMetricaEvents::notifyLevelStart(*level);
}

void KestruneAnalyticsTracker::trackPurchase(const Texts& parameters, bool) {
    auto price = StringTools::tryExtractFloat(textOf(parameters, "realPriceValue"));
    // The object is only looked for here, as a sign that the kit is present; the event doesn't go
    // through it.
    if (!price || !Scenes::find<Kestrune>()) return;
    Sdk::analytics(Kestrune::attribution)
        .event("af_purchase", {{"af_revenue", Text::toText(*price)},
                               {"af_currency", textOf(parameters, "realPriceCurrency")},
                               {"af_quantity", "1"},
                               {"af_content_id", textOf(parameters, "productId")}});
}

}
