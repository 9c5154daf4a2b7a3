/*
 * Records attempts at levels in the profile. LevelStarted appends an attempt, boosts and saves add
 * to it, and winning, losing or leaving closes it and saves the profile. While session_ is set,
 * the last entry of levelModels is taken for the running attempt, so nothing else may be appended
 * there meanwhile. The queries read the stored lists and, without a profile, answer with default
 * focus group values, zero or nothing.
 */
#include "level/session/UserProfileLevelInfoController.h"

#include "core/eventbus/GameEvents.h"
#include "core/registry/SceneComponentProvider.h"
#include "level/Events.h"
#include "level/board/AbstractInGameCycleController.h"
#include "level/goals/InGameResource.h"
#include "models/catalogue/LvlUserData.h"
#include "models/catalogue/RuxaLevelManager.h"

namespace game {

DESCRIBE(UserProfileLevelInfoController) {
    d.base<BaseUserProfileInfoController>().creates<BaseUserProfileInfoController>();
}

void UserProfileLevelInfoController::initialize(std::shared_ptr<UserProfileProvider> profile) {
    BaseUserProfileInfoController::initialize(std::move(profile));
    LvlUserData::stateChangeEventHandler.add({this, &UserProfileLevelInfoController::onLevelUDChanged});
    subscribe<LevelStarted>({this, &UserProfileLevelInfoController::onLevelStarted});
    subscribe<BoostUsed>({this, &UserProfileLevelInfoController::onBoostUsed});
    subscribe<LevelWon>(
        {this, [this](const LevelWon& event) { onLevelEnded(true, event.currentStarCount); }});
    subscribe<LevelLost>({this, [this] { onLevelEnded(false, {}); }});
    subscribe<LevelLeft>({this, [this] { onLevelEnded(false, {}); }});
}

void UserProfileLevelInfoController::onBoostUsed(const BoostUsed& event) {
    if (session_) userProfile_->levelModels().back().usedBoosts.push_back(event.boostName);
}

void UserProfileLevelInfoController::onLevelStarted() {
    // Assigned even when it is null: otherwise later events of a start without a session would be
    // written to the attempt before.
    session_ = SceneComponentProvider::getComponent<AbstractInGameCycleController>();
    if (!session_) return;
    auto& level = *session_->currentLvl();
    auto& levels = userProfile_->levelModels();
    auto now = DateTimeProvider::now();
    UserLevelModel attempt;
    attempt.level = level.title();
    if (auto episode = level.episode()) attempt.episode = episode->name();
    // Tells whether the level was complete before this attempt; how the attempt itself ends goes
    // into isWin.
    attempt.isCompleted = level.lvlUD() && level.lvlUD()->isComplete();
    attempt.startTime = now;
    // Spent moves are added back: 18 left and 2 spent make a total of 20.
    for (auto& resource : session_->currentInGameResources())
        if (resource->isMoves()) attempt.movesTotal = resource->amount() + resource->totalSpent();
    levels.push_back(std::move(attempt));
    // Trimmed after the append, from the front, so that the new attempt stays last. With 201
    // entries the oldest one goes.
    if (levels.size() > maxStoredLevels) levels.erase(levels.begin(), levels.end() - maxStoredLevels);
    // Goes through the old attempts as well, so one whose end was not recorded gets a date at the
    // next start.
    for (auto& one : levels)
        if (one.endTime == noDate) one.endTime = now; // until it ends
}

void UserProfileLevelInfoController::onLevelEnded(bool isWin, std::optional<int> stars) {
    // The first ending closes the attempt. If LevelLeft follows LevelWon, there is no session any
    // more and the win stays as recorded.
    if (!session_) return;
    auto& attempt = userProfile_->levelModels().back();
    attempt.isWin = isWin;
    attempt.endTime = DateTimeProvider::now();
    attempt.progress = isWin ? 1 : session_->progress();
    if (stars) attempt.stars = *stars;
    if (isWin) raiseMaximalWonLevel(*session_->currentLvl());
    // Has to come before session_ is cleared, because onSave reads the number of steps from it.
    onSave();
    session_ = nullptr;
    userProfile_->levelDataAdded.raise();
    userProfile_->saveUserProfile();
}

void UserProfileLevelInfoController::onSave() {
    // A save during a level brings the step count of the running attempt up to date; between
    // attempts the last entry is left alone.
    if (session_) userProfile_->levelModels().back().movesUsed = session_->currentStep();
}

void UserProfileLevelInfoController::onLevelUDChanged(const std::shared_ptr<LvlModel>& level, int) {
    // Needs no session, so a level that becomes complete by a change of its user data raises the
    // maximum too.
    if (level && level->episode() && level->lvlUD()->isComplete()) raiseMaximalWonLevel(*level);
}

void UserProfileLevelInfoController::raiseMaximalWonLevel(const LvlModel& level) {
    auto levels = RuxaLevelManager::instance();
    // Levels of other seasons don't count. Without a level manager or an episode this test is
    // skipped and the level does count.
    if (levels && level.episode() && level.episode()->season() != levels->mainSeason()) return;
    // The name is read as a number; one that can't be read gives 0, which can't raise a maximum of
    // 0 or more.
    int number = Text::parse<int>(level.name()).value_or(0);
    if (number > userProfile_->maximalWonLevel()) userProfile_->setMaximalWonLevel(number);
}

int UserProfileLevelInfoController::levelsFocusGroup() const {
    return userProfile_ ? userProfile_->focusGroup().levelsFocusGroup
                        : FocusGroupInfo::getDefaultFocusGroup().levelsFocusGroup;
}

int UserProfileLevelInfoController::levelsAvailable() const {
    return userProfile_ ? userProfile_->focusGroup().levelsAvailable
                        : FocusGroupInfo::getDefaultFocusGroup().levelsAvailable;
}

int UserProfileLevelInfoController::lostAttempts(const std::string& levelTitle,
                                                 const std::string& episodeName) const {
    if (!userProfile_) return 0;
    return int(std::ranges::count_if(userProfile_->levelModels(), [&](auto& attempt) {
        return !attempt.isWin && attempt.level == levelTitle && attempt.episode == episodeName;
    }));
}

int UserProfileLevelInfoController::recentLosses(int attempts) const {
    if (!userProfile_) return 0;
    auto& all = userProfile_->levelModels();
    // Asked for 10 attempts with 4 stored, it looks at those 4. The number must not be negative,
    // or the start would lie beyond the end.
    auto first = all.end() - std::min(std::ptrdiff_t(attempts), std::ssize(all));
    return int(std::count_if(first, all.end(), [](auto& attempt) { return !attempt.isWin; }));
}

std::optional<DateTime> UserProfileLevelInfoController::lastPurchase() const {
    if (!userProfile_ || userProfile_->purchaseModels().empty()) return {};
    // Takes the last entry for the latest, which relies on purchases being stored in order of
    // time.
    return userProfile_->purchaseModels().back().date;
}

}
