/*
 * Keeps a ledger of what should reach the player unasked, and counts what fails to come or comes
 * twice. look() finds out what is due and notes by expect() since when; opened windows and
 * tournament events report through came(), which strikes out the due note and marks the thing as
 * seen. At the end of a visit endVisit() or endRareVisit() turns what is still due into misses.
 * The notes stand in named pages of a JSON tree that is handed in and goes on from visit to visit,
 * whereas windows_ and the flags last as long as this object.
 */
#include "tools/runs/weeks/Arrivals.h"

#include "core/eventbus/GameEvents.h"
#include "core/ports/IPersistentPrefs.h"
#include "core/ports/IServerApiManager.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "data/parameters/GameParameters.h"
#include "data/prefs/ServerSidePrefs.h"
#include "engine/base/Text.h"
#include "live/bonuses/DailyBonusPopup.h"
#include "live/events/framework/SinglePlayerEventManager.h"
#include "live/experience/ExperienceController.h"
#include "live/experience/ExperienceMainPopup.h"
#include "live/tournaments/Events.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "lobby/scenarios/Visit.h"
#include "net/TournamentsServerApi.h"
#include "tools/runs/weeks/ShortDate.h"
#include "tools/runs/weeks/UnaskedWindows.h"
#include "ui/popups/Popup.h"

namespace game {

static constexpr auto aDay = std::chrono::hours(24);
// Both are keys in the pages as well as text for the reader. The second one has to equal what
// lookAt() puts together for the event luckyHours, or endRareVisit() won't recognise it.
static const std::string invitation = "the invitation to ", goldenHours = "the first window of luckyHours";

// The node of a window is named like the last part of its path.
static std::string windowOf(const std::string& path) { return path.substr(path.rfind('/') + 1); }

JSONNode Arrivals::page(const std::string& name) const {
    // A page is made when it is first asked for. The node that is returned shares its content with
    // pages_, so writing to it changes the ledger, although this method is const.
    if (!pages_.containsKey(name)) pages_.add(name, JSONClass());
    return pages_[name];
}

void Arrivals::expect(const std::string& what) {
    // look() asks for the same thing frame after frame, so the first time must stand: a later one
    // would push the miss away for good. What was seen isn't expected again until its mark is
    // removed.
    if (!page(due).containsKey(what) && !page(seen).containsKey(what))
        page(due)[what] = DateTimeProvider::now();
}

void Arrivals::came(const std::string& kind, const std::string& what) {
    // The due note goes first, even for something that comes a second time; otherwise endVisit()
    // might report it as missing, too.
    forget(what);
    if (page(seen).containsKey(what)) return miss(what + " comes twice");
    page(seen)[what] = 1;
    page(counts)[kind] = page(counts)[kind].asInt() + 1;
}

void Arrivals::miss(const std::string& text) const {
    // The misses are kept among the counts, so sum() lists them beside the parcels and the prizes.
    page(counts)["misses"] = misses(pages_) + 1;
    std::printf("%s: %s\n", ShortDate::of(DateTimeProvider::now()).c_str(), text.c_str());
    std::fflush(stdout); // somebody may be watching
}

int Arrivals::misses(const JSONNode& pages) { return pages[counts]["misses"].asInt(); }

std::string Arrivals::sum(const JSONNode& pages) {
    std::vector<std::string> words;
    for (auto& [kind, count] : pages[counts].members()) words.push_back(count.value() + " " + kind);
    return "Came: " + Text::join(words, ", ");
}

bool Arrivals::isQuietEnough(const JSONNode& pages) {
    int won = pages[afterWon]["all"].asInt(), isQuiet = pages[afterWon]["quiet"].asInt();
    std::printf("After %d of %d won levels no window came\n", isQuiet, won);
    constexpr int enough = 10; // to judge by: who goes on with "Next" hardly ever comes back as a winner
    // With 14 won levels 7 quiet ones are enough and 6 are not. Below 10 won levels the answer is
    // yes in any case.
    return won < enough || 2 * isQuiet >= won;
}

void Arrivals::endVisit(const UnaskedWindows& windows, int days) {
    JSONNode sum = page(afterWon);
    sum["all"] = sum["all"].asInt() + windows.arrivalsAfterWon();
    sum["quiet"] = sum["quiet"].asInt() + windows.quietOnes();
    auto now = DateTimeProvider::now();
    // With days = 1, what has been due since Tuesday 10:00 is missed if the visit ends on
    // Wednesday at 10:00 or later. It is then marked as seen, so that expect() doesn't begin with
    // it again and one gap isn't reported visit after visit.
    for (auto& [what, since] : page(due).members())
        if (now - since.asDateTime() >= days * aDay) {
            miss(what + " never came");
            forget(what);
            page(seen)[what] = 1;
        }
    constexpr auto longest = 5 * aDay; // from the first point to the league
    // onCompleted() takes a tournament off this page, so one that is still here after five days
    // hasn't been completed. It is dropped whether or not its prize was seen.
    for (auto& [id, since] : page(groups).members())
        if (now - since.asDateTime() >= longest) {
            if (!page(seen).containsKey("the prize of " + id)) miss("the prize of " + id + " never came");
            page(groups).remove(id);
        }
}

void Arrivals::endRareVisit() {
    for (auto& [what, since] : page(due).members()) {
        // The parcel of the day has no excuse. An invitation or the golden hours count as missed
        // only if a summary was read in this visit, and are struck out either way, as they can't
        // be waited for until the next one.
        bool isGone = what.starts_with(invitation) || what == goldenHours; // the next time
        if (what == bonusDay() || (isGone && hasReadSummary_)) miss(what + " never came");
        if (isGone) forget(what);
    }
}

void Arrivals::listen() {
    if (isListening_ || !D::i<GameEventManager>()) return;
    isListening_ = true;
    subscribe<TournamentQualifyStarted>(
        {this, [this](const TournamentQualifyStarted& one) { onInvited(one.id); }});
    subscribe<TournamentMainStarted>({this, [this](const TournamentMainStarted& one) {
                                          // A tournament may reach its main part without a
                                          // qualifying that was seen here. Then this is its
                                          // invitation; without the check the usual way,
                                          // qualifying first, would be reported as coming twice.
                                          if (!page(seen).containsKey(invitation + one.id)) onInvited(one.id);
                                          page(groups)[one.id] = DateTimeProvider::now();
                                      }});
    subscribe<TournamentCompleted>({this, [this](const TournamentCompleted& one) { onCompleted(one); }});
}

void Arrivals::look() {
    // Before the checks below, so that tournament events are already heard while the preferences,
    // the parameters or the player are still loading.
    listen();
    auto prefs = D::i<IPersistentPrefs>();
    auto parameters = D::i<GameParameters>();
    if (!prefs || !prefs->isReady() || !parameters || !parameters->isLoaded() || !Player::level()) return;
    expectParcel();
    if (auto manager = D::i<SinglePlayerEventManager>()) {
        for (auto& event : manager->events()) lookAt(event);
        lookAtCalendar();
    }
    lookAtTournaments();
    lookAtRanks();
}

void Arrivals::onOpened(const Ref<Popup>& popup) {
    std::string name = popup->node()->name;
    windows_.insert(name);
    noteResults(name);
    if (popup.as<DailyBonusPopup>()) came("parcels", bonusDay());
    if (!popup.as<ExperienceMainPopup>()) return;
    for (int rank = D::i<ExperienceController>()->nextAvailableLevel(); rank > 0; --rank) // it shows them all
        if (std::string one = "rank " + std::to_string(rank); page(due).containsKey(one)) came("ranks", one);
}

static GameParametersCollection parcels() {
    return D::i<GameParameters>()->data()["bonuses"]["bonusModels"][0]["parameters"];
}

std::string Arrivals::bonusDay() {
    // The day of a parcel begins at resetHour: if that is 6, the parcel at 3:00 on Wednesday is
    // still that of Tuesday.
    auto morning = std::chrono::hours(parcels().getInt("resetHour"));
    return "the parcel of " + ShortDate::of(DateTimeProvider::now() - morning);
}

void Arrivals::expectParcel() {
    if (Player::level() >= parcels().getInt("availableFromLevel")) expect(bonusDay());
}

void Arrivals::lookAtRanks() {
    auto ranks = D::i<ExperienceController>();
    bool isDue = ranks && ranks->isInitialized() && ranks->enabled() && ranks->isLvlUpAvailable() &&
                 Player::level() >= ranks->showPopupFrom();
    if (isDue) expect("rank " + std::to_string(ranks->nextAvailableLevel()));
}

// Who hasn't taken part reads none, and who has won it all may know enough.
static bool hasSummary(const BaseSinglePlayerEvent& event) {
    // The window must be one of its own, as the main window would open without any summary. Of 10
    // steps, 1 to 9 done ask for one, 0 and 10 don't.
    return Visit::isForPlayer(event.summaryTurn()) && !event.loseEventPopupName.empty() &&
           event.loseEventPopupName != event.mainPopupName && event.doneInRun() > 0 &&
           event.doneInRun() < event.allInRun();
}

void Arrivals::lookAt(const Ref<BaseSinglePlayerEvent>& event) {
    JSONNode all = page(runs);
    std::string name = event->name(), start = "the first window of " + name, end = "the end of " + name;
    if (!event->isActive()) {
        // An event that isn't active and has no run noted needs nothing. Otherwise its run has
        // just ended: the summary is settled, and all notes about the run are removed, so that the
        // next run under the same name is expected afresh.
        if (!all.containsKey(name)) return;
        if (all[name]["summary"].value() == "due" && !isSeldom_) miss(name + " ended without its summary");
        if (all[name]["summary"].value() == "came")
            page(counts)["summaries"] = page(counts)["summaries"].asInt() + 1;
        all.remove(name);
        page(seen).remove(start);
        page(seen).remove(end);
        forget(start);
        forget(end);
        return;
    }
    if (!event->isReallyActivated()) return;
    if (!all.containsKey(name)) all.add(name, JSONClass());
    // The event itself remembers that its first window was shown. That flag stays on through the
    // run, so the seen mark is needed to count the beginning once.
    bool isTold = event->getIntUserDataValue("startPopupShowed", 0);
    if (isTold && !page(seen).containsKey(start))
        came("beginnings", start);
    else if (!isTold && !event->isFinished() && !event->startEventPopupName.empty())
        expect(start);
    else if (!isTold)
        forget(start);
    // From here on the event is finished or out of time, but still active. Its end stays due until
    // it turns inactive, and an event that lingers so for too long becomes a miss.
    if (!event->isFinished() && event->endDateTime() > DateTimeProvider::now()) return;
    if (Visit::isForPlayer(event->summaryTurn())) expect(end);
    auto window = windowOf(event->loseEventPopupName);
    // windows_ forgets with the visit, but "came" stays in the page and isn't overwritten later.
    // Until then the answer is worked out anew in each frame, as "due" or as empty.
    if (windows_.contains(window))
        all[name]["summary"] = "came", hasReadSummary_ = true;
    else if (all[name]["summary"].value() != "came")
        all[name]["summary"] = hasSummary(*event) ? "due" : "";
}

// What could be played, and doesn't run. One that is over holds no place.
void Arrivals::lookAtCalendar() {
    auto manager = D::i<SinglePlayerEventManager>();
    auto now = DateTimeProvider::now();
    auto goesOn = [&](auto& event) { return event->isActive() && event->endDateTime() > now; };
    auto check = [&](const std::string& name, bool isItsTime) {
        auto event = manager->getEventByName(name);
        if (!event) return;
        bool isDue = isItsTime && event->isReadyToActivate() &&
                     std::ranges::none_of(event->eventGroup->events, goesOn);
        // A run isn't reported through came(): once the event goes on, it is no longer due and the
        // note is struck out. The seen mark that endVisit() leaves after a miss goes too, so the
        // next chance is watched again.
        isDue ? expect("the run of " + name) : forget("the run of " + name);
        if (!isDue) page(seen).remove("the run of " + name);
    };
    auto active = manager->calendar().getActiveEvents(now);
    for (auto& [name, window] : active) {
        auto event = manager->getEventByName(name);
        check(name, event && !event->hasRunIn(window));
    }
    // These events have no window in the calendar; they depend on the level of the player and on a
    // rest, in seconds, since the last run.
    for (auto& info : manager->calendar().levelEventsInfos()) {
        auto event = manager->getEventByName(info.name);
        check(info.name, event && Player::level() >= info.level &&
                             event->hasRested(std::chrono::seconds(info.cooldown)));
    }
}

void Arrivals::askForTournaments() {
    auto prefs = D::i<ServerSidePrefs>();
    auto server = serverApi<TournamentsServerApi>();
    if (hasAsked_ || !server || !prefs || !prefs->isInited()) return;
    // Set before the answer is there, so one object asks once, even if the request fails.
    hasAsked_ = true;
    server->getCurrentTournaments({.success = {this, &Arrivals::onTournaments}, .fail = {}});
}

// "2.2026-12-23" is open to everybody for two days at least.
void Arrivals::onTournaments(const JSONNode& answer) {
    for (auto& one : answer.childs()) {
        std::string id = one["id"].value();
        // The date after the dot is the first day: "2.2026-12-23" is followed up until midnight
        // UTC at the end of 23 December. Later in its time a player may find too little left of
        // it, so no invitation is demanded. An id without a readable date is passed over.
        auto begin = parseDateTime(id.substr(id.find('.') + 1), "yyyy-MM-dd");
        if (begin && DateTimeProvider::utcNow() < *begin + aDay)
            serverApi<TournamentsServerApi>()->getTournamentSettings(
                {.success = {this, &Arrivals::onSettings}, .fail = {}}, id, true);
    }
}

void Arrivals::onSettings(const JSONNode& tournament) {
    JSONNode conditions = tournament["settings"]["conditions"];
    int levelsAhead = D::i<AbstractGEManager>()->getLevelManager()->getAmountAvailableLevels();
    // The first bound is strict: with a levelShowFrom of 20 the invitation is due from level 21
    // on.
    if (Player::level() > conditions["levelShowFrom"].asInt() &&
        levelsAhead >= conditions["levelsTillEnd"].asInt())
        expect(invitation + tournament["id"].value());
}

void Arrivals::lookAtTournaments() {
    askForTournaments();
    auto manager = D::i<ITournamentsManager>();
    if (!manager || !manager->isInited()) return;
    // A prize is due for a tournament whose main part was noted, whose group the player is still
    // in, and whose counting is over.
    for (auto& one : manager->tournamentControllers())
        if (!one->id().empty() && page(groups).containsKey(one->id()) && one->isInGroup() &&
            DateTimeProvider::utcNow() > one->endOfCounting())
            expect("the prize of " + one->id());
}

void Arrivals::onInvited(const std::string& tournament) { came("invitations", invitation + tournament); }

// The board comes with the prize, too, which may be a visit before the league.
void Arrivals::noteResults(const std::string& window) {
    using States = BaseTournamentController::States;
    auto manager = D::i<ITournamentsManager>();
    if (!manager || !manager->isInited()) return;
    // The window is noted under the id of each tournament that is giving its results just then,
    // and in the pages, because onCompleted() may ask for it in a later visit.
    for (auto& one : manager->tournamentControllers())
        if (one->is(States::Rewarding) || one->is(States::LeagueUpdate))
            page(results)[one->id() + " " + window] = 1;
}

void Arrivals::onCompleted(const TournamentEvent& tournament) {
    for (auto* window : {"TournamentBoard", "TournamentLeague"})
        if (!page(results).containsKey(tournament.id + " " + window))
            miss(tournament.id + " ended without " + window);
    came("prizes", "the prize of " + tournament.id);
    page(groups).remove(tournament.id);
}

}
