#include "live/events/skyrace/SkyRaceController.h"

#include "core/eventbus/GameEvents.h"
#include "core/log/DebugConsole.h"
#include "core/steplets/DateTimeProvider.h"
#include "core/steplets/StoredMoment.h"
#include "data/prefs/PersistentPrefModel.h"

namespace game {

DESCRIBE(SkyRaceController) {
    d.base<Scriptlet>();
    d.field("raceEvent", &SkyRaceController::raceEvent);
    d.field("rewardsController", &SkyRaceController::rewardsController);
    d.field("profiles", &SkyRaceController::profiles);
    d.field("maxEventLvlsProgress", &SkyRaceController::maxEventLvlsProgress);
    d.field("maxUsersCount", &SkyRaceController::maxUsersCount);
    d.field("opponentsScoreApplyingIntervals", &SkyRaceController::opponentsScoreApplyingIntervals)
        .tag("count", "4");
    d.field("preFinishBotLvlsTreshold", &SkyRaceController::preFinishBotLvlsTreshold);
}

std::vector<std::string> SkyRaceController::prefs() {
    return {opponentsKey, winnersKey, gotRewardKey, SkyRaceOpponentsProfiles::namesKey,
            SkyRaceOpponentsProfiles::avatarsKey};
}

void SkyRaceController::onCreate() {
    ComponentProvider::registerComponent<SkyRaceController>(this);
    raceEvent->raceActivatedEvent.add({this, &SkyRaceController::init});
    raceEvent->onDeactivate.add({this, &SkyRaceController::onDeactivated});
}

void SkyRaceController::onDestroy() { forgetRace(); }

bool SkyRaceController::checkContent() {
    if (!raceEvent->runParameters().count()) return false; // nobody wants a race
    try {
        rewardsController->init();
        if (!rewardsController->getRewardByPlaceIndx(placesWithReward - 1))
            throw Error("a chest has no reward");
        if (int(opponentsScoreApplyingIntervals.size()) != maxUsersCount - 1 ||
            int(profiles->opponentsNames.size()) < maxUsersCount)
            throw Error("somebody is missing");
        return true;
    } catch (const std::exception& e) {
        DebugConsole::log(raceEvent->name(), std::string("can't begin: ") + e.what(), LogType::Error);
        return false;
    }
}

void SkyRaceController::init() {
    forgetRace();
    isChestOpened_ = false;
    animData_ = std::make_unique<PersistentJsonData>(D::i<IPersistentPrefs>(), "skyRaceAnim");
    raceEvent->setup(maxEventLvlsProgress);
    rewardsController->init();
    if (!raceEvent->isEventAccepted()) return;
    readWinners();
    setUpRace();
    if (raceEvent->runValue(gotRewardKey) == "1") onRewardActionFinished();
}

void SkyRaceController::forgetRace() {
    if (auto events = D::i<GameEventManager>())
        events->unsubscribe<LevelWon>({this, &SkyRaceController::onWon});
    bots_.clear();
    players_.clear();
    winners_.clear();
    user_ = nullptr;
}

void SkyRaceController::readWinners() {
    for (auto& entry : Text::split(raceEvent->runValue(winnersKey), ";")) {
        auto parts = Text::split(entry, ",");
        if (parts.size() != 2) break;
        winners_.push_back({parts[0], Text::parse<int>(parts[1]).value_or(-1)});
    }
}

std::vector<DateTime> SkyRaceController::startTimes() const {
    auto now = DateTimeProvider::now();
    std::vector<DateTime> times;
    bool isCorrected = false;
    for (auto& entry : Text::split(raceEvent->runValue(opponentsKey), ";")) {
        auto time = parseDateTime(entry);
        if (!time) continue;
        isCorrected |= StoredMoment::correct(*time, now);
        times.push_back(*time);
    }
    if (int(times.size()) != maxUsersCount - 1) return std::vector(size_t(maxUsersCount - 1), now);
    if (isCorrected) writeStartTimes(times);
    return times;
}

void SkyRaceController::writeStartTimes(const std::vector<DateTime>& times) const {
    std::string text;
    for (auto& time : times) text += toText(time) + ";";
    raceEvent->setRunValue(opponentsKey, text);
}

void SkyRaceController::addBot(int index, DateTime startTime, const std::string& name,
                               const std::string& avatar) {
    auto racer = std::make_shared<SkyRacePlayerData>();
    racer->playerName = name;
    racer->playerAvatarName = avatar;
    racer->startTime = startTime;
    racer->maxScore = maxEventLvlsProgress;
    if (isWinner(name)) racer->setPlayerScore(maxEventLvlsProgress); // whatever the clock says
    constexpr int hurry = 300;
    int interval = opponentsScoreApplyingIntervals[size_t(index)];
    SkyRaceTimerBot::Intervals nearTheClouds;
    bool isLast = index == maxUsersCount - 2;
    for (int score = botPrefinishThreshold(); isLast && score < maxEventLvlsProgress; ++score)
        nearTheClouds[score] = interval;
    bots_.push_back(std::make_unique<SkyRaceTimerBot>(
        racer, isLast ? hurry : interval, nearTheClouds,
        Action<SkyRaceTimerBot*>{this, &SkyRaceController::onBotScoreAdded}));
    players_.push_back(std::move(racer));
}

void SkyRaceController::setUpRace() {
    subscribe<LevelWon>({this, &SkyRaceController::onWon});
    profiles->maxUsersCount = maxUsersCount;
    auto names = profiles->loadOpponentsNames(), avatars = profiles->loadOpponentsAvatars();
    auto times = startTimes();
    for (int i = 0; i < maxUsersCount - 1; ++i)
        addBot(i, times[size_t(i)], names[size_t(i) + 1], avatars[size_t(i) + 1]);
    user_ = std::make_shared<SkyRacePlayerData>();
    user_->playerName = SkyRacePlayerData::userName;
    user_->isCurUser = true;
    user_->maxScore = maxEventLvlsProgress;
    user_->setPlayerScore(raceEvent->levelsProgress());
    players_.push_back(user_);
    updatePlayersData();

    // Those that arrived while the game was closed, one after the other.
    if (user_->isAtTarget()) trySaveWinner(*user_);
    std::vector<SkyRaceTimerBot*> arrived;
    for (auto& bot : bots_) {
        if (bot->playerData()->isAtTarget())
            arrived.push_back(bot.get());
        else
            bot->startBotTimer();
    }
    std::ranges::stable_sort(arrived, {}, &SkyRaceTimerBot::lastPointTime);
    for (auto* bot : arrived) trySaveWinner(*bot->playerData());
    checkBotsWinners();
}

void SkyRaceController::grantEventAccess() {
    if (SkyRaceEvent::isInternetAvailable()) join();
}

void SkyRaceController::join() {
    if (raceEvent->isEventAccepted()) return;
    forgetRace();
    setUpRace();
    writeStartTimes(startTimes());
    raceEvent->grantAccess();
}

void SkyRaceController::debugLetFly(std::chrono::seconds time) {
    join();
    auto times = startTimes();
    for (auto& start : times) start -= time;
    writeStartTimes(times);
    init();
    raceEvent->notifySomethingHappened();
}

void SkyRaceController::applyUserProgress() {
    if (!user_ || user_->isAtTarget() || raceEvent->isFinished() || !SkyRaceEvent::isInternetAvailable())
        return;
    setUserProgress(raceEvent->levelsProgress() + 1);
}

void SkyRaceController::setUserProgress(int progress) {
    raceEvent->setLevelsProgress(std::min(progress, maxEventLvlsProgress));
    user_->setPlayerScore(progress);
    updatePlayersData();
    if (user_->isAtTarget()) trySaveWinner(*user_);
    raceEvent->notifySomethingHappened();
}

void SkyRaceController::onBotScoreAdded(SkyRaceTimerBot* bot) {
    if (raceEvent->isFinished()) return bot->stopBotTimer();
    if (raceEvent->levelsProgress() < botPauseLvlsProgress()) bot->playerData()->addScore(1);
    if (bot->playerData()->isAtTarget()) {
        bot->stopBotTimer();
        trySaveWinner(*bot->playerData());
        checkBotsWinners();
    }
    updatePlayersData();
    raceEvent->notifySomethingHappened();
}

bool SkyRaceController::isWinner(const std::string& name) const {
    return std::ranges::find(winners_, name, &Winner::playerName) != winners_.end();
}

void SkyRaceController::trySaveWinner(const SkyRacePlayerData& racer) {
    if (winners_.size() >= placesWithReward || isWinner(racer.playerName)) return;
    winners_.push_back({racer.playerName, int(winners_.size())});
    updatePlayersData();
    std::string stored;
    for (auto& winner : winners_) stored += Text::format("{0},{1};", winner.playerName, winner.playerPlace);
    raceEvent->setRunValue(winnersKey, stored);
}

// After the first three nobody has to hurry any more.
void SkyRaceController::checkBotsWinners() {
    if (winners_.size() < placesWithReward) return;
    for (auto& bot : bots_) {
        bot->stopBotTimer();
        bot->playerData()->addScore(maxEventLvlsProgress);
    }
    updatePlayersData();
    if (isWinner(SkyRacePlayerData::userName)) return;
    if (SkyRaceEvent::isInternetAvailable())
        raceEvent->finish();
    else
        startSteplet(waitForConnection());
}

Steplet SkyRaceController::waitForConnection() {
    while (!SkyRaceEvent::isInternetAvailable()) co_yield nullptr;
    if (raceEvent->isActive() && !raceEvent->isFinished()) raceEvent->finish();
}

// Those that have arrived come first, in the order of their arrival.
auto SkyRaceController::sortPlayers(const Players& players) const -> Players {
    auto rank = [this](const Player& player) {
        auto winner = std::ranges::find(winners_, player->playerName, &Winner::playerName);
        return std::pair(winner - winners_.begin(), -player->playerScore());
    };
    auto sorted = players;
    std::ranges::stable_sort(sorted, {}, rank);
    for (size_t i = 0; i < sorted.size(); ++i) sorted[i]->playerPlace = int(i);
    return sorted;
}

std::shared_ptr<ProductModel> SkyRaceController::dueReward() const {
    auto user = std::ranges::find(winners_, SkyRacePlayerData::userName, &Winner::playerName);
    if (user == winners_.end() || raceEvent->runValue(gotRewardKey) == "1" ||
        Claims::isPaid(rewardClaim().id))
        return nullptr;
    return rewardsController->getRewardByPlaceIndx(user->playerPlace);
}

Claim SkyRaceController::rewardClaim() const {
    std::string chest = raceEvent->claimId(Text::toText(user_ ? user_->playerPlace + 1 : 0));
    return {.id = chest,
            .mark = chest,
            .together = raceEvent->progressChanges(raceEvent->levelsProgress(), {{gotRewardSuffix, 1}})};
}

void SkyRaceController::onRewardActionFinished() {
    isChestOpened_ = true;
    raceEvent->finish();
}

// The next race begins from nothing.
void SkyRaceController::onDeactivated(Ref<BaseSinglePlayerEvent>) {
    forgetRace();
    auto prefs = D::i<IPersistentPrefs>();
    prefs->setString(opponentsKey, "");
    prefs->setString(winnersKey, "");
    prefs->setInt(gotRewardKey, -1);
    if (animData_) animData_->clear();
    profiles->clearProfiles();
}

}
