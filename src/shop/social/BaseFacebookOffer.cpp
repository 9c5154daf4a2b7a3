/*
 * Runs a one-time gift through its life: begun or skipped for a session, shown as a lobby icon,
 * rewarded, and then stopped for good. Its progress lies in persistent prefs under the offer's
 * name, while isOfferActive_, rewarding_ and iconShowCounter_ last only as long as the object.
 * startOffer has to make it active before onLobby adds an icon. giveReward queues the reward popup
 * in the lobby, and closing that popup completes the offer.
 */
#include "shop/social/BaseFacebookOffer.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "core/steplets/TimeUtils.h"
#include "data/entities/AbstractGEManager.h"
#include "data/parameters/PathAndBundleNamePairExtensions.h"
#include "engine/device/Device.h"
#include "lobby/panels/LobbyIconContainerManager.h"
#include "lobby/scenarios/LobbyIdleScenario.h"
#include "shop/offers/OfferPace.h"
#include "ui/popups/IPopupManager.h"

namespace game {

// The product is looked up at once, so the entity manager must already be there with its models.
BaseFacebookOffer::BaseFacebookOffer(std::string name, const GameParametersCollection& parameters)
    : name_(std::move(name)), levelStartFrom_(parameters.getInt(levelStartFromParam, 1)),
      mainPopupName_(parameters.getString("popup")),
      product_(D::i<AbstractGEManager>()->getModelManager()->getModel<ProductModel>(
          parameters.getString(productNameParam))),
      iconRef_(PathAndBundleNamePairExtensions::fromGameParameters(parameters["icon"])) {
    iconRef_.loadAssetAsync();
}

int BaseFacebookOffer::pref(const std::string& key) const {
    // A pref that was never set reads as -1, which means not completed, no sessions to skip, and
    // no count of icon sessions yet.
    return D::i<IPersistentPrefs>()->getInt(name_ + key, -1);
}
void BaseFacebookOffer::setPref(const std::string& key, int value) {
    D::i<IPersistentPrefs>()->setInt(name_ + key, value);
}

bool BaseFacebookOffer::offerCompleted() const { return pref("") == 1; }
int BaseFacebookOffer::sessionCounter() const { return pref(sessionCountPref); }
int BaseFacebookOffer::showSessionCounter() const { return pref(sessionShowIconInNextSessionsPref); }

bool BaseFacebookOffer::conditionsAreMet(int userLevel) const {
    return !offerCompleted() && userLevel >= levelStartFrom_ && product_;
}

void BaseFacebookOffer::startOffer() {
    // After a "not now" the counter is 3: three calls bring it to 0 without activating the offer,
    // and the fourth goes on. Skipping comes first, so a skipped session can't end the offer.
    if (sessionCounter() > 0) return setSessionCounter(sessionCounter() - 1);
    if (showSessionCounter() == 0) return stopOffer();
    isOfferActive_ = true;
}

void BaseFacebookOffer::stopOffer() {
    hideIcon();
    // Stored before the event is raised, so that listeners already find the offer completed.
    setPref("", 1);
    isOfferActive_ = false;
    onOfferCompleted.raise();
}

void BaseFacebookOffer::onLobby() {
    // A "not now" leaves the offer active, so the counter has to be asked too, or the icon would
    // return at the next visit to the lobby.
    if (sessionCounter() < 1 && isOfferActive_) addIcon();
}

// There are never too many buttons of offers; this one has no end of its own.
void BaseFacebookOffer::addIcon() {
    auto icons = S::di<LobbyIconContainerManager>();
    auto pace = D::i<OfferPace>();
    if (!icon_ && icons && !iconRef_.isEmpty() && (!pace || pace->mayHaveButton(name_))) {
        icon_ = icons->addIcon(name_, iconRef_);
        if (icon_) icon_->init({this, &BaseFacebookOffer::lobbyButtonAction}, {}, true);
        if (icon_ && pace) pace->takeButton(name_, TimeUtils::getUnixTimeStamp() + TimeUtils::daySeconds);
    }
    // Counts once for each life of this object, however often the lobby is entered: 5 becomes 4 on
    // the first visit and stays so. At 0 the next startOffer stops the offer; -1 is left alone.
    if (showSessionCounter() > 0 && iconShowCounter_ == 0) setShowSessionCounter(showSessionCounter() - 1);
    ++iconShowCounter_;
}

void BaseFacebookOffer::hideIcon() {
    if (icon_) icon_->hide();
    if (auto pace = D::i<OfferPace>()) pace->leaveButton(name_);
}

void BaseFacebookOffer::notNowAction() {
    hideIcon();
    setSessionCounter(doNotShowIconInNextSessions);
}

void BaseFacebookOffer::startCountSessions() {
    // Only an unset count is filled, so opening the window again doesn't grant five more sessions.
    if (showSessionCounter() == -1) setShowSessionCounter(showIconInNextSessions);
}

bool BaseFacebookOffer::openUnlessOffline(const std::string& popupName, Action<Ref<Popup>> opened) {
    // Asked once, so that the popup's name and its callback agree. The callback is dropped when
    // offline, as it is meant for the other popup.
    bool isOnline = Device::online();
    D::i<IPopupManager>()->openPopup(isOnline ? popupName : noInternetPopup,
                                     {.opened = isOnline ? std::move(opened) : Action<Ref<Popup>>()});
    return isOnline;
}

void BaseFacebookOffer::lobbyButtonAction() {
    openUnlessOffline(mainPopupName_,
                      {this, [this](const Ref<Popup>& popup) {
                           // The popup receives a shared pointer, so the offer itself must be
                           // owned by one.
                           popup->objectiveInit({Value(shared_from_this()), Value(product_->name())});
                       }});
}

void BaseFacebookOffer::giveReward() {
    auto queue = S::di<LobbyIdleScenario>();
    // Sets rewarding_ only if there is a queue, and goes on only if it wasn't set before. A second
    // call during a reward does nothing, and a call without a lobby leaves the way free for a
    // later one.
    if (std::exchange(rewarding_, rewarding_ || queue) || !queue) return;
    queue->addHighPriorityScenario(
        std::make_shared<AsyncScenarioItem>(Action<Action<>>{this, &BaseFacebookOffer::openRewardPopup}));
}

// The goods and the mark that they were given come together.
void BaseFacebookOffer::openRewardPopup(const Action<>& done) {
    auto opened = [this](const Ref<Popup>& popup) { popup->objectiveInit({Value(product_), Value(name_)}); };
    auto closed = [this, done] {
        rewarding_ = false;
        // The hook for derived offers runs before the offer is marked as completed. done comes
        // last, as it lets the lobby's queue move on.
        onRewardReceived();
        stopOffer();
        done();
    };
    // An aborted popup doesn't complete the offer: with rewarding_ cleared, giveReward can queue
    // it again. The queue still has to hear done.
    auto aborted = [this, done] {
        rewarding_ = false;
        done();
    };
    D::i<IPopupManager>()->openPopup(
        rewardPopup, {.opened = {this, opened}, .closed = {this, closed}, .aborted = {this, aborted}});
}

}
