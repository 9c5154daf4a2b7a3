#include "level/session/UserProfileLevelInfoController.h"

#include "core/eventbus/GameEventManager.h"
#include "core/eventbus/GameEventNames.h"
#include "core/registry/ComponentProvider.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/session/AbstractInGameCycleController.h"
#include "level/session/InGameResource.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

void UserProfileLevelInfoController::Initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::Initialize(std::move(profile));
    LvlUserData::stateChangeEventHandler.add({this, &UserProfileLevelInfoController::OnLevelUDChanged});
    for (auto event : {StartScenarioEvents::StartLvl::name, LoseScenarioEvents::Lose::name,
                       LoseScenarioEvents::PrematureExit::name, WinScenarioEvents::Win::name,
                       BoostEvents::BoostUsing::name})
        D::I<GameEventManager>()->Subscribe(this, event);
}

void UserProfileLevelInfoController::OnNext(const std::string& eventId,
                                            const std::shared_ptr<GameEventsArgs>& args) {
    if (eventId == StartScenarioEvents::StartLvl::name) {
        session_ = SceneComponentProvider::GetComponent<AbstractInGameCycleController>();
        if (session_) OnLevelStarted(*session_->CurrentLvl());
    } else if (session_ && args) {
        if (eventId == BoostEvents::BoostUsing::name)
            _userProfile->LevelModels().back().UsedBoosts.push_back(
                args->GetArg(BoostEvents::BoostUsing::Args::boostName).to<std::string>());
        else
            OnLevelEnded(eventId == WinScenarioEvents::Win::name, *args);
    }
}

void UserProfileLevelInfoController::OnLevelStarted(const LvlModel& level) {
    auto& levels = _userProfile->LevelModels();
    auto now = DateTimeProvider::Now();
    UserLevelModel attempt;
    attempt.Level = level.Title();
    if (auto episode = level.Episode()) attempt.Episode = episode->Name();
    attempt.IsCompleted = level.lvlUD() && level.lvlUD()->isComplete();
    attempt.StartTime = now;
    for (auto& resource : session_->CurrentInGameResources())
        if (resource->IsMoves()) attempt.movesTotal = resource->Amount() + resource->TotalSpent();
    levels.push_back(std::move(attempt));
    if (levels.size() > MAX_STORED_LEVELS) levels.erase(levels.begin(), levels.end() - MAX_STORED_LEVELS);
    for (auto& one : levels)
        if (one.EndTime == NO_DATE) one.EndTime = now; // until it ends
}

void UserProfileLevelInfoController::OnLevelEnded(bool isWin, const GameEventsArgs& args) {
    auto& attempt = _userProfile->LevelModels().back();
    attempt.IsWin = isWin;
    attempt.EndTime = DateTimeProvider::Now();
    attempt.progress = isWin ? 1 : session_->Progress();
    if (auto& stars = args.GetArg(WinScenarioEvents::Win::Args::currentStarCount); isWin && stars)
        attempt.stars = stars.to<int>();
    if (isWin) raiseMaximalWonLevel(attempt.Level);
    OnSave();
    session_ = nullptr;
    _userProfile->LevelDataAdded.raise();
    _userProfile->SaveUserProfile();
}

void UserProfileLevelInfoController::OnSave() {
    if (session_) _userProfile->LevelModels().back().movesUsed = session_->CurrentStep();
}

void UserProfileLevelInfoController::OnLevelUDChanged(const std::shared_ptr<LvlModel>& level, int) {
    auto levels = RuxaLevelManager::Instance();
    auto episode = level ? level->Episode() : nullptr;
    if (levels && episode && episode->Season() == levels->MainSeason() && level->lvlUD()->isComplete())
        raiseMaximalWonLevel(level->Name());
}

void UserProfileLevelInfoController::raiseMaximalWonLevel(const std::string& level) {
    int number = Text::parse<int>(level).value_or(0);
    if (number > _userProfile->MaximalWonLevel()) _userProfile->SetMaximalWonLevel(number);
}

int UserProfileLevelInfoController::LevelsFocusGroup() const {
    return _userProfile ? _userProfile->FocusGroup().levelsFocusGroup
                        : FocusGroupInfo::GetDefaultFocusGroup().levelsFocusGroup;
}

int UserProfileLevelInfoController::LevelsAvailable() const {
    return _userProfile ? _userProfile->FocusGroup().levelsAvailable
                        : FocusGroupInfo::GetDefaultFocusGroup().levelsAvailable;
}

int UserProfileLevelInfoController::LostAttempts(const std::string& levelTitle,
                                                 const std::string& episodeName) const {
    if (!_userProfile) return 0;
    return int(std::ranges::count_if(_userProfile->LevelModels(), [&](auto& attempt) {
        return !attempt.IsWin && attempt.Level == levelTitle && attempt.Episode == episodeName;
    }));
}

int UserProfileLevelInfoController::RecentLosses(int attempts) const {
    if (!_userProfile) return 0;
    auto& all = _userProfile->LevelModels();
    auto first = all.end() - std::min(std::ptrdiff_t(attempts), std::ssize(all));
    return int(std::count_if(first, all.end(), [](auto& attempt) { return !attempt.IsWin; }));
}

std::optional<DateTime> UserProfileLevelInfoController::LastPurchase() const {
    if (!_userProfile || _userProfile->PurchaseModels().empty()) return {};
    return _userProfile->PurchaseModels().back().Date;
}

}
