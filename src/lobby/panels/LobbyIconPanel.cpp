#include "lobby/panels/LobbyIconPanel.h"

namespace game {

DESCRIBE(LobbyIconPanel) {
    d.base<AbstractLobbyIconPanel>();
    d.field("panelCapacity", &LobbyIconPanel::panelCapacity);
    d.field("scrollView", &LobbyIconPanel::scrollView);
}

}
