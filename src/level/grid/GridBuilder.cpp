/*
 * Fills the board at the start of a level. Build() first loads the generators' queues and draws a
 * block for each random group, then fills sector by sector. A sector is filled as a whole, checked
 * by isGood(), and cleared and filled again if it already holds a match or offers no move. Random
 * colours come from what the generators can drop and are chosen to avoid lines with blocks already
 * standing.
 */
#include "level/grid/GridBuilder.h"

#include "core/log/DebugConsole.h"
#include "engine/base/Random.h"
#include "level/matching/MatchFigure.h"
#include "level/matching/SwapSearch.h"

namespace game {

void GridBuilder::Build() {
    fillGeneratorQueues();
    drawGroups();
    // Filling works on the current sector, so each is activated first. With three sectors the
    // order is 2, 1, 0.
    for (size_t i = grid_.Sectors().size(); i-- > 0;) { // ends with the first one active
        grid_.ActivateSector(int(i));
        fillSector();
    }
    grid_.BuildComplete.raise();
}

void GridBuilder::fillGeneratorQueues() {
    for (auto& generator : grid_.Generators()) {
        IntVector2 place = generator->cellPosition->place;
        auto* queue = grid_.Level().Queues.GetGenerationQueueSettings(place.x, place.y);
        if (!queue) continue;
        generator->showsQueue = queue->show;
        generator->InfiniteForcedGenerationBlockQueue = queue->repeat < 0;
        // A negative repeat puts the views in once and relies on the infinite flag; a repeat of 3
        // with two known views gives six entries, and 0 gives none.
        for (int i = 0; i < (queue->repeat < 0 ? 1 : queue->repeat); ++i)
            for (const std::string& view : queue->views)
                if (auto model = grid_.BlockBank().GetModelByView(view))
                    generator->ForcedGenerationBlockQueue.push_back({model->Id});
    }
}

// Each group gets a block of its own as long as there are enough.
void GridBuilder::drawGroups() {
    // Ids taken by earlier groups. If three groups share the candidates 1 and 2, the first two get
    // different ones and the third draws from both again.
    std::set<int> drawn;
    for (auto& [group, candidates] : grid_.Level().RandomBlockSettings) {
        std::vector<int> left;
        for (int id : candidates)
            if (!drawn.contains(id)) left.push_back(id);
        if (left.empty()) left = candidates;
        if (left.empty()) continue;
        int id = left[size_t(Random::shared().range(0, int(left.size())))];
        drawn.insert(id);
        auto places = grid_.Level().RandomBlockPositions.find(group);
        if (places == grid_.Level().RandomBlockPositions.end()) continue;
        // emplace() keeps an existing entry, so a place named by two groups stays with the one
        // handled first.
        for (IntVector2 place : places->second) groupBlocks_.emplace(place, id);
    }
}

void GridBuilder::fillSector() {
    std::vector<std::pair<const CellPositionModel*, CellPosition*>> open;
    for (auto& model : grid_.Level().CellPositionModels) {
        auto* position = grid_.currentSector().at({model->Column, model->Row});
        // Positions that already hold a block are left out, so the clearing between tries doesn't
        // touch them.
        if (position && position->HasCell() && !position->block()) open.push_back({model.get(), position});
    }
    // From below, left to right, so that each choice sees what is beside it.
    std::ranges::stable_sort(open, {},
                             [](auto& one) { return std::pair(one.first->Row, one.first->Column); });
    // The colours are drawn anew on each try, while group blocks stay the same. After the last try
    // the board is kept as it is, with a warning, so that the level can still begin.
    for (int tries = 1;; ++tries) {
        for (auto& [model, position] : open) fill(*model, *position);
        if (isGood()) return;
        if (tries == MAXIMAL_RANDOM_FILL_TRIES)
            return DebugConsole::Log("Tried to make field non-damageable at start - no luck",
                                     LogType::Warning, true);
        // Destroying the outermost block brings up the one beneath, so this repeats until the slot
        // is empty. It is silent, since these blocks were never in play.
        for (auto& [model, position] : open)
            while (position->block()) position->block()->destroySelf(true);
    }
}

bool GridBuilder::isGood() const { return MatchFigures(grid_).All().empty() && SwapSearch(grid_).Any(); }

void GridBuilder::fill(const CellPositionModel& model, CellPosition& position) {
    auto isPlaceHolder = [&](int id) {
        auto block = grid_.BlockBank().getModelById(id);
        return block && block->View == "randomBlock";
    };
    auto group = groupBlocks_.find(position.place);
    // A group's block stands for the whole stack of the model, not just for the placeholder in it.
    if (group != groupBlocks_.end() && std::ranges::any_of(model.BlockStack, isPlaceHolder)) {
        if (auto block = grid_.createBlock(group->second, position.node())) position.SetBlock(block);
        return;
    }
    // The model lists the innermost block first. Read backwards, {5, 9} places 9 and then 5 under
    // it, so 9 is outermost. An id of 0 places nothing.
    for (auto id = model.BlockStack.rbegin(); id != model.BlockStack.rend(); ++id)
        if (int chosen = isPlaceHolder(*id) ? drawColour(position) : *id)
            if (auto block = grid_.createBlock(chosen, position.node())) position.AddBlockUnderBottom(block);
}

// Takes the first fitting colour of a shuffled list, so that fitting ones are equally likely. If
// none fits, it returns the first one anyway and leaves it to isGood() to reject the board;
// without colours it returns 0, which fill() skips.
int GridBuilder::drawColour(const CellPosition& position) const {
    auto colours = coloursFor(position);
    Random::shared().shuffle(colours);
    bool blocksMatches = std::ranges::count(grid_.Level().MatchBlockingPositions, position.place);
    for (int id : colours) {
        int bit = grid_.BlockBank().getModelById(id)->LinkBit;
        // Match-blocking positions are stricter: even one equal block within two steps rules a
        // colour out, where others only avoid a finished line.
        if (blocksMatches ? !isNearSame(position, bit) : !makesLine(position, bit)) return id;
    }
    return colours.empty() ? 0 : colours[0];
}

// What its generator drops, or else any generator.
std::vector<int> GridBuilder::coloursFor(const CellPosition& position) const {
    const CellPosition* source = &position;
    // Climbs the way that blocks fall until it meets a generator. The number of positions limits
    // the steps, since a way through teleports could run in a circle.
    for (size_t steps = grid_.globalCellPositionList().size(); source && steps > 0; --steps) {
        if (source->generator) break;
        source = source->cpFallFrom.get();
    }
    if (source && source->generator)
        if (auto colours = generation_.GetPossibleColours(*source->generator); !colours.empty())
            return colours;
    // Reached if the climb found no generator, or one without possible colours.
    for (auto& generator : grid_.Generators())
        if (auto colours = generation_.GetPossibleColours(*generator); !colours.empty()) return colours;
    return {};
}

// Tells whether a block with these link bits would be the third in a row or column. Per axis it
// can be at either end or in the middle: equal blocks at x - 1 and x + 1 are enough, those at x -
// 2 and x + 2 alone are not.
bool GridBuilder::makesLine(const CellPosition& position, int linkBit) const {
    auto links = [&](int x, int y) {
        auto* other = grid_.GlobalGetCellPositionForced(position.place + IntVector2{x, y});
        return other && other->block() && (other->block()->linkBit() & linkBit);
    };
    return (links(-1, 0) && (links(-2, 0) || links(1, 0))) || (links(1, 0) && links(2, 0)) ||
           (links(0, -1) && (links(0, -2) || links(0, 1))) || (links(0, 1) && links(0, 2));
}

// Looks along the row and the column, up to two steps each way; diagonal neighbours don't matter.
bool GridBuilder::isNearSame(const CellPosition& position, int linkBit) const {
    for (int step = -2; step <= 2; ++step)
        for (IntVector2 offset : {IntVector2{step, 0}, IntVector2{0, step}}) {
            auto* other = grid_.GlobalGetCellPositionForced(position.place + offset);
            if (other && other->block() && (other->block()->blockModel->LinkBit & linkBit)) return true;
        }
    return false;
}

}
