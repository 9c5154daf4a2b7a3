/*
 * Shows a text about the touched board position while the tool is on. The text is put together
 * from the outside in: the position itself, then its cells by layer, then its block and the blocks
 * that one decorates. The cell and block parts call themselves for the next layer, and a missing
 * layer ends the chain.
 */
#include "tools/debug/level/CellChecker.h"

#include "engine/base/Text.h"

namespace game {

DESCRIBE(CellChecker) {
    d.base<DebugInGameDependedTool>();
    d.field("msg", &CellChecker::msg);
}

static std::string yesNo(bool value) { return value ? "True" : "False"; }
static std::string pointOf(const Ref<SceneNode>& node) {
    Vec3 point = node->position();
    return Text::format("({0:0.0}, {1:0.0}, {2:0.0})", point.x, point.y, point.z);
}

void CellChecker::onClickActivateButtonInternal() {
    // Asked before the base class handles the click, while isActivated still tells the old state:
    // the message closes when the tool is about to be switched off.
    if (isActivated()) msg->close();
    DebugInGameDependedTool::onClickActivateButtonInternal();
}

// Switching off goes through the button's own path, so the message is closed too.
void CellChecker::onDisable() {
    if (isActivated()) onClickActivateButton();
}

void CellChecker::onTouchUp(const Ref<CellPosition>& position) { msg->show(getCellPosInfo(position), {}); }

std::string CellChecker::getCellPosInfo(const Ref<CellPosition>& position) {
    if (!position) return "CellPosition is null";
    // Column and row are given within the sector first, then across the whole board in brackets.
    return Text::format(
               "CellPosition\nname: {0}\nc: {1} ({2}) r: {3} ({4})\nIsLock: {5}\nshuffleLockBit: {6}\n"
               "position: {7}\n\n",
               position->node()->name, position->currentSectorLocalCol, position->globalCol,
               position->currentSectorLocalRow, position->globalRow, yesNo(position->isLock()),
               position->shuffleLockBit, pointOf(position->node())) +
           getCellInfo(*position, 0);
}

// With two cells, layer 0 writes "Cell", layer 1 writes "Decorated Cell", and layer 2 is past the
// end and adds only a line break. A position without cells gives "Cell is null" and still goes on
// to the block.
std::string CellChecker::getCellInfo(const CellPosition& position, size_t layer) {
    bool isInner = layer > 0;
    std::string text = isInner ? "\n" : "Cell is null\n";
    if (layer < position.cells().size()) {
        auto& cell = position.cells()[layer];
        text =
            Text::format(
                "{0}Cell\nname: {1}\ncellModel.Type: {2}\ncellModelView: {3}\nlockBit: {4}\nlifeCount: {5}\n"
                "position: {6}\n\n",
                isInner ? "Decorated " : "", cell->node()->name, cell->cellModel->type, cell->cellModel->view,
                cell->lockBit, cell->lifeCount, pointOf(cell->node())) +
            getCellInfo(position, layer + 1);
    }
    // Only the outermost call adds the block; otherwise it would appear once for each layer.
    return isInner ? text : text + getBlockInfo(position.block(), false);
}

// Follows decoratedBlock until it is null. isDecorated tells the two ends apart: a null at the
// start means the position has no block, a later one just closes the text.
std::string CellChecker::getBlockInfo(const LifeRef<Block>& block, bool isDecorated) {
    if (!block) return isDecorated ? "\n" : "Block is null\n";
    return Text::format("{0}Block\nname: {1}\nblockmodel.Type: {2}\nblockModel.View: {3}\ndamageBypass: "
                        "{4}\ndynamic: {5}\n",
                        isDecorated ? "Decorated " : "", block->node()->name, block->blockModel->type,
                        block->blockModel->view, yesNo(block->damageBypass()), yesNo(block->dynamic())) +
           Text::format(
               "IsCollapsing: {0}\nIsKindaCollapsing: {1}\nlifeCount: {2}\nlinkBit: {3}\nposition: {4}\n\n",
               yesNo(block->isCollapsing()), yesNo(block->isKindaCollapsing), block->lifeCount,
               block->linkBit(), pointOf(block->node())) +
           getBlockInfo(block->decoratedBlock(), true);
}

}
