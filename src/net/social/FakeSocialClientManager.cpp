/*
 * Plays the log-in without a network. init() succeeds at once with nobody logged in; logIn() opens
 * a window that offers the last id, and onWindowClosed() decides how it ended.
 */
#include "net/social/FakeSocialClientManager.h"

#include "engine/device/Prefs.h"
#include "net/social/FakeSocialUser.h"

namespace game {

SocialUserPtr FakeSocialClientManager::createSocialUser(const std::string& uid) {
    return std::make_shared<FakeSocialUser>(uid);
}

void FakeSocialClientManager::init() {
    setLogIn(false);
    onInitSuccess();
}

void FakeSocialClientManager::logIn() {
    if (window_) return; // its answer is for all
    window_ = FakeSocialLoginWindow::open(Prefs::getText(savedUidKey));
    window_->closed.add({this, &FakeSocialClientManager::onWindowClosed});
}

void FakeSocialClientManager::onWindowClosed(bool isSuccessful, const std::string& uid) {
    // Saved even when the log-in is to fail, so the next window offers the same id.
    if (!uid.empty()) {
        Prefs::setText(savedUidKey, uid);
        Prefs::save();
    }
    bool isLoggedIn = isSuccessful && !uid.empty();
    setLogIn(isLoggedIn);
    if (!isLoggedIn) return onLogInFailed(LoginFailReason::Unknown, "");
    // The user is set before success is told, so that whoever hears of it finds the user there.
    setUser(createSocialUser(uid));
    onLogInSuccess();
}

void FakeSocialClientManager::logOut() {
    setLogIn(false);
    onLogoutSuccess();
}

}
