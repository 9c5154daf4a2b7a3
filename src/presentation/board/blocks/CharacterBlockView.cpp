/*
 * Animates a block that walks in steps and celebrates when it comes home. Both are driven by
 * events of the model: stepStarted changes the sprite and starts the walk of the base class,
 * cameHome starts rejoice.
 */
#include "presentation/board/blocks/CharacterBlockView.h"

#include "engine/assets/Assets.h"
#include "level/board/InGameGrid.h"
#include "level/mechanics/CharacterBlock.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(CharacterBlockView) { d.base<MovableBlockView>(); }

void CharacterBlockView::setModel(Ref<Block> block) {
    MovableBlockView::setModel(block);
    // onBlockMoving reads this for each walk, so the picture takes as long as the model's step.
    movingDuration = CharacterBlock::stepping;
    steps_ = 0;
    auto panda = block.as<CharacterBlock>();
    panda->stepStarted.add({this, [this](const Ref<CellPosition>& from, const Ref<CellPosition>& to) {
                                // With three sprites the steps show 1, 2, 0, 1 and so on; sprite 0
                                // is also the one for standing. The list must not be empty, as its
                                // size is the divisor.
                                picture()->sprite =
                                    look().sprites.at(size_t(++steps_) % look().sprites.size());
                                onBlockMoving(from, to);
                                LevelSounds::play("touch");
                            }});
    panda->cameHome.add({this, &CharacterBlockView::rejoice});
}

// It jumps as high as a block, with a heart above it.
void CharacterBlockView::rejoice() {
    picture()->sprite = look().sprites.front();
    float high = InGameGrid::live()->cellHeight;
    Tween::moveLocalY(picture()->node(), high, 0.22).ease(Ease::OutQuad).pingPong(3);
    // A sibling of this view, not its child, so it does not follow the view's own movements.
    auto heart = SceneNode::create("Heart", node()->parent());
    auto drawing = heart->add<SpriteRenderer>();
    drawing->sprite = Assets::load<Sprite>("ui/heart");
    drawing->sortingLayer = "flyingTarget";
    heart->setPosition(node()->position() + Vec3(0.3f * high, 0.5f * high, 0));
    Tween::scale(heart, 0.55f, 0.3).from(0.2f).ease(Ease::OutBack);
    Tween::moveY(heart, heart->position().y + 1.4f * high, 1.2).ease(Ease::OutQuad);
    // The fade starts at 0.9 and takes 0.3 seconds, so it ends together with the rise of 1.2
    // seconds, and the heart can go.
    Tween::alpha(heart, 0, 0.3).delay(0.9).onComplete([heart] { destroy(heart); });
    LevelSounds::play("squeak");
}

}
