/*
 * Follows the log-in offer from its start to its gift. startOffer listens to the social network
 * and, where it is supported, to the Apple log-in; the first success sets loginSuccess_ and drops
 * both listeners. The gift isn't given at that moment but in the next onLobby.
 */
#include "shop/social/FacebookLoginOffer.h"

#include "core/registry/ComponentProvider.h"
#include "net/social/AppleIDProvider.h"

namespace game {

bool FacebookLoginOffer::isLoggedIn() {
    auto network = D::i<ISocialNetworkService>();
    return network && network->isLogIn();
}

bool FacebookLoginOffer::conditionsAreMet(int userLevel) const {
    return BaseFacebookOffer::conditionsAreMet(userLevel) && !isLoggedIn();
}

void FacebookLoginOffer::startOffer() {
    BaseFacebookOffer::startOffer();
    // The base may leave the offer inactive; then no listener is added.
    if (!isOfferActive()) return;
    // Who is logged in already needs no listeners: the next onLobby finds the flag set.
    loginSuccess_ = isLoggedIn() || AppleIDProvider::isLogin;
    if (loginSuccess_) return;
    if (auto network = D::i<ISocialNetworkService>())
        network->loginCompleted().add({this, &FacebookLoginOffer::onNetworkLogin});
    if (AppleIDProvider::isSupportedPlatform)
        AppleIDProvider::onLogin.add({this, &FacebookLoginOffer::onAppleLogin});
}

void FacebookLoginOffer::onNetworkLogin(bool isSuccess, LoginFailReason, const std::string&) {
    if (isSuccess) onLoggedIn();
}

void FacebookLoginOffer::onAppleLogin(bool isSuccess) {
    if (isSuccess) onLoggedIn();
}

void FacebookLoginOffer::onLoggedIn() {
    loginSuccess_ = true;
    if (auto network = D::i<ISocialNetworkService>())
        network->loginCompleted().remove({this, &FacebookLoginOffer::onNetworkLogin});
    AppleIDProvider::onLogin.remove({this, &FacebookLoginOffer::onAppleLogin});
}

void FacebookLoginOffer::onLobby() {
    if (!isOfferActive() || !loginSuccess_) return BaseFacebookOffer::onLobby();
    // An offer that is completed is stopped here, so its gift isn't given a second time.
    if (offerCompleted())
        stopOffer();
    else
        giveReward();
}

}
