/*
 * Turns a level's models into a board in stages, each reading what earlier ones put into grid_.
 * Positions come first, since sectors, cells, walls and queues look them up by column and row;
 * walls are mirrored once the cells have brought them, and blocks come last, one sector at a time.
 * Random groups are drawn into groupBlocks_ before the first sector is filled. A sector is filled,
 * tested by isGood and, if that fails, cleared and filled again.
 */
#include "level/session/build/GridBuilder.h"

#include "core/log/DebugConsole.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/base/Random.h"
#include "level/board/BlockFactoryController.h"
#include "level/board/CellFactoryController.h"
#include "level/board/GridBuilderExtension.h"
#include "level/board/TeleportInCell.h"
#include "level/cells/BlockCatchCell.h"
#include "level/generation/BlockSetter.h"
#include "level/matching/BlockChainDamager.h"
#include "level/matching/SwapSearch.h"

namespace game {

void GridBuilder::build() {
    createPositions();
    createSectors();
    createCells();
    mirrorWalls();
    // Extensions run between cells and blocks: a block that one of them lays down stays, because
    // fillSector passes over positions that have one.
    for (auto& extension : GridBuilderExtension::of(grid_)) extension->build(grid_.level());
    fillGeneratorQueues();
    drawGroups();
    for (size_t i = grid_.sectors().size(); i-- > 0;) { // ends with the first one active
        // Has to come before fillSector, which picks its positions by isInActiveSector and
        // searches for swaps in currentSector. With three sectors the order is 2, 1, 0.
        grid_.activateSector(int(i));
        generation_.fillRelevantGenerators();
        fillSector();
    }
    grid_.buileCompleteTrigger();
}

void GridBuilder::createPositions() {
    auto& level = grid_.level();
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f}; // the board stands in the middle
    for (auto& model : level.cellPositionModels) {
        low = {std::min(low.x, float(model->column)), std::min(low.y, float(model->row))};
        high = {std::max(high.x, float(model->column)), std::max(high.y, float(model->row))};
    }
    // The middle of the outermost columns and rows: columns 0 to 7 give 3.5, so column 0 lands 3.5
    // cell widths to the left. Models that are skipped below count here too.
    Vec2 centre = (low + high) * 0.5f;
    std::set<IntVector2> places;
    CellPositions positions;
    for (auto& model : level.cellPositionModels) {
        IntVector2 place{model->column, model->row};
        if (place.x < 0 || place.y < 0 || place.x >= level.gridWidth || place.y >= level.gridHeight ||
            !places.insert(place).second)
            continue;
        auto position = SceneNode::create(place.toString(), grid_.node())->add<CellPosition>();
        position->globalCol = place.x;
        position->globalRow = place.y;
        position->gravityDir = model->gravityDir;
        position->node()->setLocalPosition({(float(place.x) - centre.x) * grid_.cellWidth,
                                            (float(place.y) - centre.y) * grid_.cellHeight, 0});
        positions.push_back(position);
    }
    grid_.setCellPositions(std::move(positions));
}

void GridBuilder::createSectors() {
    std::map<int, CellPositions> bySector;
    for (auto& model : grid_.level().cellPositionModels)
        for (int id : model->sectorIDs)
            if (auto position = grid_.globalGetCellPositionForced(model->column, model->row))
                bySector[id].push_back(position);
    // A level without sector ids is one sector with all positions. Once there is an id anywhere, a
    // position without ids belongs to no sector.
    if (bySector.empty()) bySector[0] = grid_.globalCellPositionList();
    std::vector<GridSector> sectors;
    // Sector numbers follow the sorted ids and need not equal them: ids 3 and 7 become sectors 0
    // and 1.
    for (auto& [id, positions] : bySector)
        sectors.emplace_back(int(sectors.size()), positions, Vec2{grid_.cellWidth, grid_.cellHeight});
    grid_.setSectors(std::move(sectors));
}

// Generators, teleports, nets and walls belong to the position, everything else is a layer of its ground.
void GridBuilder::createCells() {
    auto factory = S::di<CellFactoryController>();
    // Laid once for all areas, because createBear picks its entry by the area's index. Without a
    // result the bears stay where the level puts them.
    bearPlaces_ = BearCellAllocator::getSomeAllocation(grid_.level().bearAreas, grid_.level().gridWidth, 10);
    for (auto& model : grid_.level().cellPositionModels)
        for (int id : model->cellStack) {
            auto position = grid_.globalGetCellPositionForced(model->column, model->row);
            auto cellModel = grid_.cellBank().getModelById(id);
            if (auto bear = std::dynamic_pointer_cast<BearCellModel>(cellModel); bear && position) {
                createBear(bear, *position);
                continue;
            }
            auto cell = position && cellModel ? factory->createCell(cellModel, *position) : nullptr;
            if (!cell) continue;
            if (auto generator = cell.as<BlockGeneratorCell>()) {
                position->generator = generator;
            } else if (auto entry = cell.as<TeleportInCell>()) {
                position->teleportIn = entry;
            } else if (auto exit = cell.as<TeleportOutCell>()) {
                position->teleportOut = exit;
            } else if (auto* wall = dynamic_cast<WallCellModel*>(cellModel.get())) {
                position->shuffleLockBit |= wall->shuffleLockBit;
            } else if (auto net = cell.as<BlockCatchCell>()) {
                net->hangIn(*position);
            } else {
                position->addCell(cell);
            }
        }
}

// Where it was laid, or else where it stands in the level.
void GridBuilder::createBear(std::shared_ptr<BearCellModel> model, CellPosition& place) {
    Ref<CellPosition> corner = &place;
    auto& areas = grid_.level().bearAreas;
    auto area = std::ranges::find_if(areas, [&](auto& one) {
        return IntVector2{one.bearCol, one.bearRow} == IntVector2(place);
    });
    if (bearPlaces_ && area != areas.end()) {
        // An index counts column + row * width, so with ascending indexes the first gives the left
        // column and the last the top row: in a grid 9 wide, 12, 13, 21 and 22 give column 12 % 9
        // = 3 and row 22 / 9 = 2.
        auto& found = (*bearPlaces_)[size_t(area - areas.begin())];
        int width = grid_.level().gridWidth, left = *found.cellPositionsIndexes.begin() % width;
        if (auto there =
                grid_.globalGetCellPositionForced(left, *found.cellPositionsIndexes.rbegin() / width))
            corner = there;
        if (found.isRotated) {
            // The copy keeps the swapped sides out of the model that came from the bank: 3 by 2
            // becomes 2 by 3 for this bear alone.
            model = std::make_shared<BearCellModel>(*model);
            std::swap(model->width, model->height);
        }
    }
    grid_.nonGridCells.push_back(
        S::di<CellFactoryController>()->createCell(model, *corner).as<NonGridCell>());
}

void GridBuilder::mirrorWalls() {
    static constexpr std::tuple<int, int, IntVector2> sides[] = {{Cell::up, Cell::down, {0, 1}},
                                                                 {Cell::right, Cell::left, {1, 0}},
                                                                 {Cell::down, Cell::up, {0, -1}},
                                                                 {Cell::left, Cell::right, {-1, 0}}};
    // A wall on the upper side of (3, 4) also marks the lower side of (3, 5). Mirroring it back
    // sets a bit that is already there, so the order of positions doesn't matter.
    for (auto& position : grid_.globalCellPositionList())
        for (auto& [side, opposite, step] : sides)
            if (position->shuffleLockBit & side)
                if (auto neighbour = grid_.globalGetCellPositionForced(IntVector2(*position) + step))
                    neighbour->shuffleLockBit |= opposite;
}

void GridBuilder::fillGeneratorQueues() {
    for (auto& position : grid_.globalCellPositionList()) {
        auto generator = position->generator;
        auto* queue =
            grid_.level().queues.getGenerationQueueSettings(position->globalCol, position->globalRow);
        if (!generator || !queue) continue;
        generator->showsQueue = queue->show;
        // A negative repeat means endless: the views are queued once and the flag stands for the
        // repetition. A repeat of 0 queues nothing, and 3 with two known views gives six entries.
        generator->infiniteForcedGenerationBlockQueue = queue->repeat < 0;
        constexpr int most = 100; // no level lasts longer
        int repeat = queue->repeat < 0 ? 1 : std::min(queue->repeat, most);
        for (int i = 0; i < repeat; ++i)
            for (const std::string& view : queue->views)
                if (auto model = grid_.blockBank().getModelByView(view))
                    generator->forcedGenerationBlockQueue.push_back({model->id});
    }
}

// Each group gets a block of its own as long as there are enough.
void GridBuilder::drawGroups() {
    std::set<int> drawn;
    for (auto& [group, candidates] : grid_.level().randomBlockSettings) {
        // Blocks not drawn by an earlier group are preferred. If two groups both list 1 and 2, the
        // second gets what the first left; a third with that list finds nothing left and draws
        // from both again.
        std::vector<int> left;
        for (int id : candidates)
            if (!drawn.contains(id)) left.push_back(id);
        if (left.empty()) left = candidates;
        if (left.empty()) continue;
        int id = left[size_t(Random::shared().range(0, int(left.size())))];
        drawn.insert(id);
        auto places = grid_.level().randomBlockPositions.find(group);
        if (places == grid_.level().randomBlockPositions.end()) continue;
        for (IntVector2 place : places->second) groupBlocks_.emplace(place, id);
    }
}

void GridBuilder::fillSector() {
    std::vector<std::pair<const CellPositionModel*, Ref<CellPosition>>> open;
    for (auto& model : grid_.level().cellPositionModels) {
        auto position = grid_.globalGetCellPositionForced(model->column, model->row);
        if (position && position->isInActiveSector() && position->hasCell() && !position->block())
            open.push_back({model.get(), position});
    }
    // From below, left to right, so that each choice sees what is beside it.
    std::ranges::stable_sort(open, {},
                             [](auto& one) { return std::pair(one.first->row, one.first->column); });
    // Only the colours drawn for single placeholders differ between tries; group blocks and named
    // blocks come out the same.
    for (int tries = 1;; ++tries) {
        for (auto& [model, position] : open) fill(*model, *position);
        if (isGood()) return;
        if (tries == maximalRandomFillTries)
            return DebugConsole::log("Tried to make field non-damageable at start - no luck",
                                     LogType::Warning, true);
        for (auto& [model, position] : open)
            while (position->block()) position->block()->destroySelf(true);
    }
}

bool GridBuilder::isGood() const {
    BlockChainDamager matches(&grid_, {{.width = 3, .height = 1}, {.width = 1, .height = 3}});
    return matches.findBlockChains().empty() && SwapSearch(matches, grid_.currentSector()).any();
}

void GridBuilder::fill(const CellPositionModel& model, CellPosition& position) {
    auto isPlaceHolder = [&](int id) {
        auto block = grid_.blockBank().getModelById(id);
        return block && block->view == "randomBlock";
    };
    auto group = groupBlocks_.find(IntVector2(position));
    // A group block replaces the whole stack, not just its placeholder. A group place whose stack
    // has no placeholder is filled from the model like any other.
    if (group != groupBlocks_.end() && std::ranges::any_of(model.blockStack, isPlaceHolder)) {
        BlockSetter::addBlockUnderBottom({createBlock(group->second)}, position);
        return;
    }
    // Goes from the last entry to the first, each laid under those before it, so the last entry
    // ends up on top. An id of 0, from the model or from drawColour, lays nothing.
    for (auto id = model.blockStack.rbegin(); id != model.blockStack.rend(); ++id)
        if (int chosen = isPlaceHolder(*id) ? drawColour(position) : *id)
            BlockSetter::addBlockUnderBottom({createBlock(chosen)}, position);
}

Ref<Block> GridBuilder::createBlock(int id) const {
    return S::di<BlockFactoryController>()->createBlock(grid_.blockBank().getModelById(id));
}

int GridBuilder::drawColour(const CellPosition& position) const {
    auto colours = coloursFor(position);
    Random::shared().shuffle(colours);
    // At such a position no block of the colour may stand within two steps in its row or column;
    // elsewhere it is enough that no line of three comes about.
    bool blocksMatches = std::ranges::count(grid_.level().matchBlockingPositions, IntVector2(position));
    for (int id : colours) {
        int bit = grid_.blockBank().getModelById(id)->linkBit;
        if (blocksMatches ? !isNearSame(position, bit) : !makesLine(position, bit)) return id;
    }
    // When every colour fails, the first of the shuffled list is taken all the same, and isGood
    // decides whether the try counts.
    return colours.empty() ? 0 : colours[0];
}

// What its generator drops, or else any generator.
std::vector<int> GridBuilder::coloursFor(const CellPosition& position) const {
    std::vector<int> colours;
    auto add = [&](const CellPosition& place) {
        for (auto& model : generation_.getPossibleBlockModels(place))
            if (model->isBasicColored() && !std::ranges::count(colours, model->id))
                colours.push_back(model->id);
    };
    add(position);
    for (auto& other : grid_.globalCellPositionList())
        if (colours.empty()) add(*other);
    return colours;
}

// Also one that ink or a towel covers: it would look as if it were ready.
bool GridBuilder::makesLine(const CellPosition& position, int linkBit) const {
    auto links = [&](int x, int y) {
        auto other = grid_.globalGetCellPositionForced(IntVector2(position) + IntVector2{x, y});
        return other && std::ranges::any_of(other->blockStack(),
                                            [&](auto& block) { return (block->linkBit() & linkBit) != 0; });
    };
    // On each axis the new block may be the right end, the middle or the left end of three. Places
    // to the right and above matter as well, since blocks may stand there before the filling
    // starts.
    return (links(-1, 0) && (links(-2, 0) || links(1, 0))) || (links(1, 0) && links(2, 0)) ||
           (links(0, -1) && (links(0, -2) || links(0, 1))) || (links(0, 1) && links(0, 2));
}

bool GridBuilder::isNearSame(const CellPosition& position, int linkBit) const {
    for (int step = -2; step <= 2; ++step)
        for (IntVector2 offset : {IntVector2{step, 0}, IntVector2{0, step}}) {
            // Looks at the top block alone, where makesLine searches the whole stack. From (4, 4)
            // this covers columns 2 to 6 of row 4 and rows 2 to 6 of column 4, the position itself
            // included.
            auto other = grid_.globalGetCellPositionForced(IntVector2(position) + offset);
            if (other && other->block() && (other->block()->blockModel->linkBit & linkBit)) return true;
        }
    return false;
}

}
