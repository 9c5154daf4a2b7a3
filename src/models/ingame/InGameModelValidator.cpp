#include "models/ingame/InGameModelValidator.h"

#include "engine/base/Text.h"

namespace game {

InGameModelValidator::Findings InGameModelValidator::validateModel(const InGameModel& model,
                                                                   bool isMainSeason) {
    using M = InGameModel;
    constexpr int leastSpawnCells = 4, mostSpawnCells = 8;
    Findings findings;
    auto checkRange = [](auto& list, const char* what, int value, int min, int max) {
        if (value < min || value > max)
            list.push_back(Text::format("{0}: {1}, min: {2} max: {3}", what, value, min, max));
    };
    if (model.name.empty()) findings.errors.push_back("Level name is null or empty: " + model.name);
    checkRange(findings.errors, "Bad grid width", model.gridWidth, M::gridWidthMin, M::gridWidthMax);
    checkRange(findings.errors, "Bad grid height", model.gridHeight, M::gridHeightMin, M::gridHeightMax);
    checkRange(findings.warnings, "Difficult level is out of range", model.attempts, M::attemptsMin,
               M::attemptsMax);
    int spawnCells = int(model.spawnCellPositions.size());
    bool isTutorial = !model.hints.empty() || !model.newHints.empty();
    if (isMainSeason && isTutorial && spawnCells == 0)
        findings.errors.push_back("На туторных уровнях нужно проставить клетки Boost Spawn Cells.");
    if (isMainSeason && spawnCells > 0 && (spawnCells < leastSpawnCells || spawnCells > mostSpawnCells))
        findings.errors.push_back(
            Text::format("Количество клеток Boost Spawn Cells должно быть от {0} до {1}.", leastSpawnCells,
                         mostSpawnCells));

    // References that lead nowhere.
    auto check = [&](bool isKnown, const std::string& what, int id) {
        if (!isKnown) findings.errors.push_back(what + " " + std::to_string(id) + " isn't in its bank");
    };
    for (auto& position : model.cellPositionModels) {
        if (position->column < 0 || position->column >= model.gridWidth || position->row < 0 ||
            position->row >= model.gridHeight)
            findings.errors.push_back(
                Text::format("position {0}, {1} lies outside of the grid", position->column, position->row));
        for (int id : position->cellStack) check(M::byId(model.cellBank, id) != nullptr, "cell", id);
        for (int id : position->blockStack) check(model.getBlockModelByID(id) != nullptr, "block", id);
    }
    for (auto& rule : model.generationRulesModels)
        for (int id : rule->blocks) check(model.getBlockModelByID(id) != nullptr, "generated block", id);
    return findings;
}

}
