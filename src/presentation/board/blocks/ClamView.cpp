/*
 * Shows lives as pearls and swaps the picture between open and shut. A hit shuts it and takes
 * pearls away; the next startStep of the game cycle opens it.
 */
#include "presentation/board/blocks/ClamView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/board/AbstractInGameCycleController.h"

namespace game {

DESCRIBE(ClamView) {
    d.base<BlockView>();
    d.field("pearls", &ClamView::pearls);
    d.field("shut", &ClamView::shut);
}

void ClamView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    showPearls(block->lifeCount);
    S::di<AbstractInGameCycleController>()->startStep.add({this, [this] { showLives(1); }});
}

void ClamView::onDamageEvent(const Ref<Block>& block) {
    BlockView::onDamageEvent(block);
    // After the base call, so that the shut picture is the one that stays.
    picture()->sprite = shut;
    showPearls(block->lifeCount);
}

void ClamView::showPearls(int count) {
    // With 2 lives pearls 0 and 1 are shown, the rest hidden.
    for (size_t i = 0; i < pearls.size(); ++i) pearls[i]->setActive(int(i) < count);
}

}
