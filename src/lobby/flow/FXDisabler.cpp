/*
 * Registers itself as a scene component when it is created.
 */
#include "lobby/flow/FXDisabler.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(FXDisabler) { d.base<Scriptlet>(); }

void FXDisabler::onCreate() { SceneComponentProvider::registerComponent<FXDisabler>(this); }

}
