/*
 * Measures the longest frame of the main thread while a device's progress is joined with an
 * account's. The local side comes from an act that wins the levels, the account's from a list of
 * changes built here, which a substitute for the server's API gives as its answer. That API is
 * registered once the lobby is there, then the player chooses to join, and only then does the sync
 * begin. Frames run until the player's event reports success.
 */
#include "benchmarks/MainThreadClock.h"
#include "core/acts/Act.h"
#include "data/entities/AbstractGEManager.h"
#include "data/entities/Player.h"
#include "dialogue/database/QuestModel.h"
#include "engine/scene/Scenes.h"
#include "net/BaseServerApiManager.h"
#include "net/ModificationsSyncServerApi.h"
#include "tests/support/LobbyScreen.h"
#include "tests/support/OpenSession.h"
#include "tests/support/TestGame.h"

#include <benchmark/benchmark.h>

namespace game {

namespace {

// The account's progress: 90 levels with all that was won and spent on the way, and 32 quests.
std::string accountsChanges() {
    JSONArray changes;
    // A change carries a new value or a delta, and the other of the two stays empty. Id and time
    // both grow with the count: the first change has id 1 and time 1,700,000,000, the second id 2
    // and one second more.
    auto add = [&](const std::string& type, const std::string& name, const char* field,
                   const std::string& value, const std::string& delta, bool isText = false) {
        JSONClass change;
        change["device_id"] = "phone";
        change["id"] = changes.count() + 1;
        change["model_name"] = name;
        change["model_type"] = type;
        change["field_name"] = field;
        change["field_value"] = value;
        change["field_delta"] = delta;
        change["apply_time"] = 1'700'000'000 + changes.count();
        change["is_string"] = isText;
        changes.add(change);
    };
    auto quests = D::i<AbstractGEManager>()->getModelManager()->getModels<QuestModel>();
    std::string story;
    // Both places take the same number, so the text runs from v0 with 0 to v299 with 299. All of
    // it is saved again at every level.
    for (int i = 0; i < 300; i++) story += Text::format("Variable[\"v{0}\"]={0}; ", i);
    for (int level = 1; level <= 90; level++) {
        std::string name = std::to_string(level);
        // Each attempt takes a life and gives it back, so nine changes a level leave the count of
        // lives as it was.
        for (int attempt = 0; attempt < 3; attempt++) {
            add("Resources", "life", "count", "", "-1");
            add("Resources", "life", "last_restore_start_time", std::to_string(1'700'000'000 + level), "");
            add("Resources", "life", "count", "", "1");
        }
        add("Levels", name, "state", "3", "");
        add("Resources", "rum", "count", "", "1");
        add("Resources", "gold", "count", "", "50");
        // The names repeat after 20 levels: levels 7, 27, 47, 67 and 87 write the same five
        // entries, each with its own number as the value.
        for (int i = 0; i < 5; i++)
            add("PersistentPrefs", Text::format("feature{0}_{1}", i, level % 20), "data", name, "", true);
        add("PersistentPrefs", "SAVED_GAME", "data", story, "", true);
        // Only levels divisible by three go on. Level 3 takes the quest at index 1 and level 90
        // the one at index 30, so the list needs at least 31 entries.
        if (level % 3) continue;
        for (const char* state : {"10", "15", "20", "40", "60", "70"})
            add("Quests", quests[size_t(level / 3)]->name(), "state", state, "");
        add("Resources", "rum", "count", "", "-2");
    }
    JSONClass answer;
    answer["modifications"] = changes;
    return answer.toString();
}

// Answers a POST at once, within the call, with the text prepared at construction. Other requests
// get no callback.
class Account : public ModificationsSyncServerApi {
public:
    Account() : ModificationsSyncServerApi("", std::make_shared<OpenSession>()) {}
    void sendAuthorizedRequest(const std::string&, RequestType type, ServerApiCallbacks callbacks,
                               const std::string&, double) override {
        if (type == RequestType::POST) processAnswer(answer, callbacks);
    }
    std::string answer = accountsChanges();
};

}

// The longest frame of the main thread while the progress of 90 levels on this device and that of an account become one.
static void joinTwoProgresses(benchmark::State& state) {
    double longest = 0;
    for (auto _ : state) {
        TestGame game(TestGame::withContent());
        Act::of({"won", "90"})->begin();
        Scenes::load("Preloader");
        while (!LobbyScreen::isThere()) game.frames(1);
        game.seconds(5);
        auto servers = std::make_shared<BaseServerApiManager>();
        servers->registrateServerApi(std::make_shared<Account>());
        ComponentProvider::registerComponent<IServerApiManager>(servers);
        auto player = Player::data();
        player->chooseProgress(ServerProgress::Joins, false, {});
        game.seconds(1);
        bool isJoined = false;
        player->modificationsFromServerSynced.add([&](bool is) { isJoined = is; });
        // Runs until the event has brought true; a false lets it go on.
        for (bool hasBegun = false; !isJoined;) {
            double start = mainThreadSeconds();
            // exchange gives false only the first time, so the sync starts inside the first
            // measured frame and its direct cost counts there.
            if (!std::exchange(hasBegun, true)) player->doModificationsSyncFromServer(true);
            game.frames(1);
            longest = std::max(longest, mainThreadSeconds() - start);
        }
    }
    state.counters["longest frame in ms"] = longest * 1000;
}
BENCHMARK(joinTwoProgresses)->Iterations(1)->Unit(benchmark::kMillisecond);

}
