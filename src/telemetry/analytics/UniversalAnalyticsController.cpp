/*
 * Subscribes to all events and turns each one's arguments into texts for the analytics module.
 * Truth values, texts and numbers are converted, other kinds are left out. Two purchase events
 * take a path of their own, with a fixed set of keys and a flag that tells a store purchase from a
 * test. An event marked as not to be tracked is dropped before either path.
 */
#include "telemetry/analytics/UniversalAnalyticsController.h"

#include "core/log/DebugModel.h"
#include "core/registry/ComponentProvider.h"
#include "dialogue/Events.h"
#include "dialogue/database/QuestLog.h"
#include "goods/Events.h"
#include "telemetry/analytics/UniversalAnalyticsModule.h"

namespace game {

DESCRIBE(UniversalAnalyticsController) { d.base<Scriptlet>(); }

namespace {

// What players write themselves is nobody's business.
constexpr const char* typedText = "TypedText";

// Nothing for what has no text, such as a level.
std::optional<std::string> textOf(const Value& value) {
    if (value.is<bool>()) return value.as<bool>() ? "True" : "False";
    if (value.is<std::string>()) return value.as<std::string>();
    if (value.is<int64_t>() || value.is<double>()) return value.to<std::string>();
    return {};
}

}

void UniversalAnalyticsController::onStart() {
    // With analytics disabled there is no subscription at all, so no event gets as far as onNext.
    if (!DebugModel::disableAnalytics) D::i<GameEventManager>()->subscribe(this, GameEventManager::allEvents);
}

void UniversalAnalyticsController::onNext(const std::string& eventId,
                                          const std::shared_ptr<GameEventsArgs>& gameEventArgs) {
    // Stands in for the arguments of an event that has none, so the lookups below need no null
    // check.
    static const GameEventsArgs none;
    const GameEventsArgs& args = gameEventArgs ? *gameEventArgs : none;
    auto analytics = D::i<UniversalAnalyticsModule>();
    const Value& isSecret = args.getArg(doNotTrack);
    // Only a true of type bool hides the event; a text such as "true" doesn't.
    if (!analytics || (isSecret.is<bool>() && isSecret.as<bool>())) return;
    if (eventId == StorePurchaseSucceeded::eventName || eventId == TestPurchaseSucceeded::eventName)
        return successPurchaseTracking(*analytics, eventId, args);
    IUniversalAnalytics::Texts texts;
    for (auto& [key, value] : args.args())
        if (auto text = textOf(value); text && key != typedText) texts[key] = std::move(*text);
    // Quest states go out by name, replacing whatever the loop above put under these keys.
    // GameAnalyticsTracker compares those names.
    if (eventId == QuestStateChanged::eventName)
        for (const char* key : {"questState", "prevQuestState"})
            if (auto& state = args.getArg(key); state.is<int>())
                texts[key] = QuestLog::stateToString(QuestState(state.as<int>()));
    analytics->trackEvent(eventId, std::move(texts));
}

void UniversalAnalyticsController::successPurchaseTracking(IUniversalAnalytics& analytics,
                                                           const std::string& eventId,
                                                           const GameEventsArgs& eventArgs) {
    IUniversalAnalytics::Texts texts;
    // All of these keys are set, with an empty text for a missing argument. Their spelling has to
    // match what the trackers read, such as "reciept" in GameAnalyticsTracker.
    for (const char* key : {"realPriceValue", "realPriceCurrency", "transactionId", "reciept",
                            "originalPurchaseJson", "productId", "productName"})
        texts[key] = textOf(eventArgs.getArg(key)).value_or("");
    analytics.trackPurchase(texts, eventId == StorePurchaseSucceeded::eventName);
}

}
