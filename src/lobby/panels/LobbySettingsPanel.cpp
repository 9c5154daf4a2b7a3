#include "lobby/panels/LobbySettingsPanel.h"

#include "app/panel/PanelItemView.h"
#include "core/registry/SceneComponentProvider.h"
#include "ui/widgets/ScrollSettingsPanel.h"

namespace game {

DESCRIBE(LobbySettingsPanel) {
    d.base<Scriptlet>();
    d.field("gear", &LobbySettingsPanel::gear);
}

void LobbySettingsPanel::onCreate() { SceneComponentProvider::registerComponent<LobbySettingsPanel>(this); }

void LobbySettingsPanel::onStart() {
    auto settings = node()->get<ScrollSettingsPanel>();
    node()->inParents<PanelItemView>()->leaves.add({settings.get(), &ScrollSettingsPanel::hidePanel});
}

}
