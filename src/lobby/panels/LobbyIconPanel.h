// A column of icons that the player can scroll. Where just a little room is missing all get smaller; else one that isn't whole
// at an edge fades.
#pragma once

#include "engine/ui/ScrollView.h"
#include "lobby/panels/AbstractLobbyIconPanel.h"

namespace game {

class LobbyIconPanel : public AbstractLobbyIconPanel {
public:
    int panelCapacity = 4;
    Ref<ScrollView> scrollView;

    Ref<SceneNode> more; // seen while others wait below

    int places() const override { return panelCapacity; }
    void onFrame() override;
    static void describe(Describe<LobbyIconPanel>&);

protected:
    Ref<SceneNode> wrappersParent() const override { return scrollView->content->node(); }
};

}
