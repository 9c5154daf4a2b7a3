/*
 * Finds out whether the running version is above both the one in the pref and the one in the
 * profile, and then gives a reward or just notes the version. start() sets the flag that the
 * condition reads, and execute() uses it up. The pref is written first, alone or together with the
 * gift; finish() copies the version to the profile once the pref has it, and then sees to the
 * bundles.
 */
#include "lobby/panels/UpdateRewardScenarioItem.h"

#include "app/bundles/download/DownloadingSceneController.h"
#include "core/eventbus/GameEventManager.h"
#include "core/log/DebugConsole.h"
#include "core/ports/NeededBundles.h"
#include "core/registry/ComponentProvider.h"
#include "data/prefs/PersistentPrefModel.h"
#include "data/prefs/PersistentPrefsManager.h"
#include "data/profile/UserProfileController.h"
#include "dialogue/database/UserDataBinder.h"
#include "engine/device/Device.h"
#include "goods/claims/PlayerWallet.h"
#include "lobby/panels/UpdateInfoPopup.h"
#include "ui/popups/IPopupManager.h"

namespace game {

DESCRIBE(UpdateRewardScenarioItem) {
    d.base<AbstractScenarioItem>();
    d.field("updateRewardPopup", &UpdateRewardScenarioItem::updateRewardPopup).tag("names", "popups");
}

// An empty text is the lowest version.
std::optional<UpdateRewardScenarioItem::Version> UpdateRewardScenarioItem::parse(const std::string& text) {
    if (text.empty()) return Version{0, 0};
    Version version;
    for (auto& part : Text::split(text, ".")) {
        auto number = Text::parse<int>(part);
        if (number && *number >= 0) version.push_back(*number);
    }
    // Parts that are no number were left out above, and the last comparison notices it: "1.x.3"
    // gives 2 numbers from 3 parts and fails.
    if (version.size() >= 2 && version.size() <= 4 && version.size() == Text::split(text, ".").size())
        return version;
    DebugConsole::log("Failed to parse version " + text, LogType::Exception);
    return {};
}

Steplet UpdateRewardScenarioItem::start() {
    // The versions below come from both of these sources, so the steplet yields and asks again
    // until both are initialised.
    auto isReady = [] {
        auto progress = D::i<UserDataBinder>();
        auto profile = UserProfileController::instance();
        return progress && progress->isInited() && profile && profile->isInitialized();
    };
    while (!isReady()) co_yield nullptr;
    auto last = parse(D::i<PersistentPrefsManager>()->get(higherUserAppVersionKey));
    auto current = parse(Device::appVersion());
    auto profile = parse(UserProfileController::profile().higherUserAppVersion());
    if (!last || !current || !profile) co_return;
    // Parts compare as numbers from the left: {1, 10, 0} is above {1, 9, 5}. A version equal to
    // either stored one gives nothing, so one store that knows it is enough to prevent a second
    // gift.
    needToGiveReward_ = *current > *last && *profile < *current;
    lastVersion_ = *last;
    currentVersion_ = *current;
}

std::shared_ptr<ProductModel> UpdateRewardScenarioItem::getProduct(const std::string& productName) {
    auto product = D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(productName);
    if (!product) {
        DebugConsole::log("Couldnt find product for :: " + productName, LogType::Error);
        return nullptr;
    }
    auto args = std::make_shared<GameEventsArgs>();
    args->setArg(productName, product->name());
    // Sent when the product is found, before the popup opens, and so also when the opening is
    // aborted afterwards.
    if (auto events = D::i<GameEventManager>()) events->notify("regularUpdateRewardEvent", args);
    return product;
}

// The gift and the version that it was given for are one change of the player's data.
void UpdateRewardScenarioItem::execute() {
    // The flag is cleared at once, so the condition is false from here on, whatever becomes of the
    // popup.
    if (!std::exchange(needToGiveReward_, false)) return finishExecute();
    UDModifications seen{UDModification::createStringUDModification<PersistentPrefModel>(
        higherUserAppVersionKey, PersistentPrefUserData::dataFieldName, Device::appVersion())};
    // The first two parts decide, which is why parse() asks for at least two: 1.4.2 to 1.5.0 is
    // large, 1.4.2 to 1.4.9 isn't.
    bool isLarge = std::ranges::lexicographical_compare(lastVersion_.begin(), lastVersion_.begin() + 2,
                                                        currentVersion_.begin(), currentVersion_.begin() + 2);
    auto product = isLarge ? getProduct(regularUpdateReward) : nullptr;
    if (!product) {
        // The version is stored without a gift, too, or the next start would find the same update
        // again.
        PlayerWallet::apply(seen);
        return finish();
    }
    // The callback holds its own copies of product and seen, so it can run after execute() has
    // returned.
    D::i<IPopupManager>()->openPopup(
        updateRewardPopup,
        {.opened = {this, [=](const Ref<Popup>& popup) { popup.as<UpdateInfoPopup>()->init(product, seen); }},
         .closed = {this, &UpdateRewardScenarioItem::finish},
         .aborted = {this, &UpdateRewardScenarioItem::finishExecute}}); // next time
}

void UpdateRewardScenarioItem::finish() {
    // If the pref still has the older version, the profile keeps its own as well, and the next
    // start can offer the gift again.
    if (D::i<PersistentPrefsManager>()->get(higherUserAppVersionKey) ==
        Device::appVersion()) { // it was taken
        auto& profile = UserProfileController::profile();
        profile.setHigherUserAppVersion(Device::appVersion());
        profile.saveUserProfile();
    }
    auto bundles = NeededBundles::of(NeededBundles::forEvents);
    // When the download call returns true, finishExecute() isn't called here.
    if (bundles.empty() ||
        !DownloadingSceneController::instance()->runBundlesDownloading(bundles, SceneType::Lobby))
        finishExecute();
}

}
