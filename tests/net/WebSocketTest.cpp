/*
 * Runs the socket scriptlet against a local server process and checks the order of messages,
 * reconnecting, the limit on length and the ways a connection ends. SetUp connects and collects
 * messages and close codes in two lists. The tests then send texts, some of which make the server
 * close or fall silent, and poll the lists through until(), which steps the game and sleeps so
 * that the other process gets real time to answer.
 */
#include "engine/device/Device.h"
#include "net/spare/WebSocketScriptlet.h"
#include "tests/support/ServerProgram.h"
#include "tests/support/TestFolder.h"
#include "tests/support/TestGame.h"

#include <gtest/gtest.h>
#include <unistd.h>

namespace game {

// The other end is scripts/server.py, which sends each text back.
class WebSocketTest : public testing::Test {
protected:
    void SetUp() override {
        Device::facts().online = true;
        socket = SceneNode::create("socket")->add<WebSocketScriptlet>();
        socket->onMessage.add([this](const std::string& message) { heard.push_back(message); });
        socket->onClose.add([this](WebSocketCloseCode code) { closed.push_back(code); });
        socket->connect("ws" + server.url().substr(4) + "/room");
    }
    template<class Condition> void until(Condition isDone) {
        // At least a minute of real time goes by before this gives up, as each round sleeps a
        // millisecond.
        for (int i = 0; i < 60'000 && !isDone(); i++) {
            game.frames(1, 0.002);
            usleep(1'000);
        }
        EXPECT_TRUE(isDone());
    }
    static Options options() {
        Options options = Options::test();
        options.network = true;
        return options;
    }

    // Members go in reverse order, so the game ends before the server it talks to, and the folder
    // goes last.
    TestFolder folder{"socket"};
    ServerProgram server{folder.path};
    TestGame game{options()};
    Ref<WebSocketScriptlet> socket;
    std::vector<std::string> heard;
    std::vector<WebSocketCloseCode> closed;
};

TEST_F(WebSocketTest, textsOfAnyLengthComeBackInTheirOrder) {
    // The lengths 1, 200 and 70000 need the three ways in which a WebSocket frame writes its
    // length: 7, 16 and 64 bits. The last text has letters of two bytes each.
    std::vector<std::string> texts{"a", std::string(200, 'b'), std::string(70'000, 'c'), "последний"};
    socket->send("before the connection", 1);
    // The number is the handle for tryCancel(). A message that still waits can be taken back once,
    // so the second try finds nothing, and five texts come back instead of six.
    socket->send("never mind", 2);
    EXPECT_TRUE(socket->tryCancel(2));
    EXPECT_FALSE(socket->tryCancel(2));
    for (auto& text : texts) socket->send(text, 0);
    until([&] { return heard.size() == 5; });
    EXPECT_EQ(heard[0], "before the connection");
    EXPECT_TRUE(std::equal(texts.begin(), texts.end(), heard.begin() + 1));
}

TEST_F(WebSocketTest, aBrokenOneConnectsAgainAndAClosedOneDoesNot) {
    until([&] { return socket->isConnected(); });
    socket->send("close 1001", 0);
    // Waits for the code and for a connection, since the socket has to come back without another
    // call of connect().
    until([&] { return closed.size() == 1 && socket->isConnected(); });
    EXPECT_EQ(closed[0], WebSocketCloseCode::Away);
    socket->send("close 4000", 0);
    until([&] { return closed.size() == 2 && socket->isConnected(); });
    // 4000 lies in the range that the protocol leaves to applications, and is expected to be
    // reported as Undefined.
    EXPECT_EQ(closed[1], WebSocketCloseCode::Undefined);
    socket->disconnect();
    until([&] { return closed.size() == 3; });
    EXPECT_EQ(closed[2], WebSocketCloseCode::Normal);
    // Gives a planned attempt more than a minute of game time to show itself.
    game.seconds(70);
    EXPECT_FALSE(socket->isReconnecting());
}

TEST_F(WebSocketTest, nothingOfAMessageThatIsTooLongIsDelivered) {
    socket->send(std::string(2'000'000, '\x01'), 0); // each byte could begin a message
    until([&] { return !closed.empty() && socket->isConnected(); });
    EXPECT_EQ(closed[0], WebSocketCloseCode::TooBig);
    EXPECT_EQ(heard.size(), 0u);
}

TEST_F(WebSocketTest, aClosedOneEndsAlsoWhenTheServerDoesNotAnswer) {
    until([&] { return socket->isConnected(); });
    socket->send("silence", 0);
    // Lets the text leave before the connection is ended from this side.
    game.frames(10);
    socket->disconnect();
    until([&] { return !closed.empty(); });
    EXPECT_EQ(closed[0], WebSocketCloseCode::Normal);
}

}
