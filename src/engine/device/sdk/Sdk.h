// What only a real device has. Where there is none, stand-ins answer; a test or a device puts its own in place, before the first
// scene is loaded.
//
// A kit calls back on the main thread alone: each answer and each event. From any other thread it gets there by
//
//   Workers::post([=, this] { delivered.raise(delivery); });
#pragma once

#include "engine/device/sdk/AdsSdk.h"
#include "engine/device/sdk/AnalyticsSdk.h"
#include "engine/device/sdk/AssetPacksSdk.h"
#include "engine/device/sdk/IdentitySdk.h"
#include "engine/device/sdk/MailSdk.h"
#include "engine/device/sdk/NotificationsSdk.h"
#include "engine/device/sdk/PublisherSdk.h"
#include "engine/device/sdk/SocialSdk.h"
#include "engine/device/sdk/StoreSdk.h"
#include "engine/device/sdk/VibratorSdk.h"
#include "engine/device/sdk/WatchdogSdk.h"

namespace engine {

class Sdk {
public:
    static AdsSdk& ads() { return *ads_; }
    // The collecting service of this name. Each has a stand-in of its own.
    static AnalyticsSdk& analytics(const std::string& name) {
        // Looking up an unknown name adds an empty slot, which is filled at once. From then on the
        // same name gives the same object, until set() replaces it.
        auto& one = analytics_[name];
        if (!one) one = std::make_unique<AnalyticsSdk>();
        return *one;
    }
    static AssetPacksSdk& assetPacks() { return *assetPacks_; }
    static IdentitySdk& identity() { return *identity_; }
    static MailSdk& mail() { return *mail_; }
    static NotificationsSdk& notifications() { return *notifications_; }
    static PublisherSdk& publisher() { return *publisher_; }
    static SocialSdk& social() { return *social_; }
    static StoreSdk& store() { return *store_; }
    static VibratorSdk& vibrator() { return *vibrator_; }
    static WatchdogSdk& watchdog() { return *watchdog_; }

    // The old object goes at once, and the answers it still owes through LateAnswers are dropped,
    // since its life_ ends with it. The new one must not be null, as ads() dereferences it without
    // a test; the same holds for the other slots that have no name.
    static void set(std::unique_ptr<AdsSdk> ads) { ads_ = std::move(ads); }
    static void set(const std::string& name, std::unique_ptr<AnalyticsSdk> analytics) {
        analytics_[name] = std::move(analytics);
    }
    static void set(std::unique_ptr<AssetPacksSdk> assetPacks) { assetPacks_ = std::move(assetPacks); }
    static void set(std::unique_ptr<IdentitySdk> identity) { identity_ = std::move(identity); }
    static void set(std::unique_ptr<MailSdk> mail) { mail_ = std::move(mail); }
    static void set(std::unique_ptr<NotificationsSdk> notifications) {
        notifications_ = std::move(notifications);
    }
    static void set(std::unique_ptr<PublisherSdk> publisher) { publisher_ = std::move(publisher); }
    static void set(std::unique_ptr<SocialSdk> social) { social_ = std::move(social); }
    static void set(std::unique_ptr<StoreSdk> store) { store_ = std::move(store); }
    static void set(std::unique_ptr<VibratorSdk> vibrator) { vibrator_ = std::move(vibrator); }
    static void set(std::unique_ptr<WatchdogSdk> watchdog) { watchdog_ = std::move(watchdog); }

private:
    // Inline, so that all sources that include this header share one object. It starts filled,
    // which lets the getters do without a test.
    static inline std::unique_ptr<AdsSdk> ads_ = std::make_unique<AdsSdk>();
    // The objects lie behind pointers, so a reference from analytics() stays valid while other
    // names are added.
    static inline std::map<std::string, std::unique_ptr<AnalyticsSdk>> analytics_;
    static inline std::unique_ptr<AssetPacksSdk> assetPacks_ = std::make_unique<AssetPacksSdk>();
    static inline std::unique_ptr<IdentitySdk> identity_ = std::make_unique<IdentitySdk>();
    static inline std::unique_ptr<MailSdk> mail_ = std::make_unique<MailSdk>();
    static inline std::unique_ptr<NotificationsSdk> notifications_ = std::make_unique<NotificationsSdk>();
    static inline std::unique_ptr<PublisherSdk> publisher_ = std::make_unique<PublisherSdk>();
    static inline std::unique_ptr<SocialSdk> social_ = std::make_unique<SocialSdk>();
    static inline std::unique_ptr<StoreSdk> store_ = std::make_unique<StoreSdk>();
    static inline std::unique_ptr<VibratorSdk> vibrator_ = std::make_unique<VibratorSdk>();
    static inline std::unique_ptr<WatchdogSdk> watchdog_ = std::make_unique<WatchdogSdk>();
};

}
