/*
 * Checks prefs that live in an object on the server, change locally at once and are uploaded one
 * request at a time. TestServer holds that object and queues the callbacks: nothing comes back
 * until a test calls answer(), so the test decides how requests and changes overlap. The usual
 * course is start(), an open session, one answer() for the fetch and another for the upload of
 * what had changed. start() builds new prefs as a restart does, so what they know before any
 * answer was stored locally.
 */
#include "data/prefs/ServerSidePrefs.h"
#include "core/eventbus/GameEvents.h"
#include "core/ports/IAuthorizationServerApi.h"
#include "core/steplets/AppStateListener.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>

namespace game {

// Holds the player's object and answers when it is told to.
struct TestServer : IAuthorizationServerApi, IAuthorizedServerApi {
    // Matters when the prefs start: if Opened, they fetch at once. open() only raises the event
    // and leaves this value alone.
    SessionState state = SessionState::Closed;
    std::string user;
    Event<JSONNode> loggedIn;
    std::string object = R"({"medals": "2", "goldenTicket": "false"})";
    std::vector<std::pair<RequestType, std::string>> requests;
    std::deque<ServerApiCallbacks> waiting;

    SessionState currentSessionState() const override { return state; }
    void login(bool) override {}
    const std::string& userId() const override { return user; }
    Event<JSONNode>& loginSuccessCompletedEvent() override { return loggedIn; }
    void sendAuthorizedRequest(const std::string&, RequestType type, ServerApiCallbacks callbacks,
                               const std::string& data, double) override {
        requests.emplace_back(type, data);
        waiting.push_back(callbacks);
    }
    void open() { loggedIn.raise(JSONNode::parse(R"({"token": "1"})")); }
    void answer(bool works = true) {
        // Copied and taken off the queue before the call, because a callback may send the next
        // request and so add to the queue.
        auto callbacks = waiting.front();
        waiting.pop_front();
        // A failed request leaves the server's object as it was.
        if (!works) return callbacks.fail({});
        JSONNode all = JSONNode::parse(object);
        // An upload is laid over the object key by key, so keys that were not sent keep their
        // values. The latest request is the one being answered as long as only one is under way.
        if (requests.back().first == RequestType::PUT) all.include(JSONNode::parse(requests.back().second));
        object = all.toString();
        callbacks.success(all);
    }
};
struct TestApis : IServerApiManager {
    std::vector<std::shared_ptr<IServerApi>> apis;
    const std::vector<std::shared_ptr<IServerApi>>& serverApis() const override { return apis; }
};

class ServerSidePrefsTest : public testing::Test {
protected:
    void start() {
        apis.apis = {server};
        prefs = std::make_shared<ServerSidePrefs>();
        prefs->init(apis);
    }
    // The progress of that player comes first.
    void logIn(const char* user, const char* object) {
        // Player and object are set first, so both already belong to the new player when the event
        // and the login are raised.
        server->user = user;
        server->object = object;
        notify(ProgressReceived{.isOtherPlayer = true});
        server->open();
        // Answers the fetch that the login has caused. An upload that follows it is left for the
        // test to answer.
        server->answer();
    }

    TestGame game;
    Ref<GameEventManager> events = ComponentProvider::instance()->node()->add<GameEventManager>();
    std::shared_ptr<TestServer> server = std::make_shared<TestServer>();
    TestApis apis;
    std::shared_ptr<ServerSidePrefs> prefs;
};

TEST_F(ServerSidePrefsTest, whatWasSetBeforeTheLogInIsLaidOverTheServersValues) {
    start();
    prefs->setValueToString("goldenTicket", "true");
    // Nothing has been sent yet, so the value survives this restart only because it was stored
    // locally.
    start();
    EXPECT_TRUE(prefs->data().getBool("goldenTicket")) << "after a restart";
    EXPECT_TRUE(server->requests.empty());

    server->open();
    // The fetch. It brings medals, while the waiting golden ticket keeps its local value over the
    // server's "false".
    server->answer();
    EXPECT_TRUE(prefs->isInited());
    EXPECT_EQ(prefs->data().getInt("medals"), 2);
    // The upload that follows the fetch carries the waiting value to the server.
    server->answer();
    auto object = JSONNode::parse(server->object);
    EXPECT_EQ(object["medals"].value(), "2");
    EXPECT_EQ(object["goldenTicket"].value(), "true");
    EXPECT_TRUE(server->waiting.empty());
    start();
    EXPECT_EQ(prefs->data().count(), 0) << "nothing waits for the server any more";
}

TEST_F(ServerSidePrefsTest, changesDuringAnUploadAreSentAfterIt) {
    server->state = SessionState::Opened;
    start();
    server->answer();
    prefs->setValueToString("medals", "3");
    // The upload of 3 is under way, so 4 has to wait; the queue still holds one request.
    prefs->setValueToString("medals", "4");
    EXPECT_EQ(server->waiting.size(), 1u);
    // A failed upload is tried again after a pause: not yet at 4 seconds, but by 6. The new try
    // carries the latest value, 4, so nothing is left to send afterwards.
    server->answer(false);
    game.seconds(4);
    EXPECT_TRUE(server->waiting.empty());
    game.seconds(2);
    server->answer();
    EXPECT_EQ(JSONNode::parse(server->object)["medals"].asInt(), 4);
    EXPECT_TRUE(server->waiting.empty());

    prefs->setValueToString("medals", "5");
    prefs->setValueToString("medals", "6");
    // This time the upload succeeds, but with the 5 it was sent with. The 6 set in the meantime
    // must not be taken for uploaded and goes out in a second request.
    server->answer();
    EXPECT_EQ(JSONNode::parse(server->object)["medals"].asInt(), 5);
    server->answer();
    EXPECT_EQ(JSONNode::parse(server->object)["medals"].asInt(), 6);
    EXPECT_TRUE(server->waiting.empty());
}

TEST_F(ServerSidePrefsTest, whatOtherDevicesSetIsKnownAfterTheGameWasAwayAndIsNeverUndone) {
    // Needed for the prefs to hear that the game is paused and resumed.
    ComponentProvider::registerInSingleScope<AppStateListener>();
    server->state = SessionState::Opened;
    start();
    server->answer();
    server->object = R"({"medals": "3", "prize": "due"})"; // by the tablet
    // Only the changed key may be uploaded. Sending all local values would put medals back from 3
    // to 2.
    prefs->setValueToString("goldenTicket", "true");
    server->answer();
    EXPECT_EQ(JSONNode::parse(server->object)["medals"].asInt(), 3);
    EXPECT_EQ(JSONNode::parse(server->object)["prize"].value(), "due");

    prefs->setValueToString("goldenTicket", "false"); // its answer is lost
    game.pause();
    // After ten minutes away the prefs fetch again, though an upload was still under way.
    game.resume(600);
    // Drops the callbacks of the lost upload, so the next answer goes to the fetch.
    server->waiting.pop_front();
    server->answer();
    EXPECT_EQ(prefs->data().getString("prize"), "due");
    // The server still says "true". The change was never confirmed, so it lies over the fetched
    // value and is uploaded again.
    EXPECT_FALSE(prefs->data().getBool("goldenTicket"));
    server->answer();
    EXPECT_EQ(JSONNode::parse(server->object)["goldenTicket"].value(), "false");
    EXPECT_TRUE(server->waiting.empty());
}

// As it is said after each refused call of a young session: whoever asked again then would be refused again.
TEST_F(ServerSidePrefsTest, aSessionThatWasOpenBeforeIsNoNewOne) {
    start();
    server->open();
    // Raised a second time while the fetch is waiting: no further request may be made. The same
    // holds below, once the fetch has been answered.
    server->loggedIn.raise(JSONClass());
    EXPECT_EQ(server->waiting.size(), 1u);
    server->answer();
    server->loggedIn.raise(JSONClass());
    EXPECT_TRUE(server->waiting.empty());
}

TEST_F(ServerSidePrefsTest, whatTheServerHasntLearntWaitsWhileSomebodyElsePlays) {
    start();
    logIn("ann", R"({"medals": "2"})");
    prefs->setValueToString("goldenTicket", "true");
    server->waiting.clear(); // the network is gone
    logIn("bob", R"({"medals": "7"})");
    // Only Bob's values are visible; Ann's pending ticket is neither shown nor sent under his
    // name.
    EXPECT_EQ(prefs->data().toString(), JSONNode::parse(R"({"medals": "7"})").toString());
    EXPECT_TRUE(server->waiting.empty()) << "nothing is Bob's";
    start();
    // The last player was Bob, who has no pending changes, so the prefs start empty although Ann's
    // are still stored.
    EXPECT_EQ(prefs->data().count(), 0);
    // Ann's fetch brings the new 3, and her stored change is uploaded next. It holds the ticket
    // alone, so medals stay at 3.
    logIn("ann", R"({"medals": "3"})");
    server->answer();
    auto object = JSONNode::parse(server->object);
    EXPECT_EQ(object["medals"].value(), "3") << "as another device has set it";
    EXPECT_EQ(object["goldenTicket"].value(), "true");
}

}
