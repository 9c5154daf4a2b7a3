/*
 * Registers the panel on creation, so that it can be found by its type.
 */
#include "lobby/flow/panels/LobbySettingsPanel.h"

#include "core/registry/SceneComponentProvider.h"

namespace game {

DESCRIBE(LobbySettingsPanel) { d.base<Scriptlet>(); }

void LobbySettingsPanel::onCreate() { SceneComponentProvider::registerComponent<LobbySettingsPanel>(this); }

}
