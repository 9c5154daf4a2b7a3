/*
 * Turns the real board into the bit fields and tables that the simulation reads. The goals are
 * fixed once, at construction; the ground, with its gravity, generators and teleports, is read
 * again when the played sector has changed; cells, blocks and progress are read for each snapshot.
 * Blocks must be read after cells, and the parts of large blocks after both, because each step
 * looks at what the former ones have left on the simulated board.
 */
#include "level/adaptive/search/GameStateFactory.h"

#include "engine/base/Log.h"
#include "level/adaptive/karma/AdaptivityVersionController.h"
#include "level/adaptive/simulation/Simulation.h"
#include "level/blocks/special/CompositeBlock.h"
#include "level/blocks/special/TNTBlock.h"
#include "level/board/TeleportInCell.h"
#include "level/cells/BearCell.h"
#include "level/collapse/CollapseSolver.h"
#include "level/goals/InGameResource.h"
#include "level/goals/WinConditionGetSomeBlock.h"
#include "level/goals/WinConditionGetSomeCell.h"
#include "models/catalogue/LvlModel.h"
#include "models/elements/InGameModelsCollection.h"

namespace game {

using namespace simulation;

namespace {

// Column first: callers unpack it as [c, r], while the tables are indexed by row and then column.
intVec2 placeOf(const CellPosition& position) {
    return {position.currentSectorLocalCol, position.currentSectorLocalRow};
}

bool isOnBoard(const CellPosition& position) {
    return onBoard(position.currentSectorLocalRow, position.currentSectorLocalCol);
}

// Lives in a field of bits that holds only so many.
int layers(int lives, int base) {
    // Seven lives of a box are stored as 5, since more would spill into the neighbouring bits. A
    // base that isn't listed holds 0 or 1.
    static constexpr std::pair<int, int> most[] = {
        {iceCurrentBase, 3}, {boxBase, 5}, {chainBase, 3}, {seahorseBase, 3}, {iceBlockDecoratorBase, 3}};
    auto field = std::ranges::find(most, base, &std::pair<int, int>::first);
    return std::clamp(lives, 0, field == std::end(most) ? 1 : field->second) << base;
}

// One that has taken a colour.
uint8_t lanternOf(int linkBit) {
    // The order must match lanternOfColor from its entry 1 on: red, at 0, takes entry 1, blue
    // entry 2. Any other bit gives lanternBlockMin.
    static constexpr int colours[]{LinkBit::red,   LinkBit::blue, LinkBit::yellow, LinkBit::purple,
                                   LinkBit::green, LinkBit::cyan, LinkBit::black};
    auto colour = std::ranges::find(colours, linkBit);
    return uint8_t(colour == std::end(colours) ? lanternBlockMin : lanternOfColor[1 + (colour - colours)]);
}

// Without the clamp 300 lives would wrap to 44 in a byte.
uint8_t hits(int lives) { return uint8_t(std::clamp(lives, 0, 255)); }

}

GameStateFactory::GameStateFactory(Ref<AbstractInGameCycleController> session)
    : session_(std::move(session)) {
    initWinConditions();
}

// Goals to collect blocks come first. What the simulation doesn't know stands as 0, and only its real progress counts.
void GameStateFactory::initWinConditions() {
    auto goals = session_->currentWinConditions();
    std::erase_if(goals, [](auto& goal) {
        return !goal->winConditionModel->required ||
               !(std::dynamic_pointer_cast<WinConditionGetSomeBlock>(goal) ||
                 std::dynamic_pointer_cast<WinConditionGetSomeCell>(goal));
    });
    // The order within both groups stays. As cell goals stand last, they are the first to go when
    // the list is cut to ConditionValues::max.
    std::ranges::stable_partition(goals, [](auto& goal) { return !goal->isCell(); });
    if (goals.size() > ConditionValues::max) goals.resize(ConditionValues::max);
    winConditions_ = std::move(goals);

    auto& elements = InGameModelsCollection::instance();
    auto& level = session_->currentLvl();
    bool adapts =
        !level || AdaptivityVersionController::versionOf(*level->inGame()) != AdaptivityVersionModel::noKarma;
    // All elements that match a goal are counted under one code, preferably that of the view named
    // first. If code 4 is found and then 9, which belongs to the first view, the list is {9, 4}
    // and both count as 9.
    for (auto& goal : winConditions_) {
        std::vector<int> codes;
        auto collect = [&](const GridObjectModel& element) {
            if (!goal->isMatchedTarget(element.view)) return;
            bool isNamedFirst = element.view == goal->targetViews().front();
            if (int code = elements.simulated(element).goal)
                codes.insert(isNamedFirst ? codes.begin() : codes.end(), code);
        };
        if (goal->isCell())
            for (auto& cell : session_->grid()->level().cellBank) collect(*cell);
        else
            for (auto& block : session_->grid()->level().blockBank) collect(*block);
        if (codes.empty() && adapts)
            Log::warning("The search doesn't know how to serve the goal " + goal->targetViews().front());
        // A goal without a code keeps its place with 0, so that its index stays the same in
        // winConditions_ and in the tables.
        int first = codes.empty() ? 0 : codes.front();
        for (int code : codes) ground_.countsAs[size_t(code)] = uint8_t(first);
        ground_.winConditions.push_back(uint8_t(first));
        ground_.haveCarpetCondition |= first == carpetCondition;
    }
}

std::vector<std::pair<GameStateFactory::Curve, GameStateFactory::Curve>> GameStateFactory::
    getTargetWinConditionProgresses() const {
    std::vector<std::pair<Curve, Curve>> bands;
    for (auto& goal : winConditions_) {
        auto model = goal->winConditionModel;
        bands.emplace_back([model](float x) { return model->f1(x); },
                           [model](float x) { return model->f2(x); });
    }
    return bands;
}

std::optional<Snapshot> GameStateFactory::createGameState() {
    if (!session_ || !session_->grid() || winConditions_.empty()) return {};
    auto& grid = *session_->grid();
    // The ways remember which sector they were made for; with another one played, both they and
    // the ground are stale.
    if (!ways_.areOf(grid.currentSector())) readGround();

    Snapshot snapshot;
    auto& board = snapshot.board;
    for (auto& position : ways_.order()) {
        if (!isOnBoard(*position)) continue;
        readCells(*position, board);
        readBlocks(*position, board);
    }
    readPartsOfLargeBlocks(grid, board);
    board.isLeftNext = session_->collapseSolver()->isLeftNext();
    for (auto& find : grid.nonGridCells)
        if (auto bear = find.as<BearCell>(); bear && isOnBoard(*bear->cellPosition)) {
            auto [c, r] = placeOf(*bear->cellPosition);
            // Width and height are capped at 15, the most that four bits hold, and are noted at a
            // single cell of the bear.
            board.cellDecorator[r][c] |=
                std::min(bear->width(), 15) << bearWidthBase | std::min(bear->height(), 15) << bearHeightBase;
        }
    Simulation::fix(board);
    readGoals(snapshot);
    return snapshot;
}

void GameStateFactory::readGround() {
    auto& grid = *session_->grid();
    ways_ = FallWays(grid, session_->collapseSolver()->generation());
    // The tables live on between calls, so what the previous sector left has to go; the goals in
    // ground_ stay.
    ground_.cellType = {};
    ground_.gravityDirections = {};
    ground_.gravityFallDirections.cells.fill(-1);
    ground_.cellBlockedDirections = {};
    ground_.generators = ground_.exits = {};
    ground_.startPositions.clear();
    ground_.teleports.clear();

    for (auto& position : ways_.order()) {
        if (!isOnBoard(*position)) continue;
        auto& way = ways_[*position];
        intVec2 place = placeOf(*position);
        auto [c, r] = place;
        // The direction against gravity, in which one walks from a cell back to where its blocks
        // come from: 3 gives (3 + 2) % 4 = 1.
        int back = (int(position->gravityDir) + 2) % 4;
        ground_.cellType[r][c] = nonHole;
        ground_.gravityDirections[r][c] = int(position->gravityDir);
        ground_.gravityFallDirections[r][c] = back;
        if (way.generator && !way.from) ground_.generators.add(r * numCols + c);
        if (position->catchCell) ground_.exits.add(r * numCols + c);
        // Either nothing leads on from here, or the way goes on by teleport.
        if (!way.to || position->teleportIn) ground_.startPositions.push_back(place);
        static constexpr int sides[] = {Cell::down, Cell::up, Cell::left, Cell::right}; // of the real board
        // Bit d belongs to sides[d]: locks on down and left give 1 | 4 = 5.
        for (int d = 0; d < 4; ++d)
            if (position->shuffleLockBit & sides[d]) ground_.cellBlockedDirections[r][c] |= 1 << d;
        if (!way.from) continue;
        if (way.from->teleportIn) {
            ground_.teleports.emplace_back(placeOf(*way.from), place);
            continue;
        }
        // The holes on the way.
        for (intVec2 hole = place + simulation::gravityToFallDir[back];
             onBoard(hole.r, hole.c) && !(hole == placeOf(*way.from));
             hole = hole + simulation::gravityToFallDir[back])
            ground_.gravityFallDirections[hole.r][hole.c] = back;
    }
}

void GameStateFactory::readCells(const CellPosition& position, GameState& board) {
    auto [c, r] = placeOf(position);
    // Several cells may share a place, so their bits are added to what is there and replace
    // nothing.
    for (auto& cell : position.cells()) {
        auto known = InGameModelsCollection::instance().simulated(*cell->cellModel);
        board.cellDecorator[r][c] |= known.ground;
        board.blockDecorator[r][c] |= known.covers;
        if (known.livesFrom >= 0) board.cellDecorator[r][c] |= layers(cell->lifeCount, known.livesFrom);
    }
}

// From the outside in, up to the first that holds the place.
void GameStateFactory::readBlocks(const CellPosition& position, GameState& board) {
    auto [c, r] = placeOf(position);
    uint8_t &type = board.blockType[r][c], &left = board.movesToAction[r][c];
    int& covers = board.blockDecorator[r][c];
    for (auto& block : position.blockStack()) {
        auto known = InGameModelsCollection::instance().simulated(*block->blockModel);
        // Covers with lives are stored as a number of layers, the others as fixed bits.
        covers |= known.livesFrom < 0 ? known.covers : layers(block->lifeCount, known.livesFrom);
        if (known.covers & earthDecorator) left = hits(block->lifeCount);
        // Thick ink acts as if there were boxes around it.
        if (known.covers & plagueDecorator) covers |= layers(block->lifeCount - 1, boxBase);
        if (auto fuse = block.as<TNTBlock>()) left = hits(fuse->step());
        if (!known.block) continue;
        type = uint8_t(known.block);
        if (type == lanternBlockMin && block->lifeCount == 1)
            type = lanternOf(block->isDamageOnNearBurstLinkBit);
        // A counter that a cover or a fuse has already set goes before the block's own lives.
        if (hitCountingType[type] && !left) left = hits(block->lifeCount);
        break;
    }
    // Earth with no known block inside becomes a block of its own; its decorator is removed so
    // that it doesn't count twice.
    if (type || !(covers & earthDecorator)) return;
    type = earthBlock;
    covers &= ~earthDecorator;
}

// Their parts say how many hits each still passes on.
void GameStateFactory::readPartsOfLargeBlocks(const InGameGrid& grid, GameState& board) {
    // A large block may be met at several places. The values written don't depend on where it was
    // met, so repeats change nothing.
    for (auto& position : grid.currentSector().allCellPositionList())
        for (auto& block : position->blockStack()) {
            auto large = block.as<CompositeBlock>();
            if (!large) continue;
            // A part that would pass on 3 hits of a block with 2 lives left gets 2.
            for (auto& part : large->compositionBlocks())
                if (part.block && isOnBoard(*part.block->cellPosition)) {
                    auto [c, r] = placeOf(*part.block->cellPosition);
                    if (hitCountingType[board.blockType[r][c]])
                        board.movesToAction[r][c] = hits(std::min(part.allowance, large->lifeCount));
                }
        }
}

void GameStateFactory::readGoals(Snapshot& snapshot) const {
    auto& board = snapshot.board;
    // A fresh copy for each snapshot, because a worker may still be reading the former one.
    auto level = std::make_shared<LevelTables>(ground_);
    int count = int(winConditions_.size());
    board.winConditionProgresses = board.winConditionMinTargteProgress = board.winConditionMaxTargteProgress =
        ConditionValues(count);
    auto& resources = session_->currentInGameResources();
    // The scarcest resource sets the time: progresses of 0.7 and 0.4 give 1 - 0.4 = 0.6. Without
    // resources the duration keeps its initial value.
    if (!resources.empty())
        board.inGameDuration =
            1 - std::ranges::min(resources, {}, &InGameResource::resourceProgress)->resourceProgress();
    for (int k = 0; k < count; ++k) {
        auto& goal = *winConditions_[size_t(k)];
        // At least 1, so that one can divide by it.
        level->winConditionDenominator.push_back(std::max(1, goal.requiredValue()));
        board.winConditionProgresses[k] = goal.progress();
        board.winConditionMinTargteProgress[k] = goal.winConditionModel->f1(board.inGameDuration);
        board.winConditionMaxTargteProgress[k] = goal.winConditionModel->f2(board.inGameDuration);
    }
    snapshot.level = std::move(level);
}

}
