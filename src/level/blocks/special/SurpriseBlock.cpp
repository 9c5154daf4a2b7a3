/*
 * Releases a random number of random blocks when it is destroyed, unless silently. onDestroy
 * starts the release coroutine, which draws the count and each kind from the model's chances,
 * looks for a place for each and sends it there. Input stays locked until the board has settled
 * again.
 */
#include "level/blocks/special/SurpriseBlock.h"

#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/blocks/bonus/BonusEffects.h"
#include "level/board/AbstractInGameCycleController.h"
#include "models/elements/BlockKinds.h"

namespace game {

DESCRIBE(SurpriseBlock) {
    d.base<Block>().tag(elementType, "surpriseBlock");
    d.field("StartFlyDelay", &SurpriseBlock::startFlyDelay);
}

namespace {

// The first entry at which the sum of the chances reaches a random number, or none.
int draw(const std::vector<float>& chances) {
    float wanted = Random::shared().range(0.f, 1.f), sum = 0;
    // Chances of 0.5, 0.3 and 0.2 with 0.6 wanted give 1, since 0.5 falls short and 0.8 reaches
    // it.
    for (size_t i = 0; i < chances.size(); ++i)
        if ((sum += chances[i]) >= wanted) return int(i);
    return -1;
}

// Some replace a plain block or fill an empty place, all others cover a plain block.
Ref<CellPosition> findPlace(bool takesPlace, const CellPosition& own) {
    auto& sector = InGameGrid::live()->currentSector();
    auto positions = sector.unlockedCellPositionList();
    Random::shared().shuffle(positions);
    for (auto& position : positions) {
        if (!position->hasCell() || position == &own) continue;
        bool isAlone = std::ranges::none_of(sector.getOrthogonalNeighbourCellPositionsForced(*position),
                                            [](auto& neighbour) { return neighbour->hasCell(); });
        if (isAlone && !position->teleportIn) continue;
        auto& block = position->block();
        // An occupied place needs a basic coloured block in both cases; an empty one will do only
        // for blocks that take the place.
        if (block ? !block->blockModel->isBasicColored() : !takesPlace) continue;
        if (takesPlace || !position->containsCell("ivyCellView")) return position;
    }
    return {};
}

Steplet release(Ref<BonusEffects> effects, Ref<CellPosition> from, std::shared_ptr<const BlockModel> model,
                double delay) {
    auto session = S::di<AbstractInGameCycleController>();
    Lock input = session->lockInput();
    auto& surprise = static_cast<const SurpriseBlockModel&>(*model);
    co_yield Seconds{delay};
    // The drawn index is one less than the count: 0 releases up to one block, 2 up to three, and
    // -1 none.
    for (int i = draw(surprise.countProbabilities); i >= 0; --i) {
        if (surprise.spawningBlocks.empty()) break;
        size_t which = size_t(std::max(0, draw(surprise.spawnProbabilities)));
        // A draw of -1 falls back to the first entry, and an index past the list to the last.
        int id = surprise.spawningBlocks[std::min(which, surprise.spawningBlocks.size() - 1)];
        auto released = InGameGrid::live()->blockBank().getModelById(id);
        auto place = released ? findPlace(released->takesPlace, *from) : nullptr;
        using enum BonusEffects::Landing;
        if (place)
            effects->carry(from->node()->position(), place, released,
                           released->takesPlace ? replaces : covers);
    }
    // Yields once before the first test, then until nothing is happening and no cell is locked;
    // only then does the input lock go.
    do co_yield nullptr;
    while (session->isSomethingHappening() || !session->grid()->isAllCellPositionsUnlocked());
}

}

void SurpriseBlock::onDestroy(bool isSilent) {
    if (auto effects = S::di<BonusEffects>(); !isSilent && cellPosition && effects)
        effects->startSteplet(release(effects, cellPosition, blockModel, startFlyDelay));
    Block::onDestroy(isSilent);
}

}
