// A menu of blocks: one is chosen, and coloured blocks that are touched become it.
#pragma once

#include "engine/ui/Button.h"
#include "level/board/CellPosition.h"
#include "tools/debug/DebugToolsList.h"

namespace game {

class DebugBlockConverterContainer : public DebugToolsList {
public:
    Ref<SceneNode> canvas, rootPanelForBlocks, colapsablepanel;
    Ref<SceneNode> buttonBlueprint; // a Button with a Label
    std::vector<std::string> blocsToGenerate;
    std::vector<std::string> blockViews{"blueBlock",   "redBlock",   "cyanBlock", "yellowBlock",
                                        "purpleBlock", "greenBlock", "blackBlock"}; // that may be changed

    void show();
    void hide();
    void onGeneratorSelected(const std::string& view);
    void collapse();
    bool validateCell(const Ref<CellPosition>& position) const;

    void onEnable() override {}
    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<DebugBlockConverterContainer>&);

private:
    void hearTouches(bool on);
    void listenToTouches() { hearTouches(true); }
    void onTouchUp(const Ref<CellPosition>& position);
    void onActiveSceneChanged(const std::string&, const std::string&) { hide(); }

    std::string selectedView_;
};

}
