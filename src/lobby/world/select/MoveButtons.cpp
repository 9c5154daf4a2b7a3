/*
 * Passes taps on the two buttons to the actions of the current move. The actions are read at the
 * tap, and run holds its own copy while it is called.
 */
#include "lobby/world/select/MoveButtons.h"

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
    // The move may take its actions away while they run.
    buttonsYes->onClick.add({this, [this] { run(onYes); }});
    buttonsNo->onClick.add({this, [this] { run(onNo); }});
}

}
