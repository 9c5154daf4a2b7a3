/*
 * Shows a firework's pieces as lamps and follows its data. Setting the model lays out the lamps,
 * all dark, and subscribes to changes; each change lights the lamps whose pieces have become
 * active. When all are active, the view starts the show, rises in the drawing order and trembles.
 */
#include "presentation/board/blocks/BigFireworkBlockView.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/special/BigFireworkBlock.h"
#include "presentation/board/BonusShow.h"
#include "presentation/looks/BlockColours.h"

namespace game {

DESCRIBE(BigFireworkBlockView) {
    d.base<BlockView>();
    d.field("lamps", &BigFireworkBlockView::lamps);
    d.field("AnimDisappearTime", &BigFireworkBlockView::animDisappearTime);
}

namespace {

constexpr Colour dark{0.42f, 0.42f, 0.5f};

}

// The lamps stand side by side in one row, or in two.
void BigFireworkBlockView::setModel(Ref<Block> block) {
    BlockView::setModel(block);
    auto& pieces = block.as<BigFireworkBlock>()->pieces();
    // Up to four lamps stand two to a row; more are split into two rows, the upper one taking the
    // odd one: five give 3 and 2.
    int count = int(pieces.size()), perRow = count > 4 ? (count + 1) / 2 : 2;
    for (int i = 0; i < lamps->childCount(); ++i) {
        auto lamp = lamps->child(i);
        // The template has lamps for the largest firework; those without a piece are hidden.
        lamp->setActive(i < count);
        if (i >= count) continue;
        int row = i / perRow, inRow = std::min(perRow, count - row * perRow);
        // Centred by the lamps really in this row: three stand at -0.36, 0 and 0.36, the two below
        // them at -0.18 and 0.18.
        float x = (float(i % perRow) - float(inRow - 1) / 2) * (perRow > 2 ? 0.36f : 0.46f);
        lamp->setLocalPosition({x, 0.17f - 0.34f * float(row), 0});
        lamp->get<SpriteRenderer>()->colour = colourOf(pieces[size_t(i)].linkBit) * dark;
        lamp->child("Light")->setActive(false);
    }
    // Back to the usual order, as a view from the pool may have been lifted by an earlier burn.
    lift(0);
    block->blockDataChanged.add({this, &BigFireworkBlockView::updateView});
}

void BigFireworkBlockView::lift(int order) {
    picture()->sortingOrder = look().order + order;
    // Lights that are still off must be included, or they would come on with an old order. Lamps
    // lie one above the picture, their lights two.
    for (auto& lamp : lamps->allInChildren<SpriteRenderer>(Inactive::Include))
        lamp->sortingOrder = look().order + order + (lamp->node()->parent() == lamps ? 1 : 2);
}

void BigFireworkBlockView::updateView(const Ref<Block>& block) {
    auto& pieces = block.as<BigFireworkBlock>()->pieces();
    for (int i = 0; i < int(pieces.size()); ++i) {
        auto lamp = lamps->child(i), light = lamp->child("Light");
        // The light itself remembers what has been shown, so a change animates only the newly lit
        // lamps.
        if (!pieces[size_t(i)].isActive || light->isActive()) continue;
        light->setActive(true);
        Tween::colour(lamp, colourOf(pieces[size_t(i)].linkBit), double(animDisappearTime));
        Tween::scale(light, 0.4f, double(animDisappearTime)).from(0.1f).ease(Ease::OutBack);
    }
    // The last piece leads straight to the burning, without the damage animation.
    if (std::ranges::all_of(pieces, &BigFireworkBlock::Piece::isActive))
        burn(block);
    else
        play("damage");
}

// It trembles until it goes off.
void BigFireworkBlockView::burn(const Ref<Block>& block) {
    std::vector<Colour> lit;
    for (auto& piece : block.as<BigFireworkBlock>()->pieces()) lit.push_back(colourOf(piece.linkBit));
    S::di<BonusShow>()->startFirework(lamps->position(), lit);
    lift(BoardVeil::order);
    auto tremble = [this](float seconds) {
        // The tween runs from 0 to 1 in one second, so its value is the time in seconds. The swing
        // grows to its full 0.035 within the first half: at 0.25 seconds it is 0.0175.
        float far = 0.035f * std::min(1.f, seconds / 0.5f);
        place({far * std::sin(seconds * 75), 0.6f * far * std::sin(seconds * 58)}, {1, 1});
    };
    // Held in motion_, the tween for what is seen, while the node itself stays put.
    motion_ = Tween::value(node(), 0, 1, 1, {this, tremble});
}

}
