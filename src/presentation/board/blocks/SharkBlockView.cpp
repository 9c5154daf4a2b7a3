/*
 * Adds a bite to the countdown: on the bites event the picture snaps and a text with the change in
 * moves floats up.
 */
#include "presentation/board/blocks/SharkBlockView.h"

#include "engine/base/Maths.h"
#include "level/blocks/special/SharkBlock.h"
#include "models/elements/BlockKinds.h"
#include "presentation/looks/LevelSounds.h"

namespace game {

DESCRIBE(SharkBlockView) {
    d.base<CountdownBlockView>();
    d.field("loss", &SharkBlockView::loss);
}

void SharkBlockView::setModel(Ref<Block> block) {
    CountdownBlockView::setModel(block);
    loss->node()->setActive(false);
    // The cast is unchecked, so this view may only be given blocks whose model is a
    // SharkBlockModel.
    int change = static_cast<const SharkBlockModel&>(*block->blockModel).deltaStep;
    // to_string writes a minus but no plus: 2 becomes "+2", -2 stays "-2".
    loss->text = (change > 0 ? "+" : "") + std::to_string(change);
    block.as<SharkBlock>()->bites.add({this, &SharkBlockView::onBite});
}

void SharkBlockView::onBite() {
    auto snap = [this](float share) {
        // The sine is 0 at both ends, so the snap grows to 1.6 halfway and needs no reset.
        float size = 1 + 0.6f * std::sin(pi * share);
        place({0, 0.12f * std::sin(pi * share)}, {size, size});
    };
    Tween::value(node(), 0, 1, 0.35, {this, snap}).ease(Ease::OutQuad);
    auto text = loss->node();
    text->setActive(true);
    // The bite before has shrunk the text to nothing.
    text->setLocalScale({1, 1, 1});
    Tween::moveLocalY(text, 0.95f, 1).from(Vec3(0, 0.35f, 0)).ease(Ease::OutQuad);
    // Starts at 0.9 seconds, while the text is still rising, and hides it at 1.1.
    Tween::scale(text, 0, 0.2).delay(0.9).ease(Ease::InBack).onComplete({this, [text] {
                                                                             text->setActive(false);
                                                                         }});
    LevelSounds::play("bite");
}

}
