#include "ui/popups/BackButtonReceiver.h"

#include "core/registry/ComponentProvider.h"

namespace game {

DESCRIBE(BackButtonReceiver) { d.base<Scriptlet>(); }

void BackButtonReceiver::Setup(Action<> backButtonReceive) {
    Register();
    callback_ = std::move(backButtonReceive);
}

void BackButtonReceiver::Register() {
    auto registrator = D::I<IBackButtonReceiversRegistrator>();
    if (!registrator) return;
    registrator->RegisterReceiver(this);
    isRegistered_ = true;
}

void BackButtonReceiver::Unregister() {
    if (auto registrator = D::I<IBackButtonReceiversRegistrator>()) registrator->UnregisterReceiver(this);
    isRegistered_ = false;
}

bool BackButtonReceiver::BackButtonReceive() {
    if (!std::exchange(isRegistered_, false)) return false;
    callback_();
    return true;
}

}
