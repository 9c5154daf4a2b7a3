/*
 * Holds the three offers and runs one at a time. Once the data is loaded, init builds them and
 * listens for scenes; each lobby picks an offer if none is active, and then tells all of them that
 * the lobby is there. When the active one completes, the manager lets go of it and takes the same
 * step again.
 */
#include "shop/social/FacebookOfferManager.h"

#include "app/scenes/SceneLoaderManager.h"
#include "core/registry/ComponentProvider.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "engine/device/Device.h"
#include "shop/social/FacebookLoginOffer.h"

namespace game {

DESCRIBE(FacebookOfferManager) { d.implements<IStartService>().creates<IStartService>(); }

void FacebookOfferManager::make() {
    ComponentProvider::registerComponent<FacebookOfferManager>(shared_from_this());
}

void FacebookOfferManager::onDataLoaded() { init(D::i<GameParameters>()->data()[paramKey]); }

void FacebookOfferManager::onNewProgress() {
    // Until init has run there is nothing to rebuild.
    if (offers_.empty()) return;
    // The old offer isn't in the list that comes next. If it stayed here, initOffers would be
    // skipped and no new offer could start.
    currentActiveOffer_ = nullptr;
    makeOffers(D::i<GameParameters>()->data()[paramKey]);
}

void FacebookOfferManager::init(const GameParametersCollection& offers) {
    makeOffers(offers);
    SceneLoaderManager::instance()->sceneReadyToShow.add({this, &FacebookOfferManager::onSceneLoaded});
    onSceneLoaded();
}

void FacebookOfferManager::makeOffers(const GameParametersCollection& offers) {
    // The order is the priority, as initOffers takes the first offer whose conditions are met.
    offers_ = {std::make_shared<FacebookLoginOffer>(loginOffer, offers[loginOffer]),
               std::make_shared<FacebookInviteOffer>(inviteOffer, offers[inviteOffer]),
               std::make_shared<InstagramInviteOffer>(instagramOffer, offers[instagramOffer])};
}

std::shared_ptr<BaseFacebookOffer> FacebookOfferManager::offer(const std::string& name) const {
    auto found = std::ranges::find(offers_, name, &BaseFacebookOffer::name);
    return found == offers_.end() ? nullptr : *found;
}

bool FacebookOfferManager::isInternetAvailable() { return Device::online(); }
bool FacebookOfferManager::loginFBRewardReceived() const {
    auto login = offer(loginOffer);
    return login && login->offerCompleted();
}
bool FacebookOfferManager::loginFBShowGift() const {
    auto login = offer(loginOffer);
    return login && !login->offerCompleted() && login->product();
}

void FacebookOfferManager::onSceneLoaded() {
    if (SceneLoaderManager::activeSceneType() != SceneType::Lobby) return;
    // A new offer starts before the loop, so it gets its onLobby in this same visit.
    if (!currentActiveOffer_) initOffers();
    for (auto& one : offers_) one->onLobby();
}

void FacebookOfferManager::initOffers() {
    if (!isInternetAvailable()) return;
    auto next = std::ranges::find_if(
        offers_, [level = Player::level()](auto& one) { return one->conditionsAreMet(level); });
    if (next == offers_.end()) return;
    currentActiveOffer_ = *next;
    // Listens before the start, so that a completion during startOffer is heard too.
    currentActiveOffer_->onOfferCompleted.add({this, &FacebookOfferManager::onOfferCompleted});
    currentActiveOffer_->startOffer();
}

// The next one may begin at once.
void FacebookOfferManager::onOfferCompleted() {
    if (!currentActiveOffer_) return;
    // The pointer must be empty before onSceneLoaded, or that would not look for the next offer.
    std::exchange(currentActiveOffer_, nullptr)
        ->onOfferCompleted.remove({this, &FacebookOfferManager::onOfferCompleted});
    onSceneLoaded();
}

}
