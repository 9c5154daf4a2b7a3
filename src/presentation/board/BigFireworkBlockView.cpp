/*
 * Shows the pieces of a big firework as coloured lamps and lights them as they become active.
 * setModel arranges and tints the lamps and subscribes updateView to changes of the block. The
 * child named Light doubles as memory: while it is off, its lamp has not been lit yet.
 */
#include "presentation/board/BigFireworkBlockView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/special/BigFireworkBlock.h"
#include "presentation/board/BonusShow.h"

namespace game {

DESCRIBE(BigFireworkBlockView) {
    d.base<BlockView>();
    d.field("lamps", &BigFireworkBlockView::lamps);
    d.field("AnimDisappearTime", &BigFireworkBlockView::animDisappearTime);
}

namespace {

const std::map<int, Colour> colours{
    {LinkBit::blue, {0.25f, 0.64f, 1}},      {LinkBit::green, {0.27f, 0.81f, 0.37f}},
    {LinkBit::purple, {0.68f, 0.4f, 0.96f}}, {LinkBit::red, {0.96f, 0.25f, 0.35f}},
    {LinkBit::yellow, {1, 0.82f, 0.18f}},    {LinkBit::cyan, {1, 0.58f, 0.13f}}};

}

// The lamps stand side by side in one row, or in two.
void BigFireworkBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    auto& pieces = block.as<BigFireworkBlock>()->pieces();
    // Up to four lamps stand in pairs, more are split over two rows: five give 3 and 2.
    int count = int(pieces.size()), perRow = count > 4 ? (count + 1) / 2 : 2;
    for (int i = 0; i < lamps->childCount(); ++i) {
        auto lamp = lamps->child(i);
        lamp->setActive(i < count);
        if (i >= count) continue;
        // The last row may be shorter and is centred by its own count: with five lamps its two
        // stand at -0.18 and 0.18.
        int row = i / perRow, inRow = std::min(perRow, count - row * perRow);
        float x = (float(i % perRow) - float(inRow - 1) / 2) * (perRow > 2 ? 0.36f : 0.46f);
        lamp->setLocalPosition({x, 0.17f - 0.34f * float(row), 0});
        auto colour = colours.find(pieces[size_t(i)].linkBit);
        // A link bit without an entry gets the default colour.
        lamp->get<SpriteRenderer>()->colour = colour == colours.end() ? Colour() : colour->second;
        lamp->child("Light")->setActive(false);
    }
    block->blockDataChanged.add({this, &BigFireworkBlockView::updateView});
}

void BigFireworkBlockView::updateView(const Ref<Block>& block) {
    auto& pieces = block.as<BigFireworkBlock>()->pieces();
    for (int i = 0; i < int(pieces.size()); ++i) {
        auto lamp = lamps->child(i), light = lamp->child("Light");
        // Changes arrive for the whole block, so lamps already lit are skipped, or their animation
        // would start over.
        if (!pieces[size_t(i)].isActive || light->isActive()) continue;
        light->setActive(true);
        Tween::colour(lamp, {1, 1, 1, 1}, double(animDisappearTime));
        Tween::scale(light, 0.45f, double(animDisappearTime)).from(0.1f).ease(Ease::OutBack);
    }
    play("damage");
}

}
