// Which generators feed the board, and what it may get from them: the part of BlockGeneratorCellStrategy about them.

#include "level/collapse/BlockGeneratorCellStrategy.h"
#include "level/session/grid/TeleportInCell.h"

namespace game {

// A generator that names no sectors serves each in which it stands.
bool BlockGeneratorCellStrategy::IsInActiveSector(const LifeRef<BlockGeneratorCell>& generator) const {
    if (!generator || generator->model().SectorList.empty()) return bool(generator);
    // The number of a sector in the grid is its rank among the sorted ids of the level: with ids
    // 3, 7 and 9, sector 1 has id 7, and that is looked up in SectorList.
    std::set<int> ids; // of the level, in the order of the sectors
    for (auto& position : grid_.Level().CellPositionModels)
        ids.insert(position->SectorIDs.begin(), position->SectorIDs.end());
    auto current = std::ranges::next(ids.begin(), grid_.currentSector().sectorID(), ids.end());
    return std::ranges::count(generator->model().SectorList, current == ids.end() ? 0 : *current);
}

std::vector<std::shared_ptr<BlockModel>> BlockGeneratorCellStrategy::GetPossibleBlockModels(
    const CellPosition& place) const {
    std::vector<std::shared_ptr<BlockModel>> models;
    // Needs FillRelevantGenerators to have run; without a generator the list is empty. Chances,
    // limits and queues are ignored, and a block named by two rules appears twice.
    if (!place.relevantGenerator) return models;
    for (auto& [id, layer] : GetBlockGenerationRules(*place.relevantGenerator))
        for (auto& rule : layer)
            for (int block : rule->Blocks)
                if (auto model = grid_.BlockBank().getModelById(block)) models.push_back(model);
    return models;
}

bool BlockGeneratorCellStrategy::CanBlockBeGenerated(const BlockModel& model) const {
    return std::ranges::any_of(grid_.Level().GenerationRulesModels,
                               [&](auto& rule) { return std::ranges::count(rule->Blocks, model.Id); });
}

// A search by cost in which falling straight or through a teleport is free and a slide costs one.
// Positions with a generator start at 0, so they keep their own; from there it is handed on from
// position to position.
void BlockGeneratorCellStrategy::FillRelevantGenerators() const {
    auto& sector = grid_.currentSector();
    std::map<const CellPosition*, int> slides;
    std::deque<Ref<CellPosition>> open;
    auto reach = [&](const Ref<CellPosition>& next, const CellPosition& from, int count) {
        if (!next || !next->isInActiveSector()) return;
        auto [known, isNew] = slides.try_emplace(next.get(), count);
        // On a tie the generator that came first stays. Going on only with a lower count also ends
        // the search where teleports form a ring.
        if (!isNew && known->second <= count) return;
        known->second = count;
        next->relevantGenerator = from.relevantGenerator;
        // Free steps go to the front and slides to the back, so positions come out in rising order
        // of slides.
        count > slides[&from] ? open.push_back(next) : open.push_front(next);
    };
    for (auto& position : sector.allCellPositionList()) {
        position->relevantGenerator = position->generator;
        if (!position->generator) continue;
        slides[position.get()] = 0;
        open.push_back(position);
    }
    while (!open.empty()) {
        auto from = open.front();
        open.pop_front();
        int count = slides[from.get()];
        // From a teleport entry the search goes on at its exit, not at what lies below or beside.
        if (from->teleportIn) {
            reach(from->teleportIn->outCellPos, *from, count);
            continue;
        }
        auto way = size_t(from->fallDir.value_or(from->gravityDir));
        IntVector2 place = sector.ToLocal(*from);
        // Width plus height is more steps than a straight line can take inside the sector, so the
        // loop ends even where nothing but holes follows.
        for (int steps = sector.width() + sector.height(); steps > 0; --steps) { // over holes
            place = place + gravityToFallDir[way];
            auto next = sector.GetCellPositionForced(place);
            if (!next || !next->HasCell()) continue;
            reach(next, *from, count);
            break;
        }
        // The table holds two diagonals for each direction: direction 2 has entries 4 and 5.
        for (size_t side : {2 * way, 2 * way + 1})
            reach(sector.GetCellPositionForced(sector.ToLocal(*from) + gravityToDiagonalFallDir[side]), *from,
                  count + 1);
    }
}

void BlockGeneratorCellStrategy::GetQueuesFromPreviousSector(const GridSector& previous) const {
    for (auto& position : grid_.currentSector().allCellPositionList()) {
        if (!IsInActiveSector(position->generator)) continue;
        std::deque<Stack> queue;
        auto last = position;
        // Goes up against gravity from the generator and collects the blocks nearest first, the
        // order in which they would have fallen. The bound stops it if the directions lead in a
        // circle.
        for (size_t steps = previous.allCellPositionList().size(); steps > 0; --steps) {
            auto next = grid_.GlobalGetCellPositionForced(IntVector2(*last) +
                                                          gravityToSearchDir[int(last->gravityDir)]);
            if (!next || next->isInActiveSector() || !previous.ContainsCellPosition(*next) ||
                !next->block() || !next->block()->dynamic())
                break;
            queue.push_back({next->block()->blockModel->Id});
            last = next;
        }
        // With nothing above, the generator keeps the forced queue it has.
        if (queue.empty()) continue;
        // The last position reached may have a generator whose prescribed blocks still wait; they
        // come after the blocks that stood below it.
        if (last->generator)
            std::ranges::move(std::exchange(last->generator->ForcedGenerationBlockQueue, {}),
                              std::back_inserter(queue));
        position->generator->ForcedGenerationBlockQueue = std::move(queue);
    }
}

void BlockGeneratorCellStrategy::TweakRulesToGenerateAllColors() {
    static constexpr const char* coloredViews[] = {"redBlock",    "blueBlock",   "greenBlock",
                                                   "yellowBlock", "purpleBlock", "cyanBlock"};
    for (auto& position : grid_.globalCellPositionList()) {
        if (!position->generator) continue;
        Layers layers = GetBlockGenerationRules(*position->generator);
        float sum = 0;
        for (auto& [id, layer] : layers)
            std::erase_if(layer, [&](auto& rule) {
                bool isColour = hasColour(*rule);
                sum += isColour ? rule->Chance : 0;
                return isColour;
            });
        for (auto* view : coloredViews) {
            auto rule = std::make_shared<GenerationRulesModel>();
            rule->LayerId = 1;
            rule->StopGenerationCondition = -1;
            // Six colours share what the old colour rules had together: a sum of 0.9 gives 0.15
            // each.
            rule->Chance = sum / float(std::size(coloredViews));
            rule->Blocks = {grid_.BlockBank().GetModelByView(view)->Id};
            layers[1].push_back(rule);
        }
        rules_[position->generator.get()] = std::move(layers);
    }
}

}
