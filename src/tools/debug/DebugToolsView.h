// The panel's tabs, of which one is open. The panel is as high as its page.
#pragma once

#include "tools/debug/ToolTab.h"

namespace game {

class DebugToolsView : public Scriptlet {
public:
    Ref<SceneNode> tabParent;
    Ref<ToolTab> toolTabTemplate;
    Ref<UiRect> panel;
    float frame = 74; // what the panel needs around a page

    const std::vector<Ref<ToolTab>>& toolTabs() const { return toolTabs_; }
    void arrange();
    Ref<ToolTab> addTab(const std::string& category); // or the one that is there already

    void onCreate() override;
    void onLateFrame() override { arrange(); }
    static void describe(Describe<DebugToolsView>&);

private:
    void onTabOpened(const Ref<ToolTab>& opened);
    void shareWidth();
    void fit(float height);

    std::vector<Ref<ToolTab>> toolTabs_; // in the order in which they came
};

}
