/*
 * Holds the two actions of the current move and runs one when its button is pressed, with the back
 * button set to the second. show() puts them in and hide() drops them, so onCreate() connects the
 * buttons just once.
 */
#include "lobby/select/MoveButtons.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(MoveButtons) {
    d.base<Scriptlet>();
    d.field("container", &MoveButtons::container);
    d.field("buttonsYes", &MoveButtons::buttonsYes);
    d.field("buttonsNo", &MoveButtons::buttonsNo);
}

void MoveButtons::onCreate() {
    SceneComponentProvider::registerComponent<MoveButtons>(this);
    backButton_ = node()->add<BackButtonReceiver>();
    // The move may take its actions away while they run.
    buttonsYes->onClick.add({this, [this] { run(onYes_); }});
    buttonsNo->onClick.add({this, [this] { run(onNo_); }});
}

void MoveButtons::show(Action<> onYes, Action<> onNo) {
    onYes_ = std::move(onYes);
    onNo_ = std::move(onNo);
    container->setActive(true);
    backButton_->setup({this, [this] { run(onNo_); }});
}

void MoveButtons::hide() {
    // Emptied actions keep nothing of a finished move.
    onYes_ = onNo_ = {};
    container->setActive(false);
    backButton_->unregisterReceiver();
}

}
