#include "live/tournaments/core/BaseTournamentController.h"

#include "app/bundles/CommonAssetBundleManager.h"
#include "app/scenes/SceneLoaderManager.h"
#include "core/eventbus/GameEvents.h"
#include "core/json/JSONNumbers.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/IServerApiManager.h"
#include "core/ports/Reminders.h"
#include "core/ports/Toast.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/prefs/ServerSidePrefs.h"
#include "data/userdata/DelayedChanges.h"
#include "dialogue/IQuestLog.h"
#include "engine/base/Log.h"
#include "goods/products/RewardAnimatedPurchase.h"
#include "live/events/battlepass/BattlePassEvent.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/tournaments/Events.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "lobby/scenarios/Visit.h"
#include "net/BaseServerApi.h"
#include "net/UserInteractionServerApi.h"

namespace game {

static constexpr const char *stateKey = "_state", *firstKey = "_first",
                            *unfinishedKey = "_UnfinishedTournament_";

DESCRIBE(BaseTournamentController) {
    using T = BaseTournamentController;
    d.base<Scriptlet>();
    d.field("event_id", &T::eventId);
    d.field("tournament_prefix", &T::tournamentPrefix);
    d.field("nameOfTournament", &T::nameOfTournament);
    d.field("assetBundleNameList", &T::assetBundleNameList);
    d.field("durationOfCountingInMinutes", &T::durationOfCountingInMinutes);
}

void BaseTournamentController::init() {
    node()->setActive(false);
    windows_ = node()->get<TournamentWindows>();
    timer_->timeOutEvent().add({this, &BaseTournamentController::onTimer});
    for (auto& bundle : assetBundleNameList)
        bundle = CommonAssetBundleManager::instance()->getBestVariantName(bundle);
}

std::shared_ptr<TournamentsServerApi> BaseTournamentController::server() const {
    return serverApi<TournamentsServerApi>();
}

void BaseTournamentController::onEnable() {
    listen(SceneLoaderManager::instance()->sceneLoaded, {this, &BaseTournamentController::onSceneLoaded});
    listen(DateTimeProvider::onDateTimeChanged, {this, &BaseTournamentController::onClockCorrected});
    if (auto session = serverApi<IAuthorizationServerApi>())
        listen(session->loginSuccessCompletedEvent(), {this, &BaseTournamentController::onLoginSuccess});
    if (auto player = serverApi<UserInteractionServerApi>())
        listen(player->userInfoChanged, {this, &BaseTournamentController::getTournamentInfo});
}

// Answers that come in this frame are for the player before.
void BaseTournamentController::onDestroy() {
    id_.clear();
    scores_ = nullptr;
}

void BaseTournamentController::runOneOf(const std::string& named) {
    hidden_.clear();
    named_ = named;
    runNext();
}

void BaseTournamentController::runNext() {
    auto all = unfinished();
    all.push_back(named_);
    auto next = std::ranges::find_if(all, [&](auto& one) { return !one.empty() && !hidden_.contains(one); });
    if (next != all.end()) run(*next);
}

void BaseTournamentController::run(const std::string& tournamentId) {
    if (tournamentId.empty()) return;
    if (std::exchange(id_, tournamentId) != tournamentId || !scores_) {
        scores_ = std::make_shared<TournamentScores>(id_, prefix() + "_scores");
        scores_->changed.add({this, [this] { playersScoresChanged.raise(playersScores()); }});
        scores_->answered.add({this, [this](const JSONNode& data) { updateTournamentInfo(data); }});
        scores_->failed.add({this, &BaseTournamentController::onFailedRequest});
    }
    if (storedState() == States::Completed && Claims::isPaid(rewardClaim()))
        stopTournament();
    else
        getTournamentInfo();
}

bool BaseTournamentController::isCollectingAlone() const {
    return !isInGroup() && storedState() != States::Main && !firstScoresCount();
}

int BaseTournamentController::playersScores() const {
    if (!scores_) return 0;
    int alone = isCollectingAlone() ? D::i<IPersistentPrefs>()->getSum(prefix() + firstKey) : 0;
    return alone + scores_->waiting();
}

void BaseTournamentController::addPlayersScores(int scores) {
    if (!scores_) return;
    if (!isCollectingAlone()) return scores_->add(scores);
    D::i<IPersistentPrefs>()->addToSum(prefix() + firstKey, scores);
    playersScoresChanged.raise(playersScores());
}

// A new session may be another player's. The manager runs it again.
void BaseTournamentController::onLoginSuccess(const JSONNode& answer) {
    if (!answer.count()) return; // the session was open before
    isInited_ = false;
    settings_.clear();
    node()->setActive(false);
    reLogin.raise();
}

ServerApiCallbacks BaseTournamentController::answering(
    void (BaseTournamentController::*handler)(const JSONNode&)) {
    return {.success = {this,
                        [=, this, id = id_](const JSONNode& data) {
                            if (id == id_) (this->*handler)(data);
                        }},
            .fail = {this, [this, id = id_](const ServerApiError& error) {
                         if (id == id_) onFailedRequest(error);
                     }}};
}

void BaseTournamentController::getTournamentInfo() {
    if (auto api = server(); api && !id_.empty())
        api->getLeagueInfo(answering(&BaseTournamentController::onLeagueUpdate));
}

// The one that was counted last was played in the league before.
void BaseTournamentController::onLeagueUpdate(const JSONNode& data) {
    std::string league = data["league"].value(), counted = data["tournament_id"].value();
    if (league.empty()) return;
    if (league != myLeague_) leagueChanged.raise(league);
    prevLeague_ = data["prev_league"].value();
    myLeague_ = counted == id_ && !prevLeague_.empty() ? prevLeague_ : league;
    if (counted == id_)
        newLeague_ = league;
    else
        newLeague_.clear();
    getTournamentSettings(false);
}

void BaseTournamentController::getTournamentSettings(bool withSettings) {
    bool isNew = !isInited_ || !settings_.countOfSettings();
    if (auto api = server(); api && !id_.empty())
        api->getTournamentSettings(answering(&BaseTournamentController::onGetTournamentInfoSuccess), id_,
                                   withSettings || isNew);
}

void BaseTournamentController::onGetTournamentInfoSuccess(const JSONNode& data) {
    updateTournamentInfo(data);
    joinIfReady();
    sendScoresOnServer(); // what an earlier run of the game has left
}

void BaseTournamentController::joinIfReady() {
    if (stage_ == 0 && isReadyToJoin()) signUpForTournament();
}

// Whoever has reached the first target. Who is in a group is told so once more.
bool BaseTournamentController::isReadyToJoin() const {
    return is(States::Main) || (is(States::Qualifying) && checkReward() && signUpForTournamentIsPossible());
}

void BaseTournamentController::updateTournamentInfo(const JSONNode& data) {
    if (data["event_id"].value() != eventId || data["id"].value() != id_) return; // meant for another one
    isServerSilent_ = false;
    replaceValues(data);
    auto end = parseDateTime(data["end_date"].value(), dateTimeFormat);
    if (!end) return Log::warning("a tournament without an end: " + data["end_date"].value());
    endOfTournament_ = *end;
    stage_ = data["stage"].asInt();
    remindOfNext(parseDateTime(data["next_date"].value(), dateTimeFormat));
    if (auto own = JSONNumbers::parse<int>(data["team_stat"]["0"]["score"])) scores_->setKnown(*own);
    teamStat_.updateTeamStat(data["team_stat"]); // reads a missing score as 0
    // The places stand once the results are counted. Without a word of the server the clock tells.
    isCounted_ =
        data["counted"].isData() ? data["counted"].asBool() : DateTimeProvider::utcNow() > endOfCounting();
    if (!myLeague_.empty() && data["settings"].isObject()) readSettings(data);
    if (isMissed() && isCounted_) note(false);
    if ((is(States::Completed) && !isTooEarly()) || isMissed() || !isRewardKnown()) return stopTournament();
    if (!node()->isActive()) startTournament();
    followClock();
    checkLeaderboardProgress();
}

// Of the next one hears who takes part in this one.
void BaseTournamentController::remindOfNext(std::optional<DateTime> begin) const {
    if (!begin || !isInGroup()) return;
    auto until = std::chrono::duration_cast<std::chrono::seconds>(*begin - DateTimeProvider::utcNow());
    if (until.count() > 0)
        Reminders::plan("tournament", until.count()); // another one may tell of a later one
}

void BaseTournamentController::replaceValues(const JSONNode& data) {
    windows_->replaceNames(data);
    if (data["nameOfTournament"].isData()) nameOfTournament = data["nameOfTournament"].value();
    if (int minutes = data["durationOfCountingInMinutes"].asInt(); minutes > 0)
        durationOfCountingInMinutes = minutes;
}

void BaseTournamentController::readSettings(const JSONNode& data) {
    auto league = data["settings"][myLeague_];
    isInited_ = league.isObject();
    if (!isInited_) return;
    if (league["total-award"].isObject()) settings_.updateTotalAwards(league["total-award"]);
    if (league["qualify-award"].isObject()) settings_.updateStagesAwards(league["qualify-award"]);
    updateSubTargets(data);
    auto conditions = data["settings"]["conditions"];
    questShowFrom_ = conditions["questShowFrom"].value();
    levelShowFrom_ = conditions["levelShowFrom"].asInt();
    levelsTillEnd_ = conditions["levelsTillEnd"].asInt();
    tournamentInited.raise();
}

void BaseTournamentController::signUpForTournament() {
    auto api = server();
    if (!api || id_.empty()) return;
    ServerApiCallbacks answer = answering(&BaseTournamentController::onSigningUpSuccess);
    answer.fail = {this, [this, id = id_](const ServerApiError& error) {
                       if (id == id_) onFailedSignUp(error);
                   }};
    api->addPlayerToTournament(answer, id_);
}

// The next visit of the island tries again, unless it is too late.
void BaseTournamentController::onFailedSignUp(const ServerApiError& error) {
    if (error.type == "too late") setCurrentState(States::Completed);
}

// The server doesn't know the tournament, maybe only for now: it is hidden without a word, and nothing is stored.
void BaseTournamentController::onFailedRequest(const ServerApiError& error) {
    isServerSilent_ = error != BaseServerApi::iAmATeapotServerApiError;
    if (isServerSilent_) return Log::info("Tournament: " + error.toString());
    stopTournament();
}

int BaseTournamentController::getIntPref(const std::string& key, int fallback) const {
    if (id_.empty()) return fallback;
    return Text::parse<int>(D::i<ServerSidePrefs>()->data().getString(prefix() + key)).value_or(fallback);
}
void BaseTournamentController::savePref(const std::string& key, int value) {
    if (!id_.empty()) D::i<ServerSidePrefs>()->setValueToString(prefix() + key, std::to_string(value));
}

// Each is noted by itself, so that no device forgets what another one has begun.
std::vector<std::string> BaseTournamentController::unfinished() const {
    constexpr size_t most = 4; // the server forgets them, too
    auto prefs = D::i<ServerSidePrefs>()->data();
    std::vector<std::string> all;
    for (auto& key : prefs.getKeys())
        if (std::string id = prefs.getString(key);
            key.starts_with(tournamentPrefix + unfinishedKey) && !id.empty())
            all.push_back(id);
    if (all.size() > most) all.erase(all.begin(), all.end() - most);
    return all;
}
void BaseTournamentController::note(bool isUnfinished) {
    auto prefs = D::i<ServerSidePrefs>();
    std::string key = tournamentPrefix + unfinishedKey + id_, value = isUnfinished ? id_ : "";
    if (prefs->data().getString(key) != value) prefs->setValueToString(key, value);
}

auto BaseTournamentController::storedState() const -> States {
    return States(getIntPref(stateKey, int(States::Standby)));
}
auto BaseTournamentController::currentState() const -> States {
    return inited() ? storedState() : States::Standby;
}

template<class T> void BaseTournamentController::tell(T event) const {
    event.id = id_;
    event.name = node()->name;
    event.league = myLeague_;
    event.level = Player::level() - 1;
    if constexpr (requires { event.teamId; }) {
        event.teamId = teamStat_.teamId();
        event.groupId = teamStat_.groupId();
    }
    notify(event);
}

void BaseTournamentController::setCurrentState(States state) {
    States before = currentState();
    bool isNew = state != before;
    if (isNew) savePref(stateKey, int(state));
    if (state == States::Standby) return;
    if (isNew && state == States::Qualifying) tell(TournamentQualifyStarted());
    if (isNew && state == States::Main && (before < state || before == States::Standby))
        tell(TournamentMainStarted());
    if (isNew && state == States::Completed) {
        TournamentCompleted event;
        event.place = myPlace();
        event.scoresInMain1 = getMyScoresInMain(0);
        event.scoresInMain2 = getMyScoresInMain(1);
        event.scoresInMain3 = getMyScoresInMain(2);
        tell(event);
    }
    if (isNew && (state == States::Rewarding || state == States::LeagueUpdate)) getTournamentInfo();
    if (state != States::Introduction) note(state != States::Completed);
    currentStateChanged.raise(state);
    if (state == States::Completed) stopTournament();
}

void BaseTournamentController::nextState() {
    States state = currentState();
    if (state == States::Completed || state == States::Standby) return;
    if (state == States::Qualifying && isMissed()) return stopTournament();
    if (state == States::LeagueUpdate) windows_->setNeedToShowFinishConversation(true);
    setCurrentState(States(int(state) + 1));
    followClock(); // it may be long over
}

void BaseTournamentController::resetTournament() {
    isInited_ = false;
    if (!id_.empty()) hidden_.insert(debugId_ = id_);
    stage_ = -1;
    id_.clear();
    scores_ = nullptr;
    timer_->endCount();
    node()->setActive(false);
    somethingChanged.raise();
    runNext();
}

DateTime BaseTournamentController::endOfQualifying() const {
    return endOfTournament_ - std::chrono::minutes(requiredTimeTillEndInMinutes);
}
DateTime BaseTournamentController::endOfCounting() const {
    return endOfTournament_ + std::chrono::minutes(durationOfCountingInMinutes);
}
bool BaseTournamentController::signUpForTournamentIsPossible() const {
    return DateTimeProvider::utcNow() < endOfQualifying();
}

// By the device's clock, which may be wrong: it only hides the tournament, and each scene asks the server again.
bool BaseTournamentController::isMissed() const {
    constexpr std::array later{States::Main, States::Rewarding, States::LeagueUpdate};
    return !isInGroup() && !std::ranges::count(later, storedState()) && !signUpForTournamentIsPossible();
}

// The clock was ahead, and that of a server on this device with it: what was seen then doesn't count, unless it was paid.
bool BaseTournamentController::isTooEarly() const {
    constexpr std::array late{States::Rewarding, States::LeagueUpdate, States::Completed};
    return std::ranges::count(late, storedState()) && isInGroup() && !isCounted_ && !isStateChosen_ &&
           !Claims::isPaid(rewardClaim());
}

// The one that comes next. Until it is, the tournament is hidden, and nothing is stored.
bool BaseTournamentController::isRewardKnown() const {
    switch (storedState()) {
    case States::LeagueUpdate:
    case States::Completed:
        return true;
    case States::Main:
    case States::Counting:
    case States::Rewarding:
        return !isCounted_ || settings_.isTotalAwardKnown(myPlace());
    default:
        return settings_.isQualifyAwardKnown();
    }
}

bool BaseTournamentController::existDownloadedBundles() const {
    return std::ranges::all_of(assetBundleNameList, [](auto& bundle) {
        return CommonAssetBundleManager::instance()->existsCurrentOrIncludedBundle(bundle);
    });
}

bool BaseTournamentController::conditionsForStartAreMet() const {
    auto levels = D::i<AbstractGEManager>()->getLevelManager();
    if (!isInited_ || !existDownloadedBundles() || levels->getAmountAvailableLevels() < levelsTillEnd_ ||
        levels->getUserLevel() - 1 < levelShowFrom_)
        return false;
    if (questShowFrom_.empty()) return true;
    auto quests = D::i<IQuestLog>();
    return quests && quests->getQuestState(questShowFrom_) >= QuestState::ReadyToBeAbandoned &&
           signUpForTournamentIsPossible();
}

// Who has taken part on any device needs no more than its pictures.
bool BaseTournamentController::startTournament() {
    bool isKnown = getIntPref(stateKey, -1) >= 0;
    if (!existDownloadedBundles() || (!isKnown && !conditionsForStartAreMet())) {
        node()->setActive(false);
        return false;
    }
    for (auto& bundle : assetBundleNameList) {
        CommonAssetBundleManager::instance()->loadBundle(bundle);
        CommonAssetBundleManager::instance()->forbidUnloadingOfBundle(bundle);
    }
    if (!isKnown && stage_ == 1) setCurrentState(States::Main);
    if (States state = storedState(); state > States::Introduction && state < States::Completed) note(true);
    node()->setActive(true);
    somethingChanged.raise();
    return true;
}

// What is due by the clock, which may have been corrected meanwhile, and when to look again. Who is in a group takes the first
// reward at any time; what comes after it waits so long.
void BaseTournamentController::followClock() {
    States state = currentState();
    bool isEarly = isTooEarly();
    if (stage_ < 0 || (state > States::Counting && !isEarly)) return timer_->endCount();
    DateTime now = DateTimeProvider::utcNow();
    DateTime next = isInGroup() || state == States::Main ? endOfTournament_ : endOfQualifying();
    if (isMissed()) return stopTournament();
    if (isInGroup() && (state == States::Main || state == States::Counting || isEarly)) {
        if (isCounted_) return setCurrentState(States::Rewarding);
        States due = now < endOfTournament_ ? States::Main : States::Counting;
        if (due != state) setCurrentState(due);
        if (due == States::Counting) next = endOfCounting();
    }
    constexpr int askAgain = 60; // seconds, when the server still counts
    auto left = std::chrono::ceil<std::chrono::seconds>(next - now).count();
    timer_->beginCount(left > 0 ? double(left) : askAgain);
}

void BaseTournamentController::onClockCorrected() {
    if (timer_ && timer_->isActive()) timer_->beginCount(1); // it may not be there yet
}

void BaseTournamentController::onTimer(ITimer*) {
    sendScoresOnServer();
    followClock();
    if (DateTimeProvider::utcNow() >= endOfCounting())
        getTournamentInfo(); // the prize goes by the counted places
}

void BaseTournamentController::onSceneLoaded() {
    if (!timer_) return; // the manager comes to it later
    SceneType scene = SceneLoaderManager::activeSceneType();
    if (scene == SceneType::Lobby) {
        checkLeaderboardProgress();
        showLeaderboard &= Visit::isNews(boardNews());
        sendScoresOnServer();
        followClock();
        if (is(States::Counting) && DateTimeProvider::utcNow() > endOfCounting()) getTournamentInfo();
    } else if (scene == SceneType::InGame) {
        myPrevPlace = myPlace();
    }
}

void BaseTournamentController::checkLeaderboardProgress() {
    constexpr int lastShown = 10;
    showLeaderboard = is(States::Main) && myPrevPlace && myPlace() <= lastShown && myPlace() < myPrevPlace;
}

void BaseTournamentController::openLeaderboardPopup(Action<> opened, Action<> closed) {
    showLeaderboard = false;
    Visit::noteTold(boardNews());
    windows_->openTournamentPopup(windows_->leaderBoardPopup, std::move(opened), std::move(closed));
}

void BaseTournamentController::openIntroduction(Action<> done) {
    if (!signUpForTournamentIsPossible()) {
        done();
        return stopTournament();
    }
    windows_->setNeedToShowStartConversation(true);
    nextState();
    done();
}

void BaseTournamentController::sendScoresOnServer() {
    if (scores_ && isInGroup()) scores_->send();
}

std::shared_ptr<ProductModel> BaseTournamentController::getRewardProduct() const {
    return is(States::Qualifying) || is(States::Rewarding) ? settings_.getTotalAwardProduct(myPlace())
                                                           : nullptr;
}

std::string BaseTournamentController::rewardClaim() const {
    return "tournament." + id_ + (is(States::Qualifying) ? ".join" : ".place");
}

// The state, which is kept elsewhere, moves on after the payment. What turns out to be paid only moves it on.
bool BaseTournamentController::getCurrentReward(FlyingRewardAnimation::Targets pictures) {
    if (!checkReward()) return false;
    auto product = getRewardProduct();
    std::string claim = rewardClaim();
    if (product && !Claims::isPaid(claim)) {
        Lock together = D::i<DelayedChanges>()->lock();
        if (!RewardAnimatedPurchase::play(product, std::move(pictures), {.id = claim, .mark = claim}))
            return false;
        auto events = D::i<SinglePlayerEventManager>();
        auto voyage = events ? events->getEventByName("battlePass").as<BattlePassEvent>() : nullptr;
        if (voyage && is(States::Rewarding)) voyage->addScore(battlePassReward());
    }
    nextState();
    joinIfReady();
    return true;
}

bool BaseTournamentController::checkReward() const {
    if (!is(States::Qualifying)) return is(States::Rewarding);
    return stage_ == 1 || settings_.targetCompleted(Tournament::firstStep, playersScores());
}

std::string BaseTournamentController::progressText() const {
    if (is(States::Qualifying) || !targetScores()) return "";
    return Text::format("{0} / {1}", playersScores() - scoresToShowInLobbyIconAnim, targetScores());
}

float BaseTournamentController::getProgressInPercent() const {
    if (!is(States::Qualifying) && stage_ != 0) return 100;
    int target = settings_.getTargetScores(Tournament::firstStep);
    return target ? float(playersScores() - scoresToShowInLobbyIconAnim) * 100 / float(target) : 0;
}

static void say(const std::string& text) { Toast::logWithConsole(text, Toast::LogLevel::Debug, 4); }

void BaseTournamentController::debugSetLeague(const std::string& league) {
    auto api = server();
    if (!api) return;
    ServerApiCallbacks answer = answering(&BaseTournamentController::onLeagueUpdate);
    answer.success = {this, [this](const JSONNode& data) {
                          onLeagueUpdate(data);
                          say("Current league: " + myLeague_ + ". Prev league: " + prevLeague_);
                      }};
    api->debugSetLeague(answer, league);
}

void BaseTournamentController::debugChangeScore(int scores) {
    auto api = server();
    if (!api || id_.empty()) return;
    myPrevPlace = myPlace();
    addPlayersScores(scores - (isInGroup() ? scores_->won() : playersScores()));
    if (is(States::Qualifying) && checkReward() && signUpForTournamentIsPossible()) signUpForTournament();
    api->debugSetPlayersScores(
        {.success = {this,
                     [this](const JSONNode& data) {
                         updateTournamentInfo(data);
                         say(Text::format("Турнир: {0}, счет: {1}", nameOfTournament, teamStat_.myScore()));
                     }},
         .fail = {this, &BaseTournamentController::onFailedRequest}},
        id_, scores);
}

void BaseTournamentController::debugChangeState(States state) {
    isStateChosen_ = true;
    if (!id_.empty()) return setCurrentState(state);
    if (debugId_.empty()) return;
    id_ = debugId_;
    savePref(stateKey, int(state));
    note(true);
    id_.clear();
    if (auto manager = D::i<ITournamentsManager>()) manager->tryUpdateState();
}

}
