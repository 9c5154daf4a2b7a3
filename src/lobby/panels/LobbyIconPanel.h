// A column of icons that the player can scroll.
#pragma once

#include "engine/ui/ScrollView.h"
#include "lobby/panels/AbstractLobbyIconPanel.h"

namespace game {

class LobbyIconPanel : public AbstractLobbyIconPanel {
public:
    int panelCapacity = 4;
    Ref<ScrollView> scrollView;

    int places() const override { return panelCapacity; }
    static void describe(Describe<LobbyIconPanel>&);

protected:
    Ref<SceneNode> wrappersParent() const override { return scrollView->content->node(); }
};

}
