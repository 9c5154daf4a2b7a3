/*
 * Checks how the game logs in, sends authorized calls, and deals with refusals, lost connections
 * and broken answers. The fixture puts a function in place of the network; it records each request
 * and answers with login or other, which the tests change between frames to play a server whose
 * state changes. Calls wait for the session, so a test usually logs in, moves the game's time on,
 * and then looks at the recorded requests and the last answer. Some tests use NetworkRequest
 * directly, and one of them talks to real local servers.
 */
#include "core/log/DebugModel.h"
#include "core/ports/IUserDataReloader.h"
#include "core/registry/ComponentProvider.h"
#include "engine/base/Log.h"
#include "engine/libs/Web.h"
#include "engine/scene/Time.h"
#include "net/AsyncServerRequest.h"
#include "net/CommonAuthorizationServerApi.h"
#include "net/CommonAuthorizedServerApi.h"
#include "net/FMServerApiManager.h"
#include "net/IPlayerProgressProviderServerApi.h"
#include "net/ISocialRequestModelProviderServerApi.h"
#include "net/IUserDataSyncServerApi.h"
#include "tests/support/TestGame.h"
#include "tests/support/WebServer.h"

#include <gtest/gtest.h>

namespace game {

// The requests go to a function in place of the network.
class GameServerApiTest : public testing::Test {
protected:
    // What is kept of a request as it was sent. The token is the whole Authorization header, with
    // "Bearer " in front, and is empty if there was none.
    struct Asked {
        std::string method, url, data, token;
    };
    void SetUp() override {
        // The two answers are read when a request arrives and not when this is set, so a test can
        // change them at any time for the requests to come.
        Web::answer([this](const WebRequest& request) {
            asked.push_back(
                {request.method(), request.url(), request.sentText(), request.sentHeader("Authorization")});
            return request.url().ends_with("/auth") ? login : other;
        });
        session->loginSuccessCompletedEvent().add([this] { ++logins; });
        session->loginFailedCompletedEvent.add(
            [this](const ServerApiError& error) { failure = error.description; });
    }
    // Puts the outcome into answer, either the JSON or the error as "type|description". Nothing
    // clears it between calls, so an older outcome stays until a new one arrives. A timeout of 0
    // sets no limit.
    void call(double timeout = 0) {
        api->sendAuthorizedRequest(
            "/thing", RequestType::PUT,
            {[this](const JSONNode& json) { answer = json.toString(); },
             [this](const ServerApiError& error) { answer = error.type + "|" + error.description; }},
            "[1]", timeout);
    }

    // Declared first, so the game exists before the session and the api are made, and goes after
    // them, since members are destroyed in reverse order.
    TestGame game;
    std::shared_ptr<CommonAuthorizationServerApi> session =
        std::make_shared<CommonAuthorizationServerApi>("http://game", "phone-7");
    std::shared_ptr<CommonAuthorizedServerApi> api =
        std::make_shared<CommonAuthorizedServerApi>("http://game", session);
    WebAnswer login{200, R"({"token": "secret", "userId": 5})"}, other{200, "{}"};
    std::vector<Asked> asked;
    std::string answer, failure;
    int logins = 0;
};

TEST_F(GameServerApiTest, aCallWaitsForTheLogInAndCarriesItsToken) {
    call();
    game.seconds(1);
    // Without a log-in the call is held back for the whole second, and nothing reaches the server.
    EXPECT_TRUE(asked.empty());
    session->login(false);
    // A second log-in while the first is under way sends nothing more: the two requests counted
    // below are one log-in and the call.
    session->login(false);
    while (!logins) game.frames(1);
    game.seconds(0.15);
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_NE(asked[0].data.find("phone-7"), std::string::npos);
    EXPECT_EQ(asked[1].url, "http://game/thing");
    // A PUT travels as a POST that names the real method in its form data. The brackets of [1] are
    // escaped there as %5B and %5D.
    EXPECT_EQ(asked[1].method, "POST");
    EXPECT_EQ(asked[1].data, "_method=put&data=%5B1%5D");
    EXPECT_EQ(asked[1].token, "Bearer secret");
    EXPECT_EQ(answer, "{}");
    // The server gave the id as a number, and the session hands it out as text.
    EXPECT_EQ(session->userId(), "5");
}

TEST_F(GameServerApiTest, friendsAndLettersAreNamedInTheAddress) {
    FMServerApiManager server("http://game", "phone-7");
    server.getServerApi<IAuthorizationServerApi>()->login(false);
    game.frames(5);
    // Drops the log-in, so that the list below begins with the first call.
    asked.clear();
    auto progress = server.getServerApi<IPlayerProgressProviderServerApi>();
    // The second id has an ampersand, which must arrive as %26; unescaped it would end the
    // parameter and begin another.
    progress->loadPlayerProgress({"greta", "a&b"}, {});
    progress->loadPlayerTopOnLevel({"greta"}, "buoys/1", 3, {});
    progress->loadPlayerProgress(std::vector<std::string>(5'000, "somebody"), {});
    auto letters = server.getServerApi<ISocialRequestModelProviderServerApi>();
    letters->getAllSocialRequests({});
    letters->createSocialRequests("[]", {});
    letters->removeSocialRequests({12, 40}, {});
    letters->removeSocialRequests({}, {});
    server.getServerApi<IUserDataSyncServerApi>()->syncAllUserData("{}", {});
    game.frames(5);
    std::vector<std::string> requests;
    for (auto& one : asked) requests.push_back(one.url.substr(11) + " " + one.data);
    EXPECT_EQ(requests, (std::vector<std::string>{
                            "/mobile/progress?id=greta&id=a%26b ",
                            "/mobile/progress/top?level=buoys%2F1&limit=3&id=greta ",
                            "/mobile/progress? ", // of all friends: no server reads so long an address
                            "/mobile/request ",
                            "/mobile/user-requests _method=post&data=%5B%5D",
                            "/mobile/user-requests?id=12&id=40 _method=delete",
                            "/mobile/user-requests _method=delete",
                            "/mobile/sync _method=put&data=%7B%7D",
                        }));
}

TEST_F(GameServerApiTest, theTokenGoesNowhereElse) {
    std::string log;
    auto listener = Action<std::string, std::string, Log::Level>(
        [&](const std::string& text, const std::string&, Log::Level) { log += text; });
    Log::received.add(listener);
    DebugModel::enableVexelLogs = true;
    session->login(false);
    game.frames(5);
    // The same open session but another host: the request is sent, only without the token.
    auto elsewhere = std::make_shared<CommonAuthorizedServerApi>("http://shop", session);
    elsewhere->sendAuthorizedRequest("/thing", RequestType::GET, {});
    game.frames(5);
    // Switch and listener are reset before the first ASSERT, which would leave the test at once.
    // The switch is global, and the listener refers to a local string.
    DebugModel::enableVexelLogs = false;
    Log::received.remove(listener);
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_EQ(asked[1].method, "GET");
    EXPECT_EQ(asked[1].token, "");
    EXPECT_NE(log.find("Login Success"), std::string::npos);
    EXPECT_EQ(log.find("secret"), std::string::npos) << log;
}

TEST_F(GameServerApiTest, theLogTellsOfACallButNotWhatWasSaid) {
    std::string log;
    auto listener = Action<std::string, std::string, Log::Level>(
        [&](const std::string& text, const std::string&, Log::Level level) {
            // Applies to both rounds, so even an answer of 503 mustn't be logged as an error.
            EXPECT_NE(level, Log::Level::Error) << text;
            log += text + "\n";
        });
    Log::received.add(listener);
    DebugModel::enableVexelLogs = DebugModel::logNetworkErrors = true;
    session->login(false);
    // A success and a failure, as either could log the body. The body has 24 characters, which is
    // the size the log has to name, while neither the text sent nor the text received may turn up
    // in it.
    for (int status : {200, 503}) {
        other = {status, R"({"letter": "Dear Marie"})"};
        api->sendAuthorizedRequest("/thing", RequestType::PUT, {}, R"(["Dear Marie"])");
        game.seconds(1);
        EXPECT_NE(log.find("http://game/thing answer: " + std::to_string(status) + ", 24 bytes"), log.npos)
            << log;
    }
    DebugModel::enableVexelLogs = DebugModel::logNetworkErrors = false;
    Log::received.remove(listener);
    EXPECT_EQ(log.find("Marie"), log.npos) << log;
}

TEST_F(GameServerApiTest, whoIsRefusedAsksLessAndLessOften) {
    session->login(false);
    game.frames(5);
    // The log-in keeps working while the call itself is refused, so each new token is turned down
    // again.
    other.status = 401;
    call();
    game.seconds(600);
    auto isCall = [](const Asked& one) { return one.url.ends_with("/thing"); };
    // At a steady pace of one try in ten seconds, 600 seconds would bring about 60 calls. At most
    // 16 means that the pauses have to grow.
    EXPECT_LE(std::ranges::count_if(asked, isCall), 16);
    // The refusals aren't reported to the caller; the call is still waiting.
    EXPECT_EQ(answer, "");
    other.status = 200;
    // The pauses may not grow without end: once the server accepts again, the next try has to come
    // within 61 seconds.
    game.seconds(61);
    EXPECT_EQ(answer, "{}");
}

TEST_F(GameServerApiTest, withoutAConnectionItTriesAgain) {
    // Status 0 stands for no answer at all, and the session reports it as a network error.
    login.status = 0;
    session->login(false);
    game.seconds(25);
    // Three requests in 25 seconds fit tries at about 0, 10 and 20 seconds. The next one falls
    // into the 10 seconds below, when the server is back.
    EXPECT_EQ(asked.size(), 3u);
    EXPECT_EQ(failure, "network error");
    EXPECT_EQ(session->currentSessionState(), SessionState::Closed);
    login.status = 200;
    game.seconds(10);
    EXPECT_EQ(session->currentSessionState(), SessionState::Opened);
}

TEST_F(GameServerApiTest, howeverManyCallsWaitAServerInTroubleIsAskedEveryTenSeconds) {
    login.status = 503;
    session->login(false);
    // The calls start 27 seconds apart, so they join at different points of a ten-second pause. If
    // each of them set off log-ins of its own, the count in the minute below would grow with their
    // number.
    for (int i = 0; i < 20; i++) {
        call();
        game.seconds(27);
    }
    asked.clear();
    game.seconds(60);
    // About six tries in 60 seconds, with one more or less for where the minute begins.
    EXPECT_LE(asked.size(), 7u);
    EXPECT_GE(asked.size(), 5u);
}

TEST_F(GameServerApiTest, anAnswerThatWasCutOffIsNone) {
    // Cut after a complete field, within a string, and before the first character. The first is
    // the tricky one: a reader content with half an answer would find mergeRequired in it and
    // decide on a merge.
    for (const char* cut : {R"({"mergeRequired": true, "deviceUserRank": 3)", R"({"token": "sec)", ""}) {
        asked.clear();
        login.body = cut;
        session->login(false);
        // Just over the ten seconds between two tries, so the second request is in the list.
        game.seconds(10.5);
        EXPECT_GE(asked.size(), 2u) << "it asks again later";
        for (auto& one : asked)
            EXPECT_EQ(one.data.find("mergeDirection"), std::string::npos) << "nothing was decided";
        EXPECT_EQ(logins, 0);
    }
}

TEST_F(GameServerApiTest, whatWasMeantForOnePlayerIsntSentForAnother) {
    session->login(false);
    game.seconds(21);
    other.status = 401;
    // The refused call leads to a new log-in, and this one is for user 6, while the call was made
    // for user 5. It must fail then and not go out under the new token. The error has no type,
    // hence the bar at the start of the text.
    login.body = R"({"token": "b", "userId": 6})";
    call();
    game.frames(3);
    other.status = 200;
    game.seconds(2);
    EXPECT_EQ(answer, "|not auth");
}

TEST_F(GameServerApiTest, aRefusedLogInIsntRepeated) {
    // An answer that arrives whole but has no token is final. Over the same 25 seconds a lost
    // connection brings three requests, and this only one.
    login.body = R"({"userId": 5})";
    session->login(false);
    game.seconds(25);
    EXPECT_EQ(asked.size(), 1u);
    EXPECT_EQ(failure, "answerJson has not token field");
}

TEST_F(GameServerApiTest, anOldTokenIsRenewedUnseen) {
    session->login(false);
    game.seconds(21);
    other.status = 401;
    // There is no userId here, so nothing says that the player has changed, and the call may be
    // repeated with the new token.
    login.body = R"({"token": "fresh"})";
    call();
    game.frames(3);
    other.status = 200;
    game.seconds(2);
    EXPECT_EQ(answer, "{}");
    EXPECT_EQ(asked.back().token, "Bearer fresh");
    // The log-in, the refused call, the second log-in and the repeated call. The caller has seen
    // only the final answer.
    EXPECT_EQ(asked.size(), 4u);

    other.status = 401; // of a ping
    login.body = R"({"token": "newest"})";
    // The test makes no call in this minute, so it is the session's own ping that is refused and
    // brings the new token. The session must be open again at the end.
    game.seconds(60);
    other.status = 200;
    EXPECT_EQ(session->currentSessionState(), SessionState::Opened);
    call();
    game.frames(3);
    EXPECT_EQ(asked.back().token, "Bearer newest");
}

TEST_F(GameServerApiTest, aCallWithATimeLimitGivesUp) {
    call(15);
    // Together with the 0.3 seconds below this goes from just before the limit of 15 seconds to
    // just after it. Waiting for a log-in counts towards the limit, as nobody has logged in.
    game.seconds(14.9);
    EXPECT_EQ(answer, "");
    game.seconds(0.3);
    EXPECT_EQ(answer, "timeout|wait timeout exceeded");
    // Without a limit the call outlasts the wait, and its answer replaces the timeout error of the
    // first one.
    call(0);
    game.seconds(50);
    EXPECT_EQ(answer, "{}") << "it asked for a log-in meanwhile";
}

TEST_F(GameServerApiTest, everyFailureHasItsError) {
    session->login(false);
    game.frames(5);
    struct {
        int status;
        const char *body, *answer;
    } cases[] = {
        {200, R"({"error": null, "a": 1})", R"({"a":"1"})"},
        {200, R"({"error": {"type": "T", "description": "D"}})", "T|D"},
        {200, "", "|answer is null or empty string"},
        {200, "gateway", "|answer is not json"},
        {418, "", "|I'm a teapot"},
        {503, "x", "|network error"},
    };
    for (auto& c : cases) {
        other = {c.status, c.body};
        call();
        game.frames(4);
        EXPECT_EQ(answer, c.answer) << c.status << c.body;
    }
}

TEST_F(GameServerApiTest, theProgressOfTheAccountComesBeforeTheSessionOpens) {
    // Stands in for the part that replaces the player's data. It answers choose() at once, with
    // true only for Joins, but keeps the callbacks of reload(), so the test decides when and how a
    // reload ends.
    struct Reloader : IUserDataReloader {
        std::vector<Action<bool>> asked;
        void sendAll(Action<bool>) override { ADD_FAILURE() << "the device has no account"; }
        void choose(ServerProgress progress, bool, Action<bool> done) override {
            done(progress == ServerProgress::Joins);
        }
        void reload(const std::string&, Action<bool> done) override { asked.push_back(done); }
    };
    auto reloader = std::make_shared<Reloader>();
    ComponentProvider::registerComponent<IUserDataReloader>(reloader);
    // The first answer demands a merge. The body is changed two frames later, after this one has
    // been used, so that the second log-in gets a plain token and doesn't demand another merge.
    login.body = R"({"mergeRequired": true, "deviceUserRank": 5, "serverUserRank": 3, "token": "a"})";
    session->login(false);
    game.frames(2);
    login.body = R"({"token": "a"})";
    game.frames(4);
    ASSERT_EQ(asked.size(), 2u);
    EXPECT_NE(asked[1].data.find("use_server"), std::string::npos);
    ASSERT_EQ(reloader->asked.size(), 1u);
    // The token is there, but the session doesn't open before the reload has reported success.
    EXPECT_EQ(session->currentSessionState(), SessionState::WaitingForSync);
    // A failed reload doesn't open the session either; a new one is asked for about ten seconds
    // later. Only its success opens it, and the log-in is reported once in all.
    reloader->asked[0](false);
    game.seconds(10.5);
    ASSERT_EQ(reloader->asked.size(), 2u) << "tries again";
    reloader->asked[1](true);
    EXPECT_EQ(session->currentSessionState(), SessionState::Opened);
    EXPECT_EQ(logins, 1);
}

TEST_F(GameServerApiTest, aRoutineCanWaitForACall) {
    AsyncServerRequest request([&](ServerApiCallbacks callbacks) {
        api->sendAuthorizedRequest("/thing", RequestType::GET, callbacks);
    });
    // True because nobody has logged in yet, so the call can't have been answered.
    EXPECT_TRUE(request.keepWaiting());
    session->login(false);
    game.seconds(1);
    EXPECT_FALSE(request.keepWaiting());
    EXPECT_FALSE(request.hasError());

    // Here the error is a plain string and not an object with type and description; the string
    // becomes the description.
    other = {400, R"({"error": "too late"})"};
    AsyncServerRequest refused([&](ServerApiCallbacks callbacks) {
        api->sendAuthorizedRequest("/thing", RequestType::GET, callbacks);
    });
    game.frames(4);
    EXPECT_TRUE(refused.hasError());
    EXPECT_EQ(refused.error().description, "too late");
}

TEST(NetworkRequestTest, aLongAnswerArrivesWhole) {
    TestGame game;
    // The return type has to be written out, since a lambda can't deduce one from a list in
    // braces.
    Web::answer([](const WebRequest&) -> WebAnswer { return {.body = std::string(3'000'000, 'x')}; });
    NetworkResponse answer;
    NetworkRequest().send("any", "POST", {}, [&](const NetworkResponse& response) { answer = response; });
    game.frames(4);
    EXPECT_EQ(answer.answer.size(), 3'000'000u) << answer.error;
}

// Over the real network of this machine.
TEST(NetworkRequestTest, aSilentServerIsGivenUpButASlowOneIsNot) {
    WebServer silent([](const WebServer::Request&) { return ""; });
    WebServer slow([](const WebServer::Request&) {
        std::this_thread::sleep_for(std::chrono::milliseconds(300));
        return WebServer::answer(200, "late");
    });
    Options options = Options::test();
    // Lets requests out to the two local servers; the function that the fixture sets isn't used
    // here.
    options.network = true;
    TestGame game(options);
    std::optional<NetworkResponse> given, late;
    NetworkRequest().send(slow.url(), "GET", {}, [&](const NetworkResponse& response) { late = response; });
    while (!late) {
        // Tiny frames with a sleep of a millisecond between them, so the game's time doesn't run
        // far ahead of the 300 milliseconds that the server takes.
        game.frames(1, 0.001);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    EXPECT_EQ(late->answer, "late");
    NetworkRequest().send(silent.url(), "POST", {},
                          [&](const NetworkResponse& response) { given = response; });
    double start = Time::real();
    while (!given) game.frames(1);
    // Giving up is reported through the same callback, with code 0, after about 20 seconds.
    EXPECT_EQ(given->responseCode, 0);
    EXPECT_NEAR(Time::real() - start, 20, 0.5);
}

TEST_F(GameServerApiTest, aFailedRequestCanBeSentAgainAsItWas) {
    std::vector<int> codes;
    other = {503, "sorry"};
    NetworkRequest request({{"Accept", "application/json"}});
    request.send(
        "http://game/thing", "PUT", {{"data", "[1]"}},
        [&](const NetworkResponse& response) {
            codes.push_back(response.responseCode);
            // Changed before retry(), so the second request succeeds. The size check lets only the
            // first answer cause a retry; without it each answer would bring another request.
            other = {200, "{}"};
            if (codes.size() == 1) request.retry();
        },
        true);
    game.frames(10);
    EXPECT_EQ(codes, (std::vector<int>{503, 200}));
    ASSERT_EQ(asked.size(), 2u);
    // retry() was given nothing, so method and data must come from what the request kept of the
    // first send.
    EXPECT_EQ(asked[1].method, "PUT");
    EXPECT_EQ(asked[1].data, asked[0].data);
}

}
