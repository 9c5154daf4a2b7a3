#include "presentation/hints/HintBlobController.h"

#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "engine/assets/Assets.h"
#include "engine/device/Prefs.h"
#include "level/blocks/bonus/VacuumBombBlock.h"
#include "level/board/GridShuffleOperations.h"
#include "models/catalogue/LvlUserData.h"

namespace game {

DESCRIBE(HintBlobController) { d.base<Scriptlet>(); }

void HintBlobController::registerSession(const Ref<FMInGameCycleController>& session,
                                         const Ref<SceneNode>& home) {
    session_ = session;
    home_ = home;
    if (DebugModel::disableHints) return;
    prepareHints();
    session->startStep.add({this, &HintBlobController::onStartStep});
    session->currentGameResultChangeEventHandler.add({this, [this](GameResult, GameResult result) {
                                                          if (result != GameResult::win) return;
                                                          for (auto& pref : learntWhenWon_) learn(pref);
                                                      }});
}

void HintBlobController::onDestroy() {
    if (blob_) destroy(blob_->node()); // it hangs on the HUD, which stays
}

// A level that was won once needs none.
void HintBlobController::prepareHints() {
    auto& level = *session_->currentLvl();
    if (level.lvlUD() && level.lvlUD()->isComplete()) return;
    for (auto& hint : level.inGame()->newHints) {
        hints_.push_back(hint);
        hints_.back().isSkipable = int(hints_.size()) > skipableThreshold;
    }
}

void HintBlobController::explainOnce(const std::string& pref, const std::string& message,
                                     const Ref<UiRect>& widget) {
    tell({pref, message, widget});
}

void HintBlobController::explainUntilWon(const std::string& pref, const std::string& message,
                                         const Ref<UiRect>& widget, Action<> explained) {
    tell({pref, message, widget, true, std::move(explained)});
}

bool HintBlobController::isNew(const std::string& pref) {
    return !DebugModel::disableHints && !Prefs::has(pref);
}

void HintBlobController::tell(News news) {
    bool isTold =
        std::ranges::count(news_, news.pref, &News::pref) || std::ranges::count(learntWhenWon_, news.pref);
    if (isNew(news.pref) && !isTold) news_.push_back(std::move(news));
}

bool HintBlobController::learn(const std::string& pref) {
    if (Prefs::has(pref)) return false;
    Prefs::setInt(pref, 1);
    Prefs::save();
    return true;
}

std::string HintBlobController::tutorialPref(IntVector2 bonus) const {
    return bombTutorialPref + session_->grid()->globalGetCellPositionForced(bonus)->block()->blockModel->view;
}

std::optional<InGameHintNewModel> HintBlobController::bonusLesson() const {
    auto lesson = [](const char* message, const CellPositions& positions) {
        InGameHintNewModel hint;
        hint.message = message;
        for (auto& position : positions) hint.unlockedCellPos.push_back(*position);
        hint.visibleCellPos = hint.unlockedCellPos;
        return hint;
    };
    auto& swaps = session_->availableShuffles();
    auto pair = std::ranges::find_if(swaps, &ShuffleDescription::isCombo);
    if (pair != swaps.end() && learn(comboTutorialPref))
        return lesson("tr_combo", {pair->sourceCellPosition, pair->targetCellPosition});
    for (auto& position : session_->fireableBonuses()) {
        auto block = position->block();
        // The whirl is explained with its amulet.
        if (block.as<VacuumBombBlock>() || !learn(tutorialPref(*position))) continue;
        CellPositions positions =
            session_->grid()->currentSector().getOrthogonalNeighbourCellPositions(*position);
        std::erase_if(positions, [&](auto& neighbour) {
            return !GridShuffleOperations::isShuffleAvailable(*position, *neighbour);
        });
        positions.insert(positions.begin(), position);
        return lesson("BombHintKey", positions);
    }
    return {};
}

// The board may have come out otherwise than the author of the hint thought; nobody must be caught in it.
bool HintBlobController::canBeDone(const InGameHintNewModel& hint) const {
    auto& cells = hint.unlockedCellPos;
    if (cells.empty()) return true;
    auto first = session_->grid()->globalGetCellPositionForced(cells.front());
    if (cells.size() == 1) return first && first->block() && first->block()->isDoubleTapDamaged;
    return std::ranges::any_of(session_->availableShuffles(), [&](auto& swap) {
        return std::ranges::count(cells, IntVector2(*swap.sourceCellPosition)) &&
               std::ranges::count(cells, IntVector2(*swap.targetCellPosition));
    });
}

void HintBlobController::onStartStep() {
    bool isStill = !session_->isSomethingHappening() && !session_->canSomethingHappen();
    if (blob_ || !isStill || !session_->isUserInterventionAwaiting()) return; // asked again once it is
    while (!hints_.empty() && hints_.front().moves < session_->currentStep()) hints_.pop_front();
    InGameHintNewModel hint;
    Ref<UiRect> widget;
    if (!hints_.empty() && hints_.front().moves == session_->currentStep()) {
        hint = hints_.front();
        hints_.pop_front();
        if (!canBeDone(hint)) return onStartStep();
        if (hint.unlockedCellPos.size() == 1) learn(tutorialPref(hint.unlockedCellPos[0]));
    } else if (!news_.empty()) {
        hint.message = news_.front().message;
        widget = news_.front().widget;
        explained_ = news_.front().explained;
        if (news_.front().countsWhenWon)
            learntWhenWon_.push_back(news_.front().pref);
        else
            learn(news_.front().pref);
        news_.pop_front();
    } else if (auto lesson = bonusLesson()) {
        hint = *lesson;
    } else {
        return;
    }
    blob_ = instantiate(Assets::load<SceneNode>("Widgets/InGameHint"), home_)->get<InGameHintBlob>();
    blob_->node()->toFirst(); // what the level asks for stays bright
    blob_->closed.add({this, &HintBlobController::onBlobClosed});
    blob_->init(hint, session_);
    if (widget) blob_->pointAt(*widget);
}

void HintBlobController::onBlobClosed(const Ref<InGameHintBlob>& blob) {
    blob_ = nullptr;
    if (blob->isSkipTutorial) hints_.clear();
    std::exchange(explained_, {})();
    Tween::call(node(), 0.1, {this, &HintBlobController::onStartStep}); // one may follow without a move
}

}
