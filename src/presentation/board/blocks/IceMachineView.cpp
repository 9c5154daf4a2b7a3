/*
 * Spins a crank, with a sound, each time the block raises its freezes event.
 */
#include "presentation/board/blocks/IceMachineView.h"

#include "level/blocks/obstacles/IceGeneratorBlock.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(IceMachineView) {
    d.base<BlockView>();
    d.field("crank", &IceMachineView::crank);
}

void IceMachineView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    block.as<IceGeneratorBlock>()->freezes.add(
        {this, [this] {
             auto turn = [this](float angle) { crank->setLocalEuler({0, 0, -angle}); };
             // Two full turns, so the crank comes to rest just as it stood. It is the angle that
             // is eased: slow at both ends.
             Tween::value(crank, 0, 720, 0.6, {this, turn}).ease(Ease::InOutQuad);
             LevelSounds::play("ice_break");
         }});
}

}
