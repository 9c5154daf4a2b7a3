// Makes other blocks of plain coloured ones: choose what, then touch them.
#pragma once

#include "tools/debug/DebugInGameDependedTool.h"

namespace game {

class DebugBlockConverter : public DebugInGameDependedTool {
public:
    std::vector<std::string> allowedViews;
    Ref<Button> buttonTemplate; // with an Image for the block's picture
    Ref<SceneNode> buttonsContent, row;

    void selectView(const std::string& view, const Ref<Button>& button);
    static bool validateCell(const Ref<CellPosition>& position);
    static void describe(Describe<DebugBlockConverter>&);

protected:
    void init() override;
    void onClickActivateButtonInternal() override;
    void onTouchUp(const Ref<CellPosition>& position) override;

private:
    std::string activeView_;
    std::vector<Ref<Button>> allButtons_;
};

}
