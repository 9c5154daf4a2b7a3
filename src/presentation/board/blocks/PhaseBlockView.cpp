/*
 * Chooses the sprite by the countdown instead of the lives. The first one is set directly in
 * setModel and is therefore silent; later ones go through showPhase.
 */
#include "presentation/board/blocks/PhaseBlockView.h"

#include "level/blocks/special/ICountdown.h"

namespace game {

DESCRIBE(PhaseBlockView) { d.base<BlockView>(); }

void PhaseBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    block->blockDataChanged.add({this, &PhaseBlockView::showPhase});
    showLives(block.as<ICountdown>()->countdownValue());
}

void PhaseBlockView::onDamageEvent(const Ref<Block>& block) {
    BlockView::onDamageEvent(block);
    // Puts the sprite for the countdown back over what the base class shows for a hit.
    showPhase(block);
}

void PhaseBlockView::showPhase(const Ref<Block>& block) {
    auto before = picture()->sprite;
    showLives(block.as<ICountdown>()->countdownValue());
    // Several counts may share a sprite; only a visible change is heard.
    if (picture()->sprite != before) play("damage");
}

}
