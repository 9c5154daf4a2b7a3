// Points of a tournament count once, whatever happens to the connection, the program or the device.
#include "live/tournaments/core/TournamentScores.h"

#include "core/ports/IPersistentPrefs.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "net/BaseServerApiManager.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

// Of one device. It knows what another one has won once both have met.
struct TestPrefs : IPersistentPrefs {
    bool isReady() const override { return true; }
    Event<>& ready() override { return ready_; }
    int getInt(const std::string&, int fallback) const override { return fallback; }
    std::string getString(const std::string&, const std::string& fallback) const override { return fallback; }
    void setInt(const std::string&, int) override {}
    void setString(const std::string&, const std::string&) override {}
    // Reads both shares but adds only to its own. Thus neither device overwrites what the other
    // has won, and others stays out of date until both meet.
    int getSum(const std::string&) const override { return own + others; }
    void addToSum(const std::string&, int amount) override { own += amount; }

    int own = 0, others = 0;
    Event<> ready_;
};

// Does as the game server does. An answer may get lost, also when the call itself has arrived.
struct TestServer : TournamentsServerApi {
    TestServer() : TournamentsServerApi("", nullptr) {}

    void sendAuthorizedRequest(const std::string& route, RequestType requestType,
                               ServerApiCallbacks callbacks, const std::string& data, double) override {
        EXPECT_EQ(route, "/tournament/7");
        // Only queued. Nothing is counted or answered until next() decides what becomes of the
        // oldest call.
        calls.push_back({requestType, std::move(callbacks), data});
    }
    enum class Fate { Answered, AnswerLost, Lost, Forgotten };
    void next(Fate fate) {
        if (calls.empty()) return;
        Call call = std::move(calls.front());
        calls.pop_front();
        int points = 0;
        // Points count unless the call itself was lost, also when its sender hears of a failure or
        // of nothing. A call without points leaves the score alone.
        if (fate != Fate::Lost && call.type == RequestType::PUT &&
            std::sscanf(call.data.c_str(), "{\"incScore\": %d }", &points) == 1)
            score += points;
        // The answer names the whole score and not the increase, from which the sender can tell
        // whether an earlier call arrived. Forgotten calls neither callback, as for a program that
        // has ended.
        if (fate == Fate::Answered)
            call.callbacks.success(JSONNode::parse("{\"score\": " + std::to_string(score) + "}"));
        else if (fate != Fate::Forgotten)
            call.callbacks.fail(ServerApiError{"", "nothing came"});
    }

    struct Call {
        RequestType type;
        ServerApiCallbacks callbacks;
        std::string data;
    };
    std::deque<Call> calls;
    int score = 0;
};

}

TEST(TournamentScores, countOnce) {
    TestGame game;
    // Kept outside the program's part, so what a device has saved outlives each restart.
    std::array devices{std::make_shared<TestPrefs>(), std::make_shared<TestPrefs>()};
    auto server = std::make_shared<TestServer>();
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(server);
    ComponentProvider::registerComponent<IServerApiManager>(servers);

    size_t device = 0;
    std::shared_ptr<TournamentScores> scores;
    auto start = [&] { // of the program
        ComponentProvider::registerComponent<IPersistentPrefs>(devices[device]);
        scores = std::make_shared<TournamentScores>("7", "scores");
        // Captures the plain pointer. A shared one, held by a listener of the same object, would
        // keep that object alive forever.
        scores->answered.add(
            [known = scores.get()](const JSONNode& data) { known->setKnown(data["score"].asInt()); });
    };
    // Each device learns the other's present sum, not an increase, so meeting twice in a row
    // changes nothing.
    auto meet = [&] {
        devices[0]->others = devices[1]->own;
        devices[1]->others = devices[0]->own;
    };
    start();
    // A fixed seed, so a failing order of events comes back on each run.
    Random chance{3};
    // Has to run before start(): the callbacks of the queued calls belong to the old scores. Only
    // the oldest call may still arrive, and the others vanish with the program.
    auto kill = [&] { // with a call on its way, which arrives or not
        server->next(chance.range(0, 2) ? TestServer::Fate::Forgotten : TestServer::Fate::Lost);
        server->calls.clear();
    };
    int won = 0;
    for (int i = 0; i < 5000; ++i) {
        switch (chance.range(0, 10)) {
        case 0: {
            int points = chance.range(1, 101);
            won += points;
            scores->add(points);
            break;
        }
        case 1:
        case 2:
            scores->send();
            break;
        case 3:
            server->next(TestServer::Fate::AnswerLost);
            break;
        case 4:
            server->next(TestServer::Fate::Lost);
            break;
        case 5:
            kill();
            start();
            break;
        case 6: // the player goes on with the other one
            kill();
            // The other device may not know what was won since they last met, although the server
            // may have counted it already. That must not lead to points being sent twice.
            device = 1 - device;
            start();
            break;
        case 7:
            meet();
            break;
        default:
            server->next(TestServer::Fate::Answered);
        }
        // Checked after each step, since a surplus could be hidden by later wins. Fewer points are
        // fine here, as some may still be waiting.
        ASSERT_LE(server->score, won);
    }
    // Without this the present device couldn't send what only the other one knows. Several rounds
    // follow because the first may just settle a call that was left open.
    meet();
    for (int i = 0; i < 5; ++i) {
        scores->send();
        server->next(TestServer::Fate::Answered);
    }
    // Now that no call fails, the limit from the loop has to become equality: nothing was counted
    // twice and nothing got lost.
    EXPECT_EQ(server->score, won);
    EXPECT_EQ(scores->waiting(), 0);
}

}
