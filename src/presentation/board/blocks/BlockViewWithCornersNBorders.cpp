/*
 * Redraws a block's borders whenever its own place or one beside it changes. The view subscribes
 * to those places, puts the update off to the next frame and then asks each neighbour whether its
 * stack holds the same view. The same update renews the subscriptions after a move and picks the
 * sprite for what the block covers.
 */
#include "presentation/board/blocks/BlockViewWithCornersNBorders.h"

#include "engine/motion/Tween.h"
#include "level/board/InGameGrid.h"

namespace game {

DESCRIBE(BlockViewWithCornersNBorders::ViewSpritesPair) {
    d.field("view", &BlockViewWithCornersNBorders::ViewSpritesPair::view);
    d.field("sprites", &BlockViewWithCornersNBorders::ViewSpritesPair::sprites);
}
DESCRIBE(BlockViewWithCornersNBorders) {
    using T = BlockViewWithCornersNBorders;
    d.base<BlockView>();
    d.field("Borders", &T::borders);
    d.field("InnerCorners", &T::innerCorners);
    d.field("OuterCorners", &T::outerCorners);
    d.field("spriteViewMap", &T::spriteViewMap);
    d.field("useLifeSelectionRule", &T::useLifeSelectionRule);
}

void BlockViewWithCornersNBorders::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    // The borders need their sprites before the update that shows them.
    dress(*picture(), look().edges);
    notMainBlockChanged(); // also for one that comes when the board has long been built
}

void BlockViewWithCornersNBorders::onDestroyEvent(const Ref<Block>& block, bool isSilent) {
    // Before the base class, which may send the view back to its pool: changes around the old
    // place must no longer reach it.
    unfollow();
    BlockView::onDestroyEvent(block, isSilent);
}

void BlockViewWithCornersNBorders::onDamageEvent(const Ref<Block>& block) {
    BlockView::onDamageEvent(block);
    // The sprite may depend on the lives, which have just changed.
    setUpView();
}

void BlockViewWithCornersNBorders::onFellEvent(const Ref<Block>& block) {
    BlockView::onFellEvent(block);
    // A fall brings a new place, so the neighbours to listen to change as well.
    setUpView();
}

// In the next frame, when all that change together have done so.
void BlockViewWithCornersNBorders::notMainBlockChanged() {
    Tween::call(node(), 0, {this, &BlockViewWithCornersNBorders::setUpView});
}

void BlockViewWithCornersNBorders::follow() {
    auto place = block()->cellPosition;
    // The first entry is the block's own place; if it is the same, the subscriptions still hold,
    // and adding them again would double the calls.
    if (!subscribedCells_.empty() && subscribedCells_[0] == place) return;
    unfollow();
    subscribedCells_.push_back(place);
    for (auto& near : neighbours(*place))
        if (near) subscribedCells_.push_back(near);
    for (auto& one : subscribedCells_)
        one->blockChanged.add({this, &BlockViewWithCornersNBorders::notMainBlockChanged});
}

void BlockViewWithCornersNBorders::unfollow() {
    // The list is emptied first, so a second call finds nothing to remove.
    for (auto& one : std::exchange(subscribedCells_, {}))
        if (one) one->blockChanged.remove({this, &BlockViewWithCornersNBorders::notMainBlockChanged});
}

bool BlockViewWithCornersNBorders::isSame(const CellPosition& near) const {
    // The order of the stack decides: an exception found before a block of this view hides it, one
    // that comes after it doesn't.
    for (auto& one : near.blockStack()) {
        auto& view = one->blockModel->view;
        if (!exceptionBlockView().empty() && view == exceptionBlockView()) return false;
        if (view == block()->blockModel->view) return true;
    }
    return false;
}

void BlockViewWithCornersNBorders::setUpView() {
    // The call comes a frame late, and by then the block may be gone or without a place.
    if (!block() || !block()->cellPosition) return;
    follow();
    AreaBorders::show(*block()->cellPosition, [this](const CellPosition& near) { return isSame(near); });
    setMainElementSprite();
}

void BlockViewWithCornersNBorders::setMainElementSprite() {
    const ViewSpritesPair* pair = nullptr;
    // Goes inwards through everything covered, and each match replaces the one before: with A over
    // B, both in the map, the sprites of B are taken.
    for (auto inner = block()->decoratedBlock(); inner; inner = inner->decoratedBlock()) {
        auto found = std::ranges::find(spriteViewMap, inner->blockModel->view, &ViewSpritesPair::view);
        if (found != spriteViewMap.end()) pair = &*found; // the innermost one counts
    }
    if (!pair || pair->sprites.empty()) return; // it shows its lives
    int count = int(pair->sprites.size()), lives = block()->lifeCount;
    if (!useLifeSelectionRule) {
        // By its place: it looks the same after every change beside it.
        auto& place = *block()->cellPosition;
        // Column 3 and row 2 with four sprites give 27 % 4, the last sprite. The factors make
        // neighbours in a row or column differ for most counts.
        picture()->sprite = pair->sprites[size_t((place.globalCol * 7 + place.globalRow * 3) % count)];
    } else if (lives <= count) {
        // One life shows the first sprite, two the second, none no sprite at all. With more lives
        // than sprites the picture stays as it is.
        picture()->sprite = lives > 0 ? pair->sprites[size_t(lives - 1)] : nullptr;
    }
}

}
