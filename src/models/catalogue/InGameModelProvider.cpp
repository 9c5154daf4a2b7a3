#include "models/catalogue/InGameModelProvider.h"

#include "core/log/DebugConsole.h"
#include "core/registry/ComponentProvider.h"
#include "core/settings/CustomBuildSettings.h"
#include "core/steplets/DateTimeProvider.h"
#include "models/catalogue/ILevelsProfile.h"
#include "models/catalogue/LvlUserData.h"
#include "models/ingame/InGameModelFixes.h"

namespace game {

void InGameModelProvider::LoadInGame(const std::shared_ptr<LvlModel>& level, Callback callback) {
    Request request{level, std::move(callback)};
    auto selector = FindInGameModelSelectors(*level);
    if (!selector) selector = FindAnySelector(request);
    if (selector)
        load(std::move(request), selector);
    else
        request.callback(level->InGame(), nullptr);
}

void InGameModelProvider::load(Request request, const std::shared_ptr<InGameSelectorModel>& selector) {
    request.triedSelectors.insert(selector->Name());
    selectorModelProvider_->BeginLoadModels(
        {{&Type::of<InGameModel>(), selector->Name()}},
        {this, [this, request = std::move(request), selector](const std::optional<ModelMap>& models) {
             onLoaded(request, selector, models);
         }});
}

void InGameModelProvider::onLoaded(const Request& request,
                                   const std::shared_ptr<InGameSelectorModel>& selector,
                                   const std::optional<ModelMap>& models) {
    auto boards = models ? models->getModels<InGameModel>() : std::vector<std::shared_ptr<InGameModel>>();
    if (boards.empty()) {
        if (!models) DebugConsole::Log("model provider error", LogType::Error);
        if (auto next = FindAnySelector(request)) return load(request, next);
        DebugConsole::Log("Unable to load level " + Text::toText(request.level->Id), LogType::Error);
        return request.callback(nullptr, selector);
    }
    boards[0]->Id = selector->Id;
    boards[0]->Name = selector->Name();
    InGameModelFixController::Fix(InGameModelFixController::LoadTimeFixes(), *boards[0]);
    request.callback(boards[0], selector);
}

std::shared_ptr<InGameSelectorModel> InGameModelProvider::FindInGameModelSelectors(
    const LvlModel& level) const {
    for (auto& selector : modelManager_->getModels<InGameSelectorModel>())
        if (selector->LevelId == level.Id && VerifyInGameModelSelector(*selector, level)) return selector;
    return nullptr;
}

std::shared_ptr<InGameSelectorModel> InGameModelProvider::FindAnySelector(const Request& request) const {
    for (auto& selector : modelManager_->getModels<InGameSelectorModel>())
        if (selector->LevelId == request.level->Id && !request.triedSelectors.contains(selector->Name()))
            return selector;
    return nullptr;
}

bool InGameModelProvider::VerifyInGameModelSelector(const InGameSelectorModel& selector,
                                                    const LvlModel& level) {
    using enum InGameSelectorModel::ConditionType;
    constexpr auto recently = std::chrono::minutes(15);
    auto profile = D::I<ILevelsProfile>();
    switch (selector.Condition()) {
    case levelCompleted:
        return level.lvlUD() && level.lvlUD()->isComplete();
    case levelFailed: {
        auto episode = level.Episode();
        return profile && profile->LostAttempts(level.Title(), episode ? episode->Name() : "") >=
                              selector.ConditionArgs();
    }
    case anythingBought: {
        auto last = profile ? profile->LastPurchase() : std::nullopt;
        return last && DateTimeProvider::UtcNow() - *last <= recently;
    }
    case focusGroup:
        return selector.ConditionArgs() == (profile
                                                ? profile->LevelsFocusGroup()
                                                : CustomBuildSettings::Instance()->defaultLevelsFocusGroupId);
    case unknown:
        break;
    }
    return false;
}

}
