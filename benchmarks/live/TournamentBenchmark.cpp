#include "benchmarks/Frames.h"
#include "benchmarks/MainThreadClock.h"
#include "benchmarks/WithPicture.h"
#include "core/acts/Act.h"
#include "core/registry/ComponentProvider.h"
#include "core/steplets/DateTimeProvider.h"
#include "data/prefs/ServerSidePrefs.h"
#include "dialogue/running/DialogueManager.h"
#include "engine/device/Device.h"
#include "engine/scene/Scenes.h"
#include "live/tournaments/core/ITournamentsManager.h"
#include "live/tournaments/windows/TournamentLeaderboard.h"
#include "net/BaseServerApiManager.h"
#include "ui/popups/PopupManager.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// A session that is open from the start, so authorized requests need no login first. Its login
// does nothing and the success event is never raised here.
class OpenSession : public IAuthorizationServerApi {
public:
    SessionState currentSessionState() const override { return SessionState::Opened; }
    void login(bool) override {}
    const std::string& userId() const override { return user_; }
    Event<JSONNode>& loginSuccessCompletedEvent() override { return loggedIn_; }

private:
    std::string user_ = "1";
    Event<JSONNode> loggedIn_;
};

// Answers at once: the player is in a group of twenty.
class FullGroup : public TournamentsServerApi {
public:
    FullGroup() : TournamentsServerApi("", nullptr) {}

    // Calls back before it returns, so the caller must be ready for the answer while still
    // sending.
    void sendAuthorizedRequest(const std::string& route, RequestType, ServerApiCallbacks callbacks,
                               const std::string&, double) override {
        // The two exact routes have to be tested before the prefix, which they match as well.
        // Other tournament routes get the full description, and anything else an empty object.
        if (route == "/tournament/")
            return callbacks.success(JSONNode::parse(R"([{"id": "3.2027-02-05", "event_id": "3"}])"));
        if (route == "/tournament/league")
            return callbacks.success(JSONNode::parse(R"({"league": "Wood", "prev_league": ""})"));
        callbacks.success(route.starts_with("/tournament/") ? JSONNode::parse(tournament()) : JSONClass());
    }

private:
    static std::string tournament() {
        std::string text =
            R"({"id": "3.2027-02-05", "event_id": "3", "end_date": "2027-02-08T18:00:00.000Z", "stage": 1,
            "counted": false, "settings": {"Wood": {"total-award": {"place1": "tour_1_low"}},
            "conditions": {"levelShowFrom": 24, "levelsTillEnd": 5, "questShowFrom": ""}},
            "team_stat": {"teamId": "t", "groupId": "g", "0": {"game_name": "", "league": "Wood", "score": 30})";
        // Adds nineteen people to the entry with the key 0, with scores from 2 to 38, so its 30
        // points lie in the midst of theirs. Doubled braces come out of the format as single ones.
        for (int i = 1; i < 20; ++i)
            text += Text::format(
                R"(, "{0}": {{"game_name": "Person {0}", "photo": "seal", "league": "Wood", "score": {1}}})",
                i, i * 2);
        // Closes the team list and then the whole object.
        return text + "}}";
    }
};

// On the island, with the tournament beside it.
Ref<BaseTournamentController> compete(Engine& engine) {
    Device::facts().memoryMb = 4096;
    Device::facts().online = true;
    Act::of({"won", "24"})->begin();
    // Sets the clock to a moment before the end date in the server's answer, so the result doesn't
    // depend on the day of the run.
    DateTimeProvider::setUtcNow(*parseDateTime("2027-02-06 12:00", "yyyy-MM-dd HH:mm"));
    Scenes::load("Preloader");
    while (!D::i<ServerSidePrefs>()) engine.step(frame);
    // Waits for the game's own preferences first, then registers replacements for them and for the
    // server manager. Both server interfaces are in place before init gets the manager.
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(std::make_shared<OpenSession>());
    servers->registrateServerApi(std::make_shared<FullGroup>());
    ComponentProvider::registerComponent<IServerApiManager>(servers);
    auto prefs = std::make_shared<ServerSidePrefs>();
    ComponentProvider::registerComponent<ServerSidePrefs>(prefs);
    prefs->init(*servers);
    passSeconds(engine, 8);
    // Talks and popups can follow one another, so there are several rounds: skip a talk, give it a
    // second, close what is open.
    for (int i = 0; i < 8; ++i) {
        if (DialogueManager::isConversationActive()) Act::of({"press", "Skip"})->begin();
        passSeconds(engine, 1);
        PopupManager::instance()->closeActivePopup();
    }
    passSeconds(engine, 1);
    auto tournament = D::i<ITournamentsManager>()->getCurrentTournamentByEventID("3");
    // Stops here with an error, since a benchmark without a running tournament would measure
    // something else.
    if (!tournament->is(BaseTournamentController::States::Main)) throw Error("the tournament doesn't run");
    return tournament;
}

// From the order to the first picture with the board in it.
void openBoard(benchmark::State& state) {
    Engine engine(withPicture());
    auto tournament = compete(engine);
    for (auto _ : state) {
        tournament->openLeaderboardPopup();
        // Steps at least once, then until the popup is active. The step after the loop is the
        // frame that is drawn with it.
        do engine.step(frame);
        while (!PopupManager::instance()->activePopup());
        engine.step(frame);
        // Letting the board settle, closing it and waiting for it to go aren't timed.
        state.PauseTiming();
        passSeconds(engine, 1);
        PopupManager::instance()->closeActivePopup();
        passSeconds(engine, 1);
        state.ResumeTiming();
    }
    ComponentProvider::clear();
}
BENCHMARK(openBoard)->Iterations(5)->Unit(benchmark::kMillisecond);

// The player climbs past eleven others, then the list runs to its end and back; each frame at its best of three runs.
void climbAndScroll(benchmark::State& state) {
    constexpr int climb = 200, frames = climb + 240;
    // Starts at one second per frame, so any quicker measurement replaces it.
    std::vector<double> best(frames, 1);
    Engine engine(withPicture());
    auto tournament = compete(engine);
    for (auto _ : state) {
        // Pretends that the player stood eleven places lower before, which is what makes the list
        // show a climb.
        tournament->myPrevPlace = tournament->myPlace() + 11;
        tournament->openLeaderboardPopup();
        while (!PopupManager::instance()->activePopup()) engine.step(frame);
        passSeconds(engine, 0.4);
        auto list = Scenes::find<TournamentLeaderboard>()->scrollView;
        for (int i = 0; i < frames; ++i) {
            // The first 200 frames belong to the climb. In the other 240 the sine covers about
            // half a turn, as 240 / 76 is close to pi: the offset reaches 1200 near frame 119 of
            // the scroll and is back near 0 at the end.
            if (i >= climb) list->content->setAnchoredPosition({0, 1200 * std::sin(float(i - climb) / 76)});
            double before = mainThreadSeconds();
            engine.step(frame);
            best[size_t(i)] = std::min(best[size_t(i)], mainThreadSeconds() - before);
        }
        PopupManager::instance()->closeActivePopup();
        passSeconds(engine, 1);
    }
    // The worst of the best times: a frame counts as slow only if it was slow in each run.
    state.counters["slowest_ms"] = std::ranges::max(best) * 1000;
    ComponentProvider::clear();
}
BENCHMARK(climbAndScroll)->Iterations(3)->Unit(benchmark::kMillisecond);

// The league and the group, with all that changes by them.
void readAnswer(benchmark::State& state) {
    Engine engine(withPicture());
    auto tournament = compete(engine);
    for (auto _ : state) tournament->getTournamentInfo();
    ComponentProvider::clear();
}
BENCHMARK(readAnswer)->Iterations(200)->Unit(benchmark::kMillisecond);

}

}
