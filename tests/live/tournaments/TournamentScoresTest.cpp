// Points of a tournament count once, whatever happens to the connection or the program.
#include "live/tournaments/core/TournamentScores.h"

#include "core/ports/IPersistentPrefs.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "net/BaseServerApiManager.h"
#include "tests/support/TestGame.h"

namespace game {

namespace {

struct TestPrefs : IPersistentPrefs {
    bool isReady() const override { return true; }
    Event<>& ready() override { return ready_; }
    int getInt(const std::string& name, int fallback) const override {
        return Text::parse<int>(getString(name, "")).value_or(fallback);
    }
    std::string getString(const std::string& name, const std::string& fallback) const override {
        auto found = values.find(name);
        return found == values.end() ? fallback : found->second;
    }
    void setInt(const std::string& name, int value) override { values[name] = std::to_string(value); }
    void setString(const std::string& name, const std::string& value) override { values[name] = value; }

    std::map<std::string, std::string> values;
    Event<> ready_;
};

// Does as the game server does. An answer may get lost, also when the call itself has arrived.
struct TestServer : TournamentsServerApi {
    TestServer() : TournamentsServerApi("", nullptr) {}

    void sendAuthorizedRequest(const std::string& route, RequestType requestType,
                               ServerApiCallbacks callbacks, const std::string& data, double) override {
        EXPECT_TRUE(route.starts_with("/tournament/7")) << route;
        calls.push_back({requestType, std::move(callbacks), data});
    }
    enum class Fate { Answered, AnswerLost, Lost, Forgotten };
    void next(Fate fate) {
        if (calls.empty()) return;
        Call call = std::move(calls.front());
        calls.pop_front();
        if (fate != Fate::Lost && call.type == RequestType::PUT)
            score += JSONNode::parse(call.data)["incScore"].asInt();
        if (fate == Fate::Answered)
            call.callbacks.success(JSONNode::parse(Text::format("{{\"id\": \"7\", \"score\": {0}}}", score)));
        else if (fate != Fate::Forgotten)
            call.callbacks.fail(ServerApiError{"network", "nothing came"});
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
    auto prefs = std::make_shared<TestPrefs>();
    ComponentProvider::registerComponent<IPersistentPrefs>(prefs);
    auto server = std::make_shared<TestServer>();
    auto servers = std::make_shared<BaseServerApiManager>();
    servers->registrateServerApi(server);
    ComponentProvider::registerComponent<IServerApiManager>(servers);

    std::shared_ptr<TournamentScores> scores;
    auto start = [&] { // of the program: the server tells the score before anything is sent
        scores = std::make_shared<TournamentScores>();
        scores->begin("7", "tournament_7");
        scores->setKnown(server->score);
        scores->answered.add(
            [known = scores.get()](const JSONNode& data) { known->setKnown(data["score"].asInt()); });
    };
    start();
    Random chance{3};
    int won = 0;
    for (int i = 0; i < 3000; ++i) {
        switch (chance.range(0, 6)) {
        case 0: {
            int points = chance.range(1, 101);
            won += points;
            scores->setWaiting(scores->waiting() + points);
            break;
        }
        case 1:
            scores->send();
            break;
        case 2:
            server->next(TestServer::Fate::Answered);
            break;
        case 3:
            server->next(TestServer::Fate::AnswerLost);
            break;
        case 4:
            server->next(TestServer::Fate::Lost);
            break;
        default: // the program was killed with a call on its way, which arrives or not
            server->next(chance.range(0, 2) ? TestServer::Fate::Forgotten : TestServer::Fate::Lost);
            server->calls.clear();
            start();
        }
        ASSERT_LE(server->score, won);
    }
    for (int i = 0; i < 5; ++i) {
        scores->send();
        server->next(TestServer::Fate::Answered);
    }
    EXPECT_EQ(server->score, won);
    EXPECT_EQ(scores->waiting(), 0);
}

}
