/*
 * Builds the board from a level model and links its positions so that blocks know where to fall.
 * Positions come first, then the cells on them, then walls and sectors, as each step looks up what
 * earlier ones have made. Activating a sector marks its positions, works out anew which position
 * feeds which, and raises the change counter by which others can tell that what they remember is
 * out of date. The radius and lock queries read the active sector only, so they need a level to be
 * set.
 */
#include "level/grid/InGameGrid.h"

#include "core/log/DebugConsole.h"
#include "models/ingame/LevelBanks.h"

namespace game {

DESCRIBE(BlockGeneratorCell) { d.base<Cell>(); }
DESCRIBE(InGameGrid) {
    d.base<Scriptlet>();
    d.field("cellWidth", &InGameGrid::cellWidth);
    d.field("cellHeight", &InGameGrid::cellHeight);
}

Ref<InGameGrid> InGameGrid::Live() { return live_; }

void InGameGrid::NotifyGridOfChange() {
    if (live_) ++live_->changes_;
}

void InGameGrid::onCreate() {
    live_ = this;
    blocks_ = std::make_unique<BlockFactoryController>(SceneNode::create("Resting blocks", node()));
}

void InGameGrid::onDestroy() {
    // Another grid may have been created before this one goes, and its entry must stay.
    if (live_ == this) live_ = nullptr;
}

// The order matters: cells need the positions, mirrorWalls() needs the wall bits that the cells
// bring, and a sector can only be activated once the sectors exist.
void InGameGrid::SetLevel(std::shared_ptr<const InGameModel> level) {
    level_ = std::move(level);
    blockBank_ = makeBlockModelBank(*level_);
    createPositions();
    createCells();
    mirrorWalls();
    createSectors();
    ActivateSector(0);
}

void InGameGrid::createPositions() {
    byPlace_.assign(size_t(level_->GridWidth * level_->GridHeight), nullptr);
    Vec2 low{1e9f, 1e9f}, high{-1e9f, -1e9f}; // of those with cells: the board stands in the middle
    for (auto& model : level_->CellPositionModels) {
        low = {std::min(low.x, float(model->Column)), std::min(low.y, float(model->Row))};
        high = {std::max(high.x, float(model->Column)), std::max(high.y, float(model->Row))};
    }
    // With columns 0 to 8 the centre is 4, so at a cell width of 0.705 column 0 stands at -2.82
    // and column 4 at 0.
    Vec2 centre = (low + high) * 0.5f;
    for (auto& model : level_->CellPositionModels) {
        IntVector2 place{model->Column, model->Row};
        // The first model for a place makes its position. Models outside of the grid or for a
        // place already taken make none, so a slot is never overwritten.
        if (place.x < 0 || place.y < 0 || place.x >= level_->GridWidth || place.y >= level_->GridHeight ||
            byPlace_[size_t(place.x + place.y * level_->GridWidth)])
            continue;
        auto position = SceneNode::create(place.ToString(), node())->add<CellPosition>();
        position->place = place;
        position->gravityDir = model->gravityDir;
        position->node()->setLocalPosition(
            {(float(place.x) - centre.x) * cellWidth, (float(place.y) - centre.y) * cellHeight, 0});
        positions_.push_back(position);
        byPlace_[size_t(place.x + place.y * level_->GridWidth)] = position.get();
    }
}

CellPosition* InGameGrid::GlobalGetCellPositionForced(IntVector2 place) const {
    if (place.x < 0 || place.y < 0 || place.x >= level_->GridWidth || place.y >= level_->GridHeight)
        return nullptr;
    // Null as well for a place inside the grid for which the level has no position.
    return byPlace_[size_t(place.x + place.y * level_->GridWidth)];
}

void InGameGrid::createSectors() {
    // The map sorts by id, and sectors are then activated by their rank, not by the id: ids 2 and
    // 5 become the indices 0 and 1.
    std::map<int, std::vector<Ref<CellPosition>>> bySector;
    for (auto& model : level_->CellPositionModels)
        for (int id : model->SectorIDs)
            if (auto* position = GlobalGetCellPositionForced({model->Column, model->Row}))
                bySector[id].push_back(position);
    // A level that names no sectors is played as a single one with all positions.
    if (bySector.empty()) bySector[0] = positions_;
    for (auto& [id, positions] : bySector) sectors_.emplace_back(id, positions);
}

void InGameGrid::createCells() {
    // Goes through the stack in the model's order, which becomes the order of the layers in
    // position.cells. An id for which the bank has no cell is passed over.
    for (auto& model : level_->CellPositionModels)
        for (int id : model->CellStack)
            if (auto* position = GlobalGetCellPositionForced({model->Column, model->Row}))
                if (auto cell = InGameModel::ById(level_->CellBank, id)) addCell(*position, cell);
}

// Generators, teleports and walls belong to the position, everything else is a layer of its ground.
void InGameGrid::addCell(CellPosition& position, const std::shared_ptr<CellModel>& model) {
    auto& type = typeid(*model);
    auto cellNode = SceneNode::create(model->View, position.node());
    Ref<Cell> cell =
        type == typeid(BlockGeneratorCellModel) ? cellNode->add<BlockGeneratorCell>() : cellNode->add<Cell>();
    cell->cellModel = model;
    cell->cellPosition = &position;
    cell->lifeCount = model->LifeCount;
    if (auto generator = cell.as<BlockGeneratorCell>()) {
        position.generator = generator;
        generators_.push_back(generator);
    } else if (auto* entry = dynamic_cast<TeleportInCellModel*>(model.get())) {
        // The exit may lie anywhere on the grid, also in another sector. It can be linked at once
        // because all positions exist before the first cell is added.
        auto* exit = GlobalGetCellPositionForced({entry->TeleportOutColumn, entry->TeleportOutRow});
        if (exit)
            position.teleportTo = exit, exit->teleportFrom = &position;
        else
            DebugConsole::Log("Out teleport position is null from " + position.place.ToString(),
                              LogType::Error);
    } else if (auto* wall = dynamic_cast<WallCellModel*>(model.get())) {
        // Bits are added, not set, so several wall cells at one position work together.
        position.shuffleLockBit |= wall->shuffleLockBit;
    } else if (type != typeid(TeleportOutCellModel)) {
        position.cells.push_back(cell);
    }
    // Raised for every kind of cell, and last, so that listeners find the position already linked
    // to it.
    CellCreated.raise(cell);
}

// Gives each wall to both of the positions it parts, so a check from either side finds it. A wall
// above (2, 3) also becomes one below (2, 4). Bits added on the way only point back to walls that
// are already there, so the order of positions doesn't matter.
void InGameGrid::mirrorWalls() {
    static constexpr std::tuple<Side, Side, IntVector2> sides[] = {
        {Up, Down, {0, 1}}, {Right, Left, {1, 0}}, {Down, Up, {0, -1}}, {Left, Right, {-1, 0}}};
    for (auto& position : positions_)
        for (auto& [side, opposite, step] : sides)
            if (position->shuffleLockBit & side)
                if (auto* neighbour = GlobalGetCellPositionForced(position->place + step))
                    neighbour->shuffleLockBit |= opposite;
}

void InGameGrid::ActivateSector(int index) {
    // A wrong index leaves the active sector and its links as they were.
    if (index < 0 || index >= int(sectors_.size()))
        return DebugConsole::Log("Sector ind out of range: " + std::to_string(index), LogType::Error);
    // Cleared on the whole grid before any is set, since a position may belong to both the old
    // sector and the new one.
    for (auto& position : positions_) position->isInActiveSector = false;
    current_ = index;
    for (auto& position : currentSector().allCellPositionList()) position->isInActiveSector = true;
    // Must follow the flags: feederOf() uses a teleport only if its entry is in the active sector.
    linkFalls();
    NotifyGridOfChange();
}

void InGameGrid::ActivateNextSector() {
    ActivateSector(current_ + 1);
    // Raised after the switch, so that listeners already see the new sector and its links.
    GridSectorChanged.raise();
}

// The position from which blocks fall into this one, or null.
CellPosition* InGameGrid::feederOf(const CellPosition& position) const {
    // A teleport goes before gravity: the exit is fed by its entry, whatever lies above it.
    if (position.teleportFrom && position.teleportFrom->isInActiveSector) return position.teleportFrom.get();
    const CellPosition* last = &position;
    IntVector2 place = position.place;
    GravityDir gravity = position.gravityDir;
    // No path needs more steps than the grid has places. The limit ends a search that directions
    // of gravity would send round in a circle.
    for (int steps = level_->GridWidth * level_->GridHeight; steps > 0; --steps) {
        place = place + gravityToSearchDir[int(gravity)];
        IntVector2 local = place - IntVector2{currentSector().minCol(), currentSector().minRow()};
        if (local.x < 0 || local.y < 0 || local.x >= currentSector().width() ||
            local.y >= currentSector().height())
            return nullptr;
        auto* next = currentSector().at(place);
        // The first position with a cell ends the search. It feeds this one unless it is itself
        // the entry of a teleport, whose blocks go elsewhere, or a wall stands between it and the
        // last position passed.
        if (next && next->HasCell()) return next->teleportTo || last->BlockedByWall(*next) ? nullptr : next;
        bool isVoid = std::ranges::count(level_->VoidCells, place);
        // Places without a cell are flown through, but if the level forbids that, only its void
        // cells let blocks pass.
        if (level_->DisableFlyThroughHoles && !isVoid) return nullptr;
        // The search bends with the gravity of the position it passes. Where there is no position
        // at all, it goes straight on.
        if (next) last = next, gravity = next->gravityDir;
    }
    return nullptr;
}

// Links each position with the one above it in the fall, in both directions. Must run again when
// the active sector changes, as feeders are only looked for inside of it.
void InGameGrid::linkFalls() {
    auto& positions = currentSector().allCellPositionList();
    for (auto& position : positions) position->cpFallFrom = position->cpFallTo = nullptr;
    for (auto& position : positions) {
        if (!position->HasCell()) continue;
        auto* feeder = feederOf(*position);
        position->cpFallFrom = feeder;
        if (!feeder) continue;
        // One that could feed several gives to the one in its own direction.
        IntVector2 ahead = feeder->place + gravityToFallDir[int(feeder->gravityDir)];
        // The first claimant gets the feeder until the one straight ahead comes. If (2, 5) falls
        // down and both (1, 5) and (2, 4) look to it, (2, 4) gets it in either order.
        if (!feeder->cpFallTo || ahead == position->place) feeder->cpFallTo = position;
    }
    // Those that lost their feeder to another must forget it, so that cpFallFrom and cpFallTo
    // agree on each pair.
    for (auto& position : positions)
        if (position->cpFallFrom && position->cpFallFrom->cpFallTo != position)
            position->cpFallFrom = nullptr;
    for (auto& position : positions) {
        // Counts the positions further down the chain: a column of four gets 3, 2, 1, 0 from the
        // top. The limit by the number of positions stops the count if the links form a ring.
        position->fallOrder = 0;
        for (auto next = position->cpFallTo; next && position->fallOrder < int(positions.size());
             next = next->cpFallTo)
            ++position->fallOrder;
    }
}

LifeRef<Block> InGameGrid::createBlock(int modelId, Ref<SceneNode> parent) {
    auto model = blockBank_->getModelById(modelId);
    return model ? blocks_->createBlock(model, parent) : LifeRef<Block>();
}

bool InGameGrid::isAllCellPositionsUnlocked() const {
    return std::ranges::none_of(currentSector().allCellPositionList(),
                                [](auto& position) { return position->IsLock(); });
}

std::vector<Ref<CellPosition>> InGameGrid::GetCellPositionInRadius(const CellPosition& start,
                                                                   int radius) const {
    std::vector<Ref<CellPosition>> found;
    // With radius 2 the sum may be at most 3, which drops the 4 corners of the 5 by 5 square and
    // leaves 21 places. With radius 1 it may be 2, so the whole 3 by 3 square stays.
    for (int x = -radius; x <= radius; ++x)
        for (int y = -radius; y <= radius; ++y)
            if (std::abs(x) + std::abs(y) <= radius + 1)
                if (auto* position = currentSector().at(start.place + IntVector2{x, y});
                    position && position->HasCell())
                    found.push_back(position);
    return found;
}

std::vector<Ref<CellPosition>> InGameGrid::GetCellPositionInRadiusFixed(const CellPosition& start,
                                                                        int radius) const {
    std::vector<Ref<CellPosition>> found;
    // Radius 2 gives the 16 outer places of a 5 by 5 square, and radius 0 just the start itself.
    // Places outside of the sector or without a cell are missing from the result.
    for (int x = -radius; x <= radius; ++x)
        for (int y = -radius; y <= radius; ++y)
            if (std::max(std::abs(x), std::abs(y)) == radius)
                if (auto* position = currentSector().at(start.place + IntVector2{x, y});
                    position && position->HasCell())
                    found.push_back(position);
    return found;
}

}
