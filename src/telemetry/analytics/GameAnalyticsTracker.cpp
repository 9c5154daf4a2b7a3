/*
 * Turns events of the game into calls to the SDK: level events become progression, finished quests
 * become design events, and purchases go out with their receipt. initialize starts the SDK, then
 * waits for the user data before it adds a child tracker for each resource that has some. Those
 * children report gains and spending by themselves; track only tells them which product was
 * bought, so that they can link a change to it.
 */
#include "telemetry/analytics/GameAnalyticsTracker.h"

#include "core/json/JSONNode.h"
#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/util/StringTools.h"
#include "dialogue/Events.h"
#include "engine/device/sdk/Sdk.h"
#include "engine/scene/SceneNode.h"
#include "goods/Events.h"
#include "goods/claims/PlayerWallet.h"
#include "level/Events.h"
#include "telemetry/analytics/GameAnalyticsResourceTracker.h"

namespace game {

DESCRIBE(GameAnalyticsTracker) {
    d.base<BaseAnalyticsTracker>();
    d.field("interestingResources", &GameAnalyticsTracker::interestingResources);
}

static AnalyticsSdk& gameAnalyticsSdk() { return Sdk::analytics(GameAnalyticsTracker::service); }

void GameAnalyticsTracker::initialize() {
    BaseAnalyticsTracker::initialize();
    gameAnalyticsSdk().start({}, {});
    listen(Sdk::ads().impression, {this, &GameAnalyticsTracker::onImpression});
    startSteplet(subscribeOnResourceEvents());
}

Steplet GameAnalyticsTracker::subscribeOnResourceEvents() {
    // The wallet is asked only after this wait. Until then the list of trackers is empty, and a
    // purchase finds none to notify.
    co_yield waitForUserData();
    for (auto& name : interestingResources)
        if (auto data = PlayerWallet::of(name)) {
            // The tracker becomes a component of this node; the list keeps references so that
            // track can reach it.
            resourceTrackers_.push_back(node()->add<GameAnalyticsResourceTracker>());
            resourceTrackers_.back()->watch(data);
        }
}

void GameAnalyticsTracker::track(const std::string& eventName, Texts& paramObjects, int) {
    // Leaving a level counts as a failure, just like losing it.
    static const std::map<std::string, const char*> progress{{LevelStarted::eventName, "Start"},
                                                             {LevelWon::eventName, "Complete"},
                                                             {LevelLost::eventName, "Fail"},
                                                             {LevelLeft::eventName, "Fail"}};
    // All trackers are told, because the event isn't matched to a resource here: each compares the
    // time with its own changes.
    if (eventName == PurchaseSucceeded::eventName)
        for (auto& tracker : resourceTrackers_)
            tracker->notifyOfPurchase(textOf(paramObjects, "productName"));
    // Events outside this table, and levels for which mainSeasonLevel gives nothing, send no
    // progression. Winning level 12 sends Complete with "level12".
    if (auto status = progress.find(eventName); status != progress.end())
        if (auto level = mainSeasonLevel(paramObjects))
            gameAnalyticsSdk().event("progression", {{"status", status->second},
                                                     {"progression01", "level" + Text::toText(*level)}});
    if (eventName == QuestStateChanged::eventName) {
        std::string quest = textOf(paramObjects, "questName"), state = textOf(paramObjects, "questState");
        // Only the two final states are reported; the steps in between are left out.
        if (state == "Success" || state == "Abandoned")
            gameAnalyticsSdk().event("design", {{"id", "QuestStateChanged:" + quest + ":" + state}});
    }
}

namespace {

struct Receipt {
    std::string json, signature;
};

// What the store says of a purchase, and its signature; nothing for a text of another form.
std::optional<Receipt> receiptOf(const std::string& text) {
    try {
        // Parsed twice, because Payload is not an object but a text that holds JSON of its own.
        JSONNode payload = JSONNode::parse(JSONNode::parse(text)["Payload"].value());
        Receipt receipt{payload["json"].value(), payload["signature"].value()};
        // An empty json counts as no receipt, while an empty signature is let through.
        if (!receipt.json.empty()) return receipt;
    } catch (const JSONError&) {
    }
    // Reached after a parsing error as well as after an empty json, so the caller has one case to
    // handle.
    return {};
}

}

void GameAnalyticsTracker::trackPurchase(const Texts& parameters, bool) {
    auto price = StringTools::floatTryParse(textOf(parameters, "realPriceValue"));
    // Without a readable price nothing is sent, and the receipt isn't looked at.
    if (!price) return;
    std::string product = textOf(parameters, "productId");
    auto receipt = receiptOf(textOf(parameters, "reciept"));
    if (!receipt)
        return DebugConsole::log("GameAnalyticsTracker", "the receipt of " + product + " can't be read",
                                 LogType::Warning);
    // The amount is a whole number: 4.99 becomes 499. It is rounded, not cut, because a float
    // product just below 499 would otherwise lose a cent. The receipt's json goes out as the text
    // it came in, not parsed further.
    gameAnalyticsSdk().purchase({{"currency", textOf(parameters, "realPriceCurrency")},
                                 {"amount", std::lround(*price * 100)}, // cents
                                 {"itemType", "shop"},
                                 {"itemId", product},
                                 {"cartType", "shop"},
                                 {"receipt", receipt->json},
                                 {"signature", receipt->signature}});
}

void GameAnalyticsTracker::onImpression(const AdsSdk::Impression& impression) {
    // An impression whose revenue isn't known is still sent, with 0.
    gameAnalyticsSdk().event("impression", {{"network", impression.network},
                                            {"unit", impression.unit},
                                            {"placement", impression.placement},
                                            {"instance", impression.instance},
                                            {"revenue", impression.revenue.value_or(0)}});
}

void GameAnalyticsTracker::forget() {
    BaseAnalyticsTracker::forget();
    gameAnalyticsSdk().stop();
}

}
