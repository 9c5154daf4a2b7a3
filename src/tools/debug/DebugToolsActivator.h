// Opens the developer panel on the screen's topmost canvas.
#pragma once

#include "tools/debug/BaseDebugComponent.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class DebugToolsActivator : public BaseDebugComponent {
public:
    AssetReference link; // the panel

    void activateTools();
    static void describe(Describe<DebugToolsActivator>&);

private:
    Steplet activateWhenLoaded();
    void activate();
    static Ref<SceneNode> findParent(int layer);
};

}
