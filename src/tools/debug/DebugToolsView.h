// The panel's tabs, of which one is open.
#pragma once

#include "tools/debug/ToolTab.h"

namespace game {

class DebugToolsView : public Scriptlet {
public:
    Ref<SceneNode> tabParent;
    Ref<ToolTab> toolTabTemplate;

    const std::vector<Ref<ToolTab>>& toolTabs() const { return toolTabs_; }
    Ref<ToolTab> addTab(const std::string& category); // or the one that is there already

    void onCreate() override;
    static void describe(Describe<DebugToolsView>&);

private:
    void onTabOpened(const Ref<ToolTab>& opened);

    std::vector<Ref<ToolTab>> toolTabs_; // in the order in which they came
};

}
