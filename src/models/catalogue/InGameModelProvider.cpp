/*
 * Chooses the board that a player gets for a level, and loads it. A selector whose condition is
 * met comes first, then others of the same level; load() and onLoaded() take turns until a board
 * can be used or no selector is left to try. The names already tried travel within the Request, so
 * that requests under way at the same time don't disturb each other.
 */
#include "models/catalogue/InGameModelProvider.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"
#include "models/ingame/InGameModelFixes.h"
#include "models/ingame/LevelMender.h"

namespace game {

// The level's own board serves only when there is no selector to begin with, and the callback then
// gets null as the selector. When selectors are there but all fail, the callback gets no board,
// only the last selector tried.
void InGameModelProvider::loadInGame(const std::shared_ptr<LvlModel>& level, Callback callback) {
    Request request{level, std::move(callback)};
    auto selector = findInGameModelSelectors(*level);
    if (!selector) selector = findAnySelector(request);
    if (selector)
        load(std::move(request), selector);
    else
        request.callback(level->inGame(), nullptr);
}

void InGameModelProvider::load(Request request, const std::shared_ptr<InGameSelectorModel>& selector) {
    // Must come before the request is moved into the callback. Without the note findAnySelector()
    // would offer the same failing selector again and again.
    request.triedSelectors.insert(selector->name());
    selectorModelProvider_->beginLoadModels(
        {{&Type::of<InGameModel>(), selector->name()}},
        {this, [this, request = std::move(request), selector](const std::optional<ModelMap>& models) {
             onLoaded(request, selector, models);
         }});
}

void InGameModelProvider::onLoaded(const Request& request,
                                   const std::shared_ptr<InGameSelectorModel>& selector,
                                   const std::optional<ModelMap>& models) {
    auto boards = models ? models->getModels<InGameModel>() : std::vector<std::shared_ptr<InGameModel>>();
    auto board = boards.empty() ? nullptr : boards[0];
    if (board) {
        board->id = selector->id;
        board->name = selector->name();
        // The fixes come first, so mend() gets the board with them applied. A board that it gives
        // up counts as not loaded, and the next selector has its turn.
        InGameModelFixController::fix(InGameModelFixController::loadTimeFixes(), *board);
        if (!LevelMender::mend(*board)) board = nullptr;
    }
    if (!board) {
        // Only a missing answer is logged as a fault of the provider; an answer without boards
        // goes on to the next selector quietly.
        if (!models) DebugConsole::log("model provider error", LogType::Error);
        if (auto next = findAnySelector(request)) return load(request, next);
        DebugConsole::log("Unable to load level " + Text::toText(request.level->id), LogType::Error);
        return request.callback(nullptr, selector);
    }
    request.callback(board, selector);
}

std::shared_ptr<InGameSelectorModel> InGameModelProvider::findInGameModelSelectors(
    const LvlModel& level) const {
    std::shared_ptr<InGameSelectorModel> first;
    for (auto& selector : modelManager_->getModels<InGameSelectorModel>()) {
        if (selector->levelId != level.id || !verifyInGameModelSelector(*selector, level)) continue;
        // A fitting selector for winners is preferred wherever it stands in the list; without one
        // the first that fits is taken.
        if (selector->isForWinners()) return selector;
        if (!first) first = selector;
    }
    return first;
}

// The way out when no condition is met or a board fails: it doesn't ask for conditions, but leaves
// out the selectors for winners.
std::shared_ptr<InGameSelectorModel> InGameModelProvider::findAnySelector(const Request& request) const {
    for (auto& selector : modelManager_->getModels<InGameSelectorModel>())
        if (selector->levelId == request.level->id && !selector->isForWinners() &&
            !request.triedSelectors.contains(selector->name()))
            return selector;
    return nullptr;
}

// Without a profile, losses and purchases don't fulfil a condition. With 3 as the argument
// levelFailed holds from the third lost attempt on; a purchase counts up to and including 15
// minutes after it.
bool InGameModelProvider::verifyInGameModelSelector(const InGameSelectorModel& selector,
                                                    const LvlModel& level) {
    using enum InGameSelectorModel::ConditionType;
    constexpr auto recently = std::chrono::minutes(15);
    auto profile = D::i<ILevelsProfile>();
    switch (selector.condition()) {
    case levelCompleted:
        return level.lvlUD() && level.lvlUD()->isComplete();
    case levelFailed: {
        auto episode = level.episode();
        return profile && profile->lostAttempts(level.title(), episode ? episode->name() : "") >=
                              selector.conditionArgs();
    }
    case anythingBought: {
        auto last = profile ? profile->lastPurchase() : std::nullopt;
        return last && DateTimeProvider::utcNow() - *last <= recently;
    }
    case focusGroup:
        return selector.conditionArgs() == (profile
                                                ? profile->levelsFocusGroup()
                                                : CustomBuildSettings::instance()->defaultLevelsFocusGroupId);
    case unknown:
        break;
    }
    return false;
}

}
