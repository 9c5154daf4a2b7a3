#include "data/prefs/ServerSidePrefs.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Holds the player's object and answers when it is told to.
struct TestServer : IAuthorizationServerApi, IAuthorizedServerApi {
    SessionState state = SessionState::Closed;
    Event<JSONNode> loggedIn;
    std::string object = R"({"medals": "2", "goldenTicket": "false"})";
    std::vector<std::pair<RequestType, std::string>> requests;
    std::deque<ServerApiCallbacks> waiting;

    SessionState CurrentSessionState() const override { return state; }
    void Login(bool) override {}
    Event<JSONNode>& LoginSuccessCompletedEvent() override { return loggedIn; }
    void SendAuthorizedRequest(const std::string&, RequestType type, ServerApiCallbacks callbacks,
                               const std::string& data, double) override {
        requests.emplace_back(type, data);
        waiting.push_back(callbacks);
    }
    void answer(bool works = true) {
        auto callbacks = waiting.front();
        waiting.pop_front();
        if (!works) return callbacks.fail({});
        if (requests.back().first == RequestType::PUT) object = requests.back().second;
        callbacks.success(JSONNode::Parse(object));
    }
};
struct TestApis : IServerApiManager {
    std::vector<std::shared_ptr<IServerApi>> apis;
    const std::vector<std::shared_ptr<IServerApi>>& ServerApis() const override { return apis; }
};

class ServerSidePrefsTest : public testing::Test {
protected:
    void start() {
        apis.apis = {server};
        prefs = std::make_shared<ServerSidePrefs>();
        prefs->init(apis);
    }
    TestGame game;
    std::shared_ptr<TestServer> server = std::make_shared<TestServer>();
    TestApis apis;
    std::shared_ptr<ServerSidePrefs> prefs;
};

TEST_F(ServerSidePrefsTest, whatWasSetBeforeTheLogInIsLaidOverTheServersValues) {
    start();
    prefs->SetValueToString("goldenTicket", "true");
    start();
    EXPECT_TRUE(prefs->Data().GetBool("goldenTicket")) << "after a restart";
    EXPECT_TRUE(server->requests.empty());

    server->loggedIn.raise({});
    server->answer();
    EXPECT_TRUE(prefs->IsInited());
    EXPECT_EQ(prefs->Data().GetInt("medals"), 2);
    server->answer();
    auto object = JSONNode::Parse(server->object);
    EXPECT_EQ(object["medals"].Value(), "2");
    EXPECT_EQ(object["goldenTicket"].Value(), "true");
    EXPECT_TRUE(server->waiting.empty());
    start();
    EXPECT_EQ(prefs->Data().Count(), 0) << "nothing waits for the server any more";
}

TEST_F(ServerSidePrefsTest, changesDuringAnUploadAreSentAfterIt) {
    server->state = SessionState::Opened;
    start();
    server->answer();
    prefs->SetValueToString("medals", "3");
    prefs->SetValueToString("medals", "4");
    EXPECT_EQ(server->waiting.size(), 1u);
    server->answer(false);
    game.seconds(4);
    EXPECT_TRUE(server->waiting.empty());
    game.seconds(2);
    server->answer();
    EXPECT_EQ(JSONNode::Parse(server->object)["medals"].AsInt(), 4);
    EXPECT_TRUE(server->waiting.empty());

    prefs->SetValueToString("medals", "5");
    prefs->SetValueToString("medals", "6");
    server->answer();
    EXPECT_EQ(JSONNode::Parse(server->object)["medals"].AsInt(), 5);
    server->answer();
    EXPECT_EQ(JSONNode::Parse(server->object)["medals"].AsInt(), 6);
    EXPECT_TRUE(server->waiting.empty());
}

}
