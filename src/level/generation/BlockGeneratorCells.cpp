// Which generators feed the board, and what it may get from them: the part of BlockGeneratorCellStrategy about them.

#include "level/board/TeleportInCell.h"
#include "level/generation/BlockGeneratorCellStrategy.h"

namespace game {

// A generator that names no sectors serves each in which it stands.
bool BlockGeneratorCellStrategy::isInActiveSector(const LifeRef<BlockGeneratorCell>& generator) const {
    if (!generator || generator->model().sectorList.empty()) return bool(generator);
    std::set<int> ids; // of the level, in the order of the sectors
    for (auto& position : grid_.level().cellPositionModels)
        ids.insert(position->sectorIDs.begin(), position->sectorIDs.end());
    // The sector's ID serves as an index into the sorted ids: with 2, 5 and 7 in the level, sector
    // 1 stands for 5. Past the end 0 is looked up instead.
    auto current = std::ranges::next(ids.begin(), grid_.currentSector().sectorID(), ids.end());
    return std::ranges::count(generator->model().sectorList, current == ids.end() ? 0 : *current);
}

std::vector<std::shared_ptr<BlockModel>> BlockGeneratorCellStrategy::getPossibleBlockModels(
    const CellPosition& place) const {
    std::vector<std::shared_ptr<BlockModel>> models;
    // fillRelevantGenerators() must have run before. A model appears once for each mention in a
    // rule, and what waits in the queues isn't considered.
    if (!place.relevantGenerator) return models;
    for (auto& [id, layer] : getBlockGenerationRules(*place.relevantGenerator))
        for (auto& rule : layer)
            for (int block : rule->blocks)
                if (auto model = grid_.blockBank().getModelById(block)) models.push_back(model);
    return models;
}

bool BlockGeneratorCellStrategy::canBlockBeGenerated(const BlockModel& model) const {
    // Chances, limits and stopped goals play no part; it is enough that a rule names the block.
    return std::ranges::any_of(grid_.level().generationRulesModels,
                               [&](auto& rule) { return std::ranges::count(rule->blocks, model.id); });
}

// A shortest-way search in which a straight fall or a teleport costs nothing and a slide costs
// one. Positions reached at no cost go to the front of the queue and those after a slide to the
// back, so that ways with fewer slides are followed first.
void BlockGeneratorCellStrategy::fillRelevantGenerators() const {
    auto& sector = grid_.currentSector();
    std::map<const CellPosition*, int> slides;
    std::deque<Ref<CellPosition>> open;
    auto reach = [&](const Ref<CellPosition>& next, const CellPosition& from, int count) {
        if (!next || !next->isInActiveSector()) return;
        auto [known, isNew] = slides.try_emplace(next.get(), count);
        // On a tie the generator that came first stays. A better way replaces the old one and
        // queues the position again, so that what lies below learns of it.
        if (!isNew && known->second <= count) return;
        known->second = count;
        next->relevantGenerator = from.relevantGenerator;
        count > slides[&from] ? open.push_back(next) : open.push_front(next);
    };
    for (auto& position : sector.allCellPositionList()) {
        // This also clears what an earlier run left at positions without a generator.
        position->relevantGenerator = position->generator;
        if (!position->generator) continue;
        slides[position.get()] = 0;
        open.push_back(position);
    }
    while (!open.empty()) {
        auto from = open.front();
        open.pop_front();
        int count = slides[from.get()];
        // All that enters a teleport leaves at its exit, so there is no fall or slide from here.
        if (from->teleportIn) {
            reach(from->teleportIn->outCellPos, *from, count);
            continue;
        }
        auto way = size_t(from->fallDir.value_or(from->gravityDir));
        IntVector2 place = sector.toLocal(*from);
        // The limit is enough to cross the sector in any direction, and it ends the walk if no
        // cell follows.
        for (int steps = sector.width() + sector.height(); steps > 0; --steps) { // over holes
            place = place + gravityToFallDir[way];
            auto next = sector.getCellPositionForced(place);
            if (!next || !next->hasCell()) continue;
            reach(next, *from, count);
            break;
        }
        // The two diagonals of a direction stand side by side in the table, at twice its number
        // and the one after.
        for (size_t side : {2 * way, 2 * way + 1})
            reach(sector.getCellPositionForced(sector.toLocal(*from) + gravityToDiagonalFallDir[side]), *from,
                  count + 1);
    }
}

// The new sector must already be the current one. From each generator the walk goes up through the
// old sector, nearest block first, so that they come in the order in which they stood. It ends at
// a position that is empty, holds something that isn't dynamic or lies outside the old sector.
void BlockGeneratorCellStrategy::getQueuesFromPreviousSector(const GridSector& previous) const {
    for (auto& position : grid_.currentSector().allCellPositionList()) {
        if (!isInActiveSector(position->generator)) continue;
        std::deque<Stack> queue;
        auto last = position;
        // The limit ends the walk even where gravity runs in a circle.
        for (size_t steps = previous.allCellPositionList().size(); steps > 0; --steps) {
            auto next = grid_.globalGetCellPositionForced(IntVector2(*last) +
                                                          gravityToSearchDir[int(last->gravityDir)]);
            if (!next || next->isInActiveSector() || !previous.containsCellPosition(*next) ||
                !next->block() || !next->block()->dynamic())
                break;
            auto& model = *next->block()->blockModel;
            if (!model.isSecondLevelItem()) queue.push_back({model.id}); // a bonus flies there by itself
            last = next;
        }
        // With nothing to take over, the generator keeps the queue that it has.
        if (queue.empty()) continue;
        // What the generator at the end of the walk still had to drop follows behind: with 5 and 7
        // standing there and 9 in its queue, the result is 5, 7, 9. Its own queue is left empty.
        if (last->generator)
            std::ranges::move(std::exchange(last->generator->forcedGenerationBlockQueue, {}),
                              std::back_inserter(queue));
        position->generator->forcedGenerationBlockQueue = std::move(queue);
    }
}

void BlockGeneratorCellStrategy::tweakRulesToGenerateAllColors() {
    static constexpr const char* coloredViews[] = {"redBlock",    "blueBlock",   "greenBlock",
                                                   "yellowBlock", "purpleBlock", "cyanBlock"};
    for (auto& position : grid_.globalCellPositionList()) {
        if (!position->generator) continue;
        // The layers are copied, since the rules themselves are shared and can't be changed. The
        // finished copy replaces the cached one, and later draws use it.
        Layers layers = getBlockGenerationRules(*position->generator);
        float sum = 0;
        for (auto& [id, layer] : layers)
            std::erase_if(layer, [&](auto& rule) {
                // A rule counts as coloured as soon as one of its blocks is, and then it goes as a
                // whole.
                bool isColour = hasColour(*rule);
                sum += isColour ? rule->chance : 0;
                return isColour;
            });
        for (auto* view : coloredViews) {
            auto rule = std::make_shared<GenerationRulesModel>();
            rule->layerId = 1;
            rule->stopGenerationCondition = -1;
            // Red and blue at 0.3 each add up to 0.6, so each of the six colours gets 0.1. The sum
            // runs over all layers, but the new rules all go into layer 1.
            rule->chance = sum / float(std::size(coloredViews));
            rule->blocks = {grid_.blockBank().getModelByView(view)->id};
            layers[1].push_back(rule);
        }
        rules_[position->generator.get()] = std::move(layers);
    }
}

}
