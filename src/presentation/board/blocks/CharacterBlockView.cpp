#include "presentation/board/blocks/CharacterBlockView.h"

#include "level/mechanics/CharacterBlock.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(CharacterBlockView) { d.base<MovableBlockView>(); }

void CharacterBlockView::setModel(Ref<Block> block) {
    MovableBlockView::setModel(block);
    movingDuration = CharacterBlock::stepping;
    steps_ = 0;
    auto panda = block.as<CharacterBlock>();
    panda->stepStarted.add({this, [this](const Ref<CellPosition>& from, const Ref<CellPosition>& to) {
                                picture()->sprite =
                                    look().sprites.at(size_t(++steps_) % look().sprites.size());
                                onBlockMoving(from, to);
                                LevelSounds::play("touch");
                            }});
    panda->cameHome.add(
        {this, [this] {
             picture()->sprite = look().sprites.front();
             Tween::moveLocalY(picture()->node(), 0.16f, 0.16).ease(Ease::OutQuad).pingPong(3);
             LevelSounds::play("star");
         }});
}

}
