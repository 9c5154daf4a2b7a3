// The developer panel: tabs with the tools that serve the present scene. It ends with that scene; a tool that was pulled out
// of it stays.
#pragma once

#include "tools/debug/BaseDebugComponent.h"
#include "tools/debug/DebugToolsView.h"

namespace game {

class DebugToolsManager : public BaseDebugComponent {
public:
    Ref<DebugToolsView> debugToolsView;

    void activateTools();
    void show() { debugToolsView->node()->setActive(true); }
    void hide() { debugToolsView->node()->setActive(false); }
    bool isShown() const { return debugToolsView->node()->isActive(); }

    static void describe(Describe<DebugToolsManager>&);

private:
    void onSceneStartLoading(const std::string& sceneName);
};

}
