/*
 * Decides what the player is told, and when. Two queues feed it: hints tied to a move number, read
 * once when the session is registered, and news that callers may add later. due offers the front
 * hint if its move has come, else the front of the news, and leaves it in its queue. onShown takes
 * it out and sees to what counts as learnt, and onOver calls back whoever sent the news. Held
 * cells and covered matches get a tip that goes through neither queue.
 */
#include "presentation/hints/HintBlobController.h"

#include "core/i18n/Localization.h"
#include "core/log/DebugConsole.h"
#include "core/log/DebugModel.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/board/TeleportInCell.h"
#include "level/boosts/BoostSwitcher.h"
#include "models/catalogue/LvlUserData.h"
#include "presentation/hints/BonusBlobController.h"
#include "presentation/hints/RuxaInGameHintBlob.h"
#include "presentation/hints/Tip.h"
#include "presentation/hud/LevelHud.h"

namespace game {

DESCRIBE(HintBlobController) {
    d.base<LessonBlobController>();
    d.field("simplifiedHintsCollection", &HintBlobController::simplifiedHintsCollection);
}

void HintBlobController::onCreate() { SceneComponentProvider::registerComponent<HintBlobController>(this); }

void HintBlobController::registerSession(const Ref<AbstractInGameCycleController>& session) {
    // prepareHintQueue already asks session() for the level, so the base class has to go first.
    LessonBlobController::registerSession(session);
    prepareHintQueue();
    auto hud = S::di<LevelHud>();
    if (hud && std::ranges::any_of(session->currentInGameResources(), &InGameResource::isSeconds))
        explainOnce("ClockLesson", "tr_clock", hud->panel);
    // From here on an empty queue means that the hints are through; before, it only means that
    // none have been read.
    isRegistered_ = true;
    if (auto input = level()->gridInputController())
        input->held.add({this, [this](const Ref<CellPosition>& position) { explain(*position); }});
    level()->matchCovered.add({this, &HintBlobController::blame});
    session->currentGameResultChangeEventHandler.add({this, [this](GameResult, GameResult result) {
                                                          if (result == GameResult::win) onWon();
                                                      }});
}

// A level that was won once needs none.
void HintBlobController::prepareHintQueue() {
    auto& level = *session()->currentLvl();
    // An early return leaves the queue of hints empty, but news can still be told in such a level.
    if (DebugModel::disableHints || (level.lvlUD() && level.lvlUD()->isComplete())) return;
    auto& board = *level.inGame();
    std::ranges::copy(board.newHints, std::back_inserter(hints_));
    if (hints_.empty())
        for (auto& hint : board.hints) hints_.push_back(hint.toNew());
    std::erase_if(hints_, [this](auto& hint) { return !isGood(hint); });
    // Numbered after the bad ones have gone: with a threshold of 2, places 0 and 1 can't be
    // skipped and place 2 can, even if it stood fourth in the level's data.
    for (size_t i = 0; i < hints_.size(); ++i) hints_[i].isSkipable = i >= skipableThreshold;
    // Also reached when isGood has thrown out whatever the level brought. What is added here
    // passes neither isGood nor the numbering above.
    if (hints_.empty() && simplifiedHintsCollection)
        std::ranges::copy(simplifiedHintsCollection->getHints(board), std::back_inserter(hints_));
}

// Levels also come from a server.
bool HintBlobController::isGood(const InGameHintNewModel& hint) const {
    auto complain = [&](const std::string& what) {
        DebugConsole::log("the hint " + hint.message + " is left out: " + what, LogType::Warning);
        return false;
    };
    if (hint.hintType == InGameHintNewModel::BoosterHint && hint.unlockedSkillName().empty())
        return complain("there is no boost " + std::to_string(hint.boostIndex));
    // onShown dereferences the position of a single unlocked place without asking, so a place that
    // the grid lacks must not get into the queue.
    for (auto* places : {&hint.unlockedCellPos, &hint.visibleCellPos})
        for (IntVector2 place : *places)
            if (!session()->grid()->globalGetCellPositionForced(place))
                return complain("cellPos " + place.toString() + " is null!");
    return true;
}

void HintBlobController::explainOnce(const std::string& pref, const std::string& message,
                                     const Ref<UiRect>& widget) {
    tell({pref, message, widget});
}

void HintBlobController::explainUntilWon(const std::string& pref, const std::string& message,
                                         const Ref<UiRect>& widget, Action<> explained) {
    tell({pref, message, widget, true, std::move(explained)});
}

void HintBlobController::tell(News news) {
    // News on display has left news_, but onShown has put it into learntWhenWon_ or had it learnt,
    // so the same pref is turned down here too. The `explained` of news that is turned down isn't
    // called.
    bool isTold =
        std::ranges::count(news_, news.pref, &News::pref) || std::ranges::count(learntWhenWon_, news.pref);
    if (isNew(news.pref) && !isTold) news_.push_back(std::move(news));
}

// A thing tells again what it is. What lies on top comes first.
void HintBlobController::explain(const CellPosition& position) const {
    if (blob() || !simplifiedHintsCollection) return;
    std::vector<std::string> views;
    for (auto& block : position.blockStack()) views.push_back(block->blockModel->view);
    for (auto& cell : position.cells()) views.push_back(cell->cellModel->view);
    // The first view with a hint wins: a block without one lets the cell below it speak.
    auto known = std::ranges::find_if(
        views, [this](auto& view) { return simplifiedHintsCollection->getHintFor(view) != nullptr; });
    if (known == views.end()) return;
    tip(simplifiedHintsCollection->getHintFor(*known)->localizationKey,
        {level()->grid()->globalGetCellPositionForced(position)});
}

// What covers a ready match says so, the first time.
void HintBlobController::blame(const CellPositions& covered) const {
    // `covered` needs at least one position, and the first one needs a block; that block alone
    // decides on the text.
    auto* cover = simplifiedHintsCollection
                      ? simplifiedHintsCollection->getHintFor(covered[0]->block()->blockModel->view)
                      : nullptr;
    if (!cover || cover->whenInTheWay.empty() || !isNew(cover->whenInTheWay)) return;
    learn(cover->whenInTheWay);
    tip(cover->whenInTheWay, covered);
}

void HintBlobController::tip(const std::string& message, const CellPositions& about) const {
    auto tip = S::di<Tip>();
    if (!tip) return;
    Vec2 cell{level()->grid()->cellWidth, level()->grid()->cellHeight};
    // `about` must not be empty. The positions are the middles of cells, so the box grows by half
    // a cell on each side: with cells 1 wide, middles at 2 and 4 give a start at 1.5 and a width
    // of 3.
    Vec2 low = about[0]->node()->position().xy(), high = low;
    for (auto& position : about) {
        Vec2 place = position->node()->position().xy();
        low = {std::min(low.x, place.x), std::min(low.y, place.y)};
        high = {std::max(high.x, place.x), std::max(high.y, place.y)};
    }
    tip->show(Localization::get(message), {low - cell / 2, high - low + cell});
}

void HintBlobController::onWon() {
    for (auto& pref : learntWhenWon_) learn(pref);
}

std::vector<Ref<SceneNode>> HintBlobController::widgetsFor(const InGameHintNewModel& hint) const {
    std::vector<Ref<SceneNode>> widgets;
    if (auto boosts = S::di<BoostSwitcher>(); boosts && hint.hintType == InGameHintNewModel::BoosterHint)
        for (auto& [button, boost] : boosts->buttonMap)
            if (boost->skillModelName == hint.unlockedSkillName()) widgets.push_back(button);
    auto& message = hint.message;
    auto hud = S::di<LevelHud>();
    if (!hud || (message != targetMessageKey && message != resourceMessageKey)) return widgets;
    if (message == targetMessageKey)
        for (auto& goal : session()->currentWinConditions())
            if (auto sign = hud->signOf(*goal)) widgets.push_back(sign->node());
    bool isAll = message == targetMessageKey;
    // For the goals the whole panel joins their signs; for the resource it is just the node around
    // the counter.
    widgets.push_back(isAll ? hud->panel->node() : hud->counter->node()->parent());
    return widgets;
}

// Some of it may have come or gone since the level began.
void HintBlobController::lightWhatIsThere(InGameHintNewModel& hint) const {
    // Without a known tag the places that came with the hint stay as they are.
    auto* thing = simplifiedHintsCollection ? simplifiedHintsCollection->getHintByTag(hint.tag) : nullptr;
    if (!thing) return;
    // With two unlocked places the lit ones are kept and added to; otherwise the list is built
    // anew from what stands in the current sector.
    if (hint.unlockedCellPos.size() != 2) hint.visibleCellPos.clear(); // of a swap it is what would match
    for (auto& position : session()->grid()->currentSector().allCellPositionList())
        if (!std::ranges::count(hint.visibleCellPos, IntVector2(*position)) &&
            std::ranges::any_of(thing->views, [&](auto& view) {
                auto shows = [&view](const auto& cell) { return cell && cell->cellModel->view == view; };
                return position->containsCell(view) || position->containsBlock(view) ||
                       shows(position->teleportIn) || shows(position->catchCell);
            }))
            hint.visibleCellPos.push_back(*position);
}

std::optional<LessonBlobController::Lesson> HintBlobController::due() {
    // At step 3 a hint for move 2 is over, one for move 3 is over if its move can't be made any
    // more, and one for move 4 waits. The loop looks at the front alone, so the hints have to lie
    // in the order of their moves.
    auto isOver = [this](auto& hint) {
        return hint.moves < session()->currentStep() ||
               (hint.moves == session()->currentStep() &&
                !RuxaInGameHintBlob::checkPossibleMove(hint, *level()));
    };
    while (!hints_.empty() && isOver(hints_.front())) hints_.pop_front();
    if (!hints_.empty() && hints_.front().moves == session()->currentStep()) {
        // Changed in the queue before it is copied, since onShown knows the hint again by
        // comparing the lesson with the front.
        lightWhatIsThere(hints_.front());
        return Lesson{hints_.front(), widgetsFor(hints_.front())};
    }
    // A hint that waits for a later move doesn't hold up the news.
    if (news_.empty()) return {};
    Lesson lesson;
    lesson.hint.message = news_.front().message;
    if (news_.front().widget) lesson.widgets.push_back(news_.front().widget->node());
    return lesson;
}

void HintBlobController::onShown(const Lesson& lesson) {
    // No match means that due gave out news, so the code further down relies on news_ having a
    // front.
    if (!hints_.empty() && hints_.front() == lesson.hint) {
        if (simplifiedHintsCollection && !lesson.hint.tag.empty())
            simplifiedHintsCollection->setHint(lesson.hint.tag);
        if (auto& cells = lesson.hint.unlockedCellPos; cells.size() == 1) // it explains a bonus
            learn(BonusBlobController::prefFor(*session()->grid()->globalGetCellPositionForced(cells[0])));
        hints_.pop_front();
        return;
    }
    // Kept until onOver, which needs its callback after the queue has let go of it.
    told_ = news_.front();
    news_.pop_front();
    if (told_->countsWhenWon)
        learntWhenWon_.push_back(told_->pref);
    else
        learn(told_->pref);
}

void HintBlobController::onOver(const InGameHintBlob& blob) {
    // Skipping ends the hints of the level; waiting news stays.
    if (blob.isSkipTutorial) hints_.clear();
    // told_ is emptied before the call, so the callback runs once even if it leads back here.
    // After a hint of the level it holds nothing.
    if (auto told = std::exchange(told_, {})) told->explained();
}

}
