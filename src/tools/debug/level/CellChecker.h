// Tells all about a place of the board that is touched: its ground and its blocks, layer by layer.
#pragma once

#include "tools/debug/DebugInGameDependedTool.h"
#include "tools/debug/DebugToolsMessage.h"

namespace game {

class CellChecker : public DebugInGameDependedTool {
public:
    Ref<DebugToolsMessage> msg;

    static std::string getCellPosInfo(const Ref<CellPosition>& position);
    static std::string getCellInfo(const CellPosition& position, size_t layer);
    static std::string getBlockInfo(const LifeRef<Block>& block, bool isDecorated);

    void onDisable() override;
    static void describe(Describe<CellChecker>&);

protected:
    void onClickActivateButtonInternal() override;
    void onTouchUp(const Ref<CellPosition>& position) override;
};

}
