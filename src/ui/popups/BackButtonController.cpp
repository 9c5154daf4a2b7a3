/*
 * Keeps the receivers as a stack and, at a press, takes them off from the top until one uses the
 * press up.
 */
#include "ui/popups/BackButtonController.h"

#include "core/registry/ComponentProvider.h"
#include "engine/device/Input.h"
#include "engine/scene/Time.h"

namespace game {

DESCRIBE(BackButtonController) { d.base<Scriptlet>(); }

void BackButtonController::onCreate() {
    ComponentProvider::registerComponent<IBackButtonReceiversRegistrator>(this);
}

void BackButtonController::registerReceiver(Ref<IBackButtonReceiver> receiver) {
    receivers_.push_back(std::move(receiver));
}

void BackButtonController::unregisterReceiver(const Ref<IBackButtonReceiver>& receiver) {
    // An older receiver stays in the stack and may still be asked later, so it must be able to
    // refuse.
    if (!receivers_.empty() && receivers_.back() == receiver) receivers_.pop_back();
}

void BackButtonController::onFrame() {
    // After a press at 5.0 one at 5.6 is ignored; the next counts only after 6.0.
    if (!Input::key(Key::Back) || Time::real() - lastPressed_ <= pressDelay) return;
    lastPressed_ = Time::real();
    press();
}

void BackButtonController::press() {
    while (!receivers_.empty()) {
        auto receiver = std::move(receivers_.back());
        // Taken off before the call, so a receiver can register again from within
        // backButtonReceive without losing the new entry.
        receivers_.pop_back();
        auto component = receiver.as<Scriptlet>();
        if (!receiver || (component && !component->node()->isActive())) continue;
        if (receiver->backButtonReceive()) return;
    }
}

}
