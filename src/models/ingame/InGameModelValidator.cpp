#include "models/ingame/InGameModelValidator.h"

#include "engine/base/Text.h"

namespace game {

InGameModelValidator::Findings InGameModelValidator::ValidateModel(const InGameModel& model,
                                                                   bool isMainSeason) {
    using M = InGameModel;
    constexpr int leastSpawnCells = 4, mostSpawnCells = 8;
    Findings findings;
    auto checkRange = [](auto& list, const char* what, int value, int min, int max) {
        if (value < min || value > max)
            list.push_back(Text::format("{0}: {1}, min: {2} max: {3}", what, value, min, max));
    };
    if (model.Name.empty()) findings.errors.push_back("Level name is null or empty: " + model.Name);
    checkRange(findings.errors, "Bad grid width", model.GridWidth, M::GRID_WIDTH_MIN, M::GRID_WIDTH_MAX);
    checkRange(findings.errors, "Bad grid height", model.GridHeight, M::GRID_HEIGHT_MIN, M::GRID_HEIGHT_MAX);
    checkRange(findings.warnings, "Difficult level is out of range", model.Attempts, M::ATTEMPTS_MIN,
               M::ATTEMPTS_MAX);
    int spawnCells = int(model.SpawnCellPositions.size());
    bool isTutorial = !model.Hints.empty() || !model.NewHints.empty();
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
    for (auto& position : model.CellPositionModels) {
        if (position->Column < 0 || position->Column >= model.GridWidth || position->Row < 0 ||
            position->Row >= model.GridHeight)
            findings.errors.push_back(
                Text::format("position {0}, {1} lies outside of the grid", position->Column, position->Row));
        for (int id : position->CellStack) check(M::ById(model.CellBank, id) != nullptr, "cell", id);
        for (int id : position->BlockStack) check(model.GetBlockModelByID(id) != nullptr, "block", id);
    }
    for (auto& rule : model.GenerationRulesModels)
        for (int id : rule->Blocks) check(model.GetBlockModelByID(id) != nullptr, "generated block", id);
    return findings;
}

}
