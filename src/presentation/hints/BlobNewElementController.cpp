/*
 * Looks for a block of one type that can be swapped with a coloured neighbour, and makes a lesson
 * of that swap. registerSession decides whether the level takes part at all; due then walks the
 * board and leaves the choice of the neighbour to bestNeighbour. Showing the lesson sets
 * hintWasShown_, which ends it for this level, and a win with that flag set writes the pref that
 * ends it for good.
 */
#include "presentation/hints/BlobNewElementController.h"

#include "core/ports/IPersistentPrefs.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/GridShuffleOperations.h"
#include "models/catalogue/ILevelsProfile.h"
#include "presentation/hints/HintBlobController.h"

namespace game {

DESCRIBE(BlobNewElementController) {
    d.base<LessonBlobController>();
    d.field("messageLocalizationKey", &BlobNewElementController::messageLocalizationKey);
    d.field("blockModelTypeName", &BlobNewElementController::blockModelTypeName);
    d.field("exceptFG", &BlobNewElementController::exceptFG);
}

void BlobNewElementController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    auto prefs = D::i<IPersistentPrefs>();
    auto profile = D::i<ILevelsProfile>();
    // Prefs that are missing or not ready count as not known, so the lesson may be repeated but
    // isn't lost.
    bool isKnown = prefs && prefs->isReady() && !prefs->getString(pref(), "").empty();
    // Returning before the base is registered keeps this controller out of the whole level.
    if (isKnown || (profile && std::ranges::count(exceptFG, profile->levelsFocusGroup()))) return;
    LessonBlobController::registerSession(session);
    session->currentGameResultChangeEventHandler.add({this, [this, prefs](GameResult, GameResult result) {
                                                          if (result == GameResult::win && hintWasShown_ &&
                                                              prefs)
                                                              prefs->setString(pref(), "1");
                                                      }});
}

std::optional<LessonBlobController::Lesson> BlobNewElementController::due() {
    constexpr float asGoodAsWon = 0.99999f;
    auto hints = S::di<HintBlobController>();
    // The limit just below 1 lets a progress that falls short by rounding count as complete.
    if (hintWasShown_ || session()->progress() >= asGoodAsWon || !hints ||
        !hints->isAllHintsAlreadyDisplayed() || hints->isHintDue())
        return {};
    for (auto& position : session()->grid()->currentSector().allCellPositionList()) {
        if (!position->block() || position->block()->blockModel->type != blockModelTypeName) continue;
        auto neighbour = bestNeighbour(*position);
        // A block that is hemmed in doesn't end the search; a later one may have a swap.
        if (!neighbour) continue;
        Lesson lesson;
        lesson.hint.message = messageLocalizationKey;
        lesson.hint.isSkipable = false;
        lesson.hint.unlockedCellPos = lesson.hint.visibleCellPos = {*position, *neighbour};
        return lesson;
    }
    return {};
}

// One that a goal asks for, and of these the one that is nearest to the middle.
Ref<CellPosition> BlobNewElementController::bestNeighbour(const CellPosition& position) const {
    auto& sector = session()->grid()->currentSector();
    auto rank = [&](const Ref<CellPosition>& one) {
        bool isWanted = std::ranges::any_of(session()->currentUnexecutedWinConditions(), [&](auto& goal) {
            return !goal->isCell() && goal->isMatchedTarget(one->block()->blockModel->view);
        });
        IntVector2 off = sector.toLocal(*one) - IntVector2{sector.width() / 2, sector.height() / 2};
        // Pairs compare by their first part, and false comes before true. In a 9 by 9 sector the
        // middle is (4, 4): a wanted block at (6, 5) ranks (false, 5) and beats an unwanted one at
        // (4, 5) with (true, 1).
        return std::pair(!isWanted, off.x * off.x + off.y * off.y);
    };
    CellPositions candidates = sector.getOrthogonalNeighbourCellPositions(position);
    // This has to come before the ranking, which reads the block of each candidate. Here too the
    // swap is tested first, and the block is read only if that holds.
    std::erase_if(candidates, [&](auto& one) {
        return !GridShuffleOperations::isShuffleAvailable(position, *one) ||
               !one->block()->blockModel->isBasicColored();
    });
    // Of equals the first wins; with no candidate left the result is null, and due goes on to the
    // next block.
    auto best = std::ranges::min_element(candidates, {}, rank);
    return best == candidates.end() ? nullptr : *best;
}

}
