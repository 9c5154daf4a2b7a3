/*
 * Follows tournaments by their events and holds them against the rules. The first look() that
 * finds the manager ready makes a course for each controller and subscribes through listen(); from
 * then on look() notes the gold and the reward that is due, so that onState() can tell what a
 * change of state has paid. Wins, lost tries, points and payments gather in the courses between
 * the states. onState() compares the points with the server at REWARDING and the payments at
 * COMPLETED, and complain() keeps the first thing that went wrong.
 */
#include "tools/runs/tournaments/TournamentWatch.h"

#include "core/eventbus/GameEvents.h"
#include "core/i18n/Localization.h"
#include "data/entities/Resources.h"
#include "engine/base/Files.h"
#include "engine/scene/Time.h"
#include "goods/claims/PlayerWallet.h"
#include "goods/products/ImmortalInAppProductController.h"
#include "level/Events.h"
#include "live/tournaments/Events.h"
#include "live/tournaments/core/ITournamentsManager.h"

namespace game {

static constexpr const char *surfCup = "surf_cup", *scoopCup = "scoop_cup";

static int gold() { return PlayerWallet::of(Resources::goldResourceName)->balance(); }

// Adds up the deltas of gold alone. No product gives 0, and so does a change without a delta.
static int goldOf(const std::shared_ptr<ProductModel>& product) {
    int amount = 0;
    if (product)
        for (auto& change : product->modifications())
            if (change->model_name_id == Resources::goldResourceName)
                amount += int(change->change.delta.value_or(0));
    return amount;
}

static std::string nameOf(BaseTournamentController::States state) {
    // The value of a state is its index here, so the names must stand in the order of the
    // enumerators.
    static constexpr std::array names{"INTRODUCTION", "QUALIFYING",    "MAIN",      "COUNTING",
                                      "REWARDING",    "LEAGUE_UPDATE", "COMPLETED", "STANDBY"};
    return names[size_t(state)];
}

void TournamentWatch::look() {
    auto manager = D::i<ITournamentsManager>();
    if (!manager || !manager->isInited()) return;
    if (!std::exchange(isListening_, true)) listen();
    for (auto& course : courses_) {
        auto& tournament = *course.tournament;
        if (course.id.empty()) course.id = tournament.id();
        // Leaving one of these two states is what pays, so the amount is read while the state
        // still lasts and compared in onState() when the next one comes.
        bool isRewarded = tournament.is(States::Qualifying) || tournament.is(States::Rewarding);
        if (isRewarded) course.reward = goldOf(tournament.getRewardProduct());
    }
    // This comes last: until the next look(), gold() - goldBefore_ is what has come in since this
    // one.
    goldBefore_ = gold();
}

void TournamentWatch::listen() {
    for (auto& one : D::i<ITournamentsManager>()->tournamentControllers())
        courses_.push_back({.tournament = one, .name = Localization::get(one->nameOfTournament)});
    // A second loop, because the handlers keep references into courses_: a push_back after the
    // first of them was bound could move the elements. Nothing may be added to courses_ later,
    // either.
    for (auto& course : courses_) {
        course.tournament->currentStateChanged.add([this, &course](States state) { onState(course, state); });
        subscribe<TournamentLevelCompleted>([&course](const TournamentLevelCompleted& event) {
            if (event.id == course.id) course.points += event.score; // slices; the others report none
        });
    }
    subscribe<LevelWon>([this](const LevelWon&) { onWon(); });
    subscribe<LevelLost>([this](const LevelLost&) { onTry(); });
    subscribe<LevelLeft>([this](const LevelLeft&) { onTry(); });
    D::i<ImmortalInAppProductController>()->onPurchasingCompleted.add(
        [this](const Ref<BaseProductController>& seller) {
            // The dot at the end matters: "tournament.7." doesn't match the claims of a tournament
            // 71.
            for (auto& course : courses_)
                if (seller->claim.id.starts_with("tournament." + course.id + "."))
                    ++course.paid[seller->claim.id];
        });
}

Ref<BaseTournamentController> TournamentWatch::current() const {
    auto found = std::ranges::find(courses_, false, &Course::isOver);
    return found == courses_.end() ? nullptr : found->tournament;
}

int TournamentWatch::wins() const {
    auto found = std::ranges::find(courses_, false, &Course::isOver);
    return found == courses_.end() ? 0 : found->wins;
}

// What the rules give for it, counted anew.
void TournamentWatch::onWon() {
    // Points for a win by the tries lost before it: 100 at once, 70 after one, 50 after two, and
    // 30 after three or more, as the index stops at 3.
    static constexpr std::array byTry{100, 70, 50, 30};
    lastNews_ = Time::real();
    for (auto& course : courses_) {
        auto& tournament = *course.tournament;
        // A win counts while the controller still has the tournament of this course. The lost
        // tries go back to 0 below even if it doesn't count.
        bool isInGroup =
            tournament.isInGroup() && course.id == tournament.id() && tournament.isTournamentInProgress();
        course.wins += isInGroup;
        if (isInGroup && tournament.nameOfTournament == surfCup)
            course.points += byTry[size_t(std::min(course.lostTries, int(byTry.size()) - 1))];
        if (isInGroup && tournament.nameOfTournament == scoopCup) ++course.points;
        course.lostTries = 0;
    }
}

void TournamentWatch::onTry() {
    for (auto& course : courses_)
        if (course.tournament->isTournamentInProgress()) ++course.lostTries;
}

void TournamentWatch::onState(Course& course, States state) {
    auto& tournament = *course.tournament;
    if (course.isOver() || (!course.id.empty() && course.id != tournament.id()))
        return; // the next one of its kind
    course.id = tournament.id();
    if (!course.seen.empty() && course.seen.back() == state) return; // nothing new
    lastNews_ = Time::real();
    std::printf("%s: %s, place %d, %d points\n", course.name.c_str(), nameOf(state).c_str(),
                tournament.myPlace(), tournament.teamStat().myScore());
    std::fflush(stdout);
    bool isScoopCup = tournament.nameOfTournament == scoopCup;
    States first = isScoopCup ? States::Main : States::Introduction;
    // The state after the last one seen, by the order of the enumerators: after MAIN it is
    // COUNTING. If REWARDING comes instead, that is a complaint, but it is noted all the same, and
    // LEAGUE_UPDATE is due next.
    States due = course.seen.empty() ? first : States(int(course.seen.back()) + 1);
    if (state != due) complain(course, nameOf(state) + " comes where " + nameOf(due) + " is due");
    // The gold of QUALIFYING is looked for when MAIN comes, that of REWARDING at LEAGUE_UPDATE.
    // The scoop cup starts with MAIN, so nothing has been earned before it.
    bool wasRewarded = (state == States::Main && !isScoopCup) || state == States::LeagueUpdate;
    if (wasRewarded && gold() - goldBefore_ != course.reward)
        complain(course, Text::format("{0} gold came in place of {1}", gold() - goldBefore_, course.reward));
    course.seen.push_back(state);
    if (state == States::Rewarding) checkScore(course);
    if (state == States::Completed) checkRewards(course);
}

int TournamentWatch::scoreOnServer(const std::string& id) const {
    // A file that can't be read counts as an empty list and gives 0. The sum goes over all players
    // of all groups, so it fits one course only as long as nobody else has points there.
    auto groups = JSONNode::parse(Files::read(server_ / "tournaments" / (id + ".json")).value_or("[]"));
    int score = 0;
    for (auto& group : groups.childs())
        for (auto& [player, points] : group["players"].members()) score += JSONNode(points).asInt();
    return score;
}

void TournamentWatch::checkScore(const Course& course) {
    int score = scoreOnServer(course.id);
    if (score != course.points)
        complain(course,
                 Text::format("the server has {0} points, the levels brought {1}", score, course.points));
    // Zero on both sides passes the comparison above, so it is asked for separately.
    if (!score) complain(course, "no level brought a point");
}

void TournamentWatch::checkRewards(const Course& course) {
    // This loop knows just the claims that were paid at least once; one that was left out
    // altogether is found by the next loop.
    for (auto& [claim, times] : course.paid)
        if (times != 1) complain(course, Text::format("{0} was paid {1} times", claim, times));
    std::string prefix = "tournament." + course.id;
    if (course.tournament->nameOfTournament != scoopCup)
        for (const char* claim : {".join", ".place"})
            if (!course.paid.contains(prefix + claim))
                complain(course, std::string(claim + 1) + " was never paid");
}

void TournamentWatch::complain(const Course& course, const std::string& text) {
    if (complaint_.empty()) complaint_ = course.name + ": " + text;
}

}
