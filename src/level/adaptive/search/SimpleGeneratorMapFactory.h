// Describes the generators of the played sector to a search, by their rules as they stand now.
#pragma once

#include "level/adaptive/search/SimpleGenerator.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/generation/BlockGeneratorCellStrategy.h"

namespace game {

class SimpleGeneratorMapFactory {
public:
    explicit SimpleGeneratorMapFactory(const AbstractInGameCycleController& session) : session_(session) {}

    // Generators that the simulation can't follow are left out: they go by their rules.
    simulation::GeneratorMap createSimpleGeneratorMap() const;
    // Null when it can't be described: blocks in several layers, a minimum on the board, a chance that nothing comes, or
    // something that the simulated board doesn't know.
    std::shared_ptr<const simulation::SimpleGenerator> createSimpleGenerator(
        const BlockGeneratorCell& generator) const;

private:
    int limitOf(const GenerationRulesModel& rule, const BlockModel& block) const;

    const AbstractInGameCycleController& session_;
};

}
