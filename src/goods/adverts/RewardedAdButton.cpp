/*
 * Ties a button to the conditions for a film and to the actions that reward it. The validator's
 * status sets how the button looks; a press collects the payments from the actions, shows the film
 * and pays when it was watched. The button and the actions are told afterwards, and only if the
 * button still exists.
 */
#include "goods/adverts/RewardedAdButton.h"

#include "core/registry/ComponentProvider.h"
#include "goods/adverts/AdvertisementManager.h"

namespace game {

DESCRIBE(RewardedAdButton) {
    d.base<Scriptlet>();
    d.field("isNeedDisableButton", &RewardedAdButton::isNeedDisableButton);
    d.field("returnInteractable", &RewardedAdButton::returnInteractable);
    d.field("forceRevalidate", &RewardedAdButton::forceRevalidate);
    d.field("isNeedAddVisitModel", &RewardedAdButton::isNeedAddVisitModel);
    d.field("adsAvailableObjects", &RewardedAdButton::adsAvailableObjects);
}

void RewardedAdButton::onCreate() {
    validator_ = node()->get<AdsAvailabilityValidator>();
    button_ = node()->get<Button>();
    actions_ = node()->getAll<AdvertisementWatchCompleteAction>();
    button_->onClick.add({this, &RewardedAdButton::onClick});
    // Joined before init(), so that a status raised during it isn't lost.
    validator_->statusChanged.add({this, &RewardedAdButton::onStatusChanged});
    updateView();
    validator_->init();
}

void RewardedAdButton::revalidate() {
    if (validator_) validator_->validate();
}

void RewardedAdButton::setAdsUnavailableCallback(Action<> callback) {
    adsUnavailable_ = std::move(callback);
    button_->interactable = true;
}

void RewardedAdButton::onStatusChanged(bool isAvailable) {
    // Each report of an available film adds a visit and saves the profile at once, even if the
    // button was available already.
    if (auto profile = AdHistory::profile(); profile && isAvailable && isNeedAddVisitModel) {
        profile->advertisementVisitModel().push_back(
            {DateTimeProvider::now(), validator_->location, AdHistory::currentSession()});
        profile->saveUserProfile();
    }
    updateView();
}

void RewardedAdButton::updateView() {
    // The old value is kept for comparison, since availabilityChanged is raised only when the
    // answer differs.
    bool before = std::exchange(isAvailable_, validator_->isValid());
    setViewStatus(isAvailable_);
    if (before != isAvailable_) availabilityChanged.raise();
}

void RewardedAdButton::setViewStatus(bool isAvailable) {
    adsAvailableObjects.setStatus(isAvailable);
    button_->interactable = isAvailable;
}

void RewardedAdButton::onClick() {
    if (isWatching_) return;
    auto adverts = D::i<AdvertisementManager>();
    // Asked again at the press, because the film may have gone since the last status.
    if (!adverts || !adverts->isRewardedVideoReady(validator_->location)) return adsUnavailable_();
    // The payments are collected before the film, so that paying needs neither the button nor its
    // actions.
    std::vector<Action<>> payments;
    for (auto& action : actions_) {
        action->onBeforeAdShow();
        payments.push_back(action->payment());
    }
    isWatching_ = true;
    // The session is the one of the press, and the film is counted for it even if another has
    // begun by the end. Only a watched result pays.
    button_->interactable = false;
    // Another scene may have come when the film ends. It is paid all the same.
    auto finish = [payments, button = Ref(this),
                   session = AdHistory::currentSession()](const AdShowResult& result) {
        if (result.isWatched()) {
            for (auto& pay : payments) guarded([&] { pay(); });
            AdHistory::add(result.location, session);
        }
        Action<> show = [button, isWatched = result.isWatched()] {
            if (button) button->onWatched(isWatched);
        };
        // A reward can be reported while the film is still on screen, so the view's part is handed
        // to whenGone; a failure is shown directly.
        result.isWatched() ? D::i<AdvertisementManager>()->whenGone(show) : show();
    };
    adverts->showRewarded(validator_->location, finish, false);
}

void RewardedAdButton::onWatched(bool isWatched) {
    isWatching_ = false;
    button_->interactable = returnInteractable || !isWatched;
    // Comes after the line above and so wins over returnInteractable. With the default settings a
    // watched film switches the offer off, and an unwatched one leaves it pressable.
    if (isWatched && isNeedDisableButton) setViewStatus(false);
    for (auto& action : actions_)
        guarded([&] { isWatched ? action->onWatchSuccessfullyComplete() : action->onWatchFailed(); });
    // Runs after the actions, so the conditions see what they changed, and it may switch the offer
    // on again.
    if (forceRevalidate) {
        validator_->validate();
        updateView();
    }
    watched.raise(isWatched);
}

}
