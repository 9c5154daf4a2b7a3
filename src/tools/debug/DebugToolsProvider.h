// The quick menus: one for each kind of scene. Knows which tool is at work, and tells the menu when it has done it.
#pragma once

#include "tools/debug/BaseDebugTool.h"
#include "tools/debug/DebugToolsList.h"

namespace game {

class DebugToolsProvider : public BaseDebugComponent {
public:
    struct ToolSelector {
        std::string sceneName; // a kind of scene, such as "InGame"
        Ref<DebugToolsList> toolsList;
        static void describe(Describe<ToolSelector>&);
    };
    std::vector<ToolSelector> toolSelector;

    void activateTools();
    void onCloseMenu();
    void onToolActivated(const Ref<BaseDebugTool>& tool) { currentActiveTool_ = tool; }
    void onToolUsed(const Ref<BaseDebugTool>& tool);
    bool isMenuShown() const { return currentActiveToolsList_ && currentActiveToolsList_->isActive(); }
    const Ref<BaseDebugTool>& currentActiveTool() const { return currentActiveTool_; }
    static void describe(Describe<DebugToolsProvider>&);

protected:
    void init() override;

private:
    Ref<DebugToolsList> currentActiveToolsList_;
    Ref<BaseDebugTool> currentActiveTool_;
};

}
