// Shows some signs of its scene as long as its node is there, such as the purse beside a popup that sells.
#pragma once

#include "app/panel/UIPanelItemsController.h"

namespace game {

class TopPanelItemViewShowerComponent : public Scriptlet {
public:
    bool showOnEnable = true;
    std::vector<std::string> topPanelResources; // names of the signs
    Ref<SceneNode> standIn;                     // seen where the scene has none of them; may be missing

    void onEnable() override;
    void onDisable() override;
    static void describe(Describe<TopPanelItemViewShowerComponent>&);
};

}
