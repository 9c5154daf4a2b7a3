/*
 * Links an action to the controller's stack of receivers, with a flag that says whether a press
 * may still run it.
 */
#include "ui/popups/BackButtonReceiver.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(BackButtonReceiver) { d.base<Scriptlet>(); }

void BackButtonReceiver::setup(Action<> backButtonReceive) {
    registerReceiver();
    callback_ = std::move(backButtonReceive);
}

void BackButtonReceiver::registerReceiver() {
    auto registrator = D::i<IBackButtonReceiversRegistrator>();
    if (!registrator) return;
    registrator->registerReceiver(this);
    isRegistered_ = true;
}

void BackButtonReceiver::unregisterReceiver() {
    if (auto registrator = D::i<IBackButtonReceiversRegistrator>()) registrator->unregisterReceiver(this);
    isRegistered_ = false;
}

bool BackButtonReceiver::backButtonReceive() {
    // The flag falls before the action runs, so the action can register again. An entry that
    // stayed in the stack after unregisterReceiver() finds it false and passes the press on.
    if (!std::exchange(isRegistered_, false)) return false;
    callback_();
    return true;
}

}
