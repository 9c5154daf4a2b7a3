// Nodes that are shown on one type of screen only. The two names are crossed, and stored scenes rely on it:
// mobileObjects are for tablets, tabletObjects for phones.
#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/view/UIScreenTypeManager.h"

namespace game {

class VisibilityByScreenTypeObjects : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> mobileObjects, tabletObjects;

    void onEnable() override;
    static void describe(Describe<VisibilityByScreenTypeObjects>&);

private:
    void show(ScreenType type) const;

    Ref<UIScreenTypeManager> screenTypeManager_;
};

}
