/*
 * Gives a block that escapes an ending of its own. The model has to raise escapes before the
 * destroy event, for onDestroyEvent chooses by escapes_ between the usual end and the wave.
 */
#include "presentation/board/blocks/ClimbingCrabView.h"

#include "core/registry/ExplosionsStorageParent.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Maths.h"
#include "level/blocks/obstacles/ArisingBlock.h"

namespace game {

DESCRIBE(ClimbingCrabView) { d.base<BlockView>(); }

void ClimbingCrabView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    // Undoes what an earlier escape left behind in this view.
    escapes_ = false;
    picture()->node()->setLocalEuler({});
    block.as<ArisingBlock>()->escapes.add({this, [this] { escapes_ = true; }});
}

void ClimbingCrabView::onDestroyEvent(const Ref<Block>& block, bool isSilent) {
    if (!escapes_) return BlockView::onDestroyEvent(block, isSilent);
    // Off the board's own nodes, so the wave plays on apart from them; giveBack comes only when it
    // is over.
    node()->setParent(S::di<ExplosionsStorageParent>()->node());
    setOnTop(true);
    Tween::value(node(), 0, 1, 0.9, {this, &ClimbingCrabView::wave})
        .onComplete({this, &ClimbingCrabView::giveBack});
}

// It rises over the edge, sways three times and drops out of sight.
void ClimbingCrabView::wave(float share) {
    // Up to full height in the first quarter, shrinking in the last fifth: at 0.9 it has half its
    // size.
    float height = share < 0.25f ? share / 0.25f : 1;
    float size = share > 0.8f ? (1 - share) / 0.2f : 1;
    place({0, 0.3f * height}, {size, size});
    picture()->node()->setLocalEuler({0, 0, 14 * std::sin(share * 6 * pi)});
}

}
