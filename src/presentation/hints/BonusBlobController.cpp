/*
 * Chooses between two lessons: a swap of two bonuses first, then a single bonus of a kind that is
 * still new. due puts the place of the bonus at the front of unlockedCellPos, and onShown reads it
 * back from there to find the kind. The pref is set as soon as the lesson is shown, whether or not
 * the player follows it.
 */
#include "presentation/hints/BonusBlobController.h"

#include "core/registry/SceneComponentProvider.h"
#include "level/blocks/bonus/MulticolorBlock.h"
#include "level/blocks/bonus/VacuumBombBlock.h"
#include "level/board/GridShuffleOperations.h"
#include "presentation/hints/HintBlobController.h"

namespace game {

DESCRIBE(BonusBlobController) { d.base<LessonBlobController>(); }

std::string BonusBlobController::prefFor(const CellPosition& bonus) {
    // The block's view is part of the key, so bonuses that differ in view are learnt apart.
    return bombTutorialPref + bonus.block()->blockModel->view;
}

std::optional<LessonBlobController::Lesson> BonusBlobController::due() {
    auto hints = S::di<HintBlobController>();
    if (hints && hints->isHintDue()) return {};
    auto lesson = [](const char* message, const CellPositions& positions) {
        Lesson lesson;
        lesson.hint.message = message;
        for (auto& position : positions) lesson.hint.unlockedCellPos.push_back(*position);
        lesson.hint.visibleCellPos = lesson.hint.unlockedCellPos;
        return lesson;
    };
    auto& swaps = level()->availableShuffles();
    auto pair = std::ranges::find_if(swaps, &ShuffleDescription::isCombo);
    // Once the combo is learnt, a pair on the board no longer stands in the way of the single
    // bonuses.
    if (pair != swaps.end() && isNew(comboTutorialPref))
        return lesson("tr_combo", {pair->sourceCellPosition, pair->targetCellPosition});
    for (auto& position : level()->fireableBonuses()) {
        // The whirl is explained with its amulet, the rainbow ball by BlobNewElementController.
        auto& block = position->block();
        if (block.as<VacuumBombBlock>() || block.as<MulticolorBlock>() || !isNew(prefFor(*position)))
            continue;
        CellPositions positions =
            session()->grid()->currentSector().getOrthogonalNeighbourCellPositions(*position);
        std::erase_if(positions, [&](auto& neighbour) {
            return !GridShuffleOperations::isShuffleAvailable(*position, *neighbour);
        });
        // A bonus with one possible swap isn't marked as learnt, so it can be explained when it
        // has more.
        if (positions.size() < 2)
            continue; // a hand would show the only swap, and the words speak of two ways
        // Only after the count, which is of neighbours alone. Two of them make three unlocked
        // places, with the bonus first.
        positions.insert(positions.begin(), position);
        return lesson("BombHintKey", positions);
    }
    return {};
}

void BonusBlobController::onShown(const Lesson& lesson) {
    auto bonus = session()->grid()->globalGetCellPositionForced(lesson.hint.unlockedCellPos[0]);
    learn(lesson.hint.message == "tr_combo" ? comboTutorialPref : prefFor(*bonus));
}

}
