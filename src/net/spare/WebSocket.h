// A web socket for texts (RFC 6455), on the main thread:
//
//   WebSocket socket("wss://chat.example/room");
//   socket.onMessage.add({this, &Chat::onMessage});
//   socket.connect();
//   … socket.dispatchMessageQueue();      each frame: moves it on, and delivers what has come
//
// One message is written at a time; the others wait and can be taken back. WebSocketScriptlet keeps one alive.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/base/OrderedMap.h"
#include "engine/libs/WebStream.h"

namespace game {

enum class WebSocketState { Connecting, Open, Closing, Closed };

enum class WebSocketCloseCode {
    NotSet = 0,
    Normal = 1000,
    Away,
    ProtocolError,
    UnsupportedData,
    Undefined, // also every number that isn't here
    NoStatus,
    Abnormal, // the connection broke
    InvalidData,
    PolicyViolation,
    TooBig,
    MandatoryExtension,
    ServerError,
    TlsHandshakeFailure = 1015,
};

class WebSocket {
public:
    using Headers = OrderedMap<std::string, std::string>;

    static constexpr double keepAliveInterval = 15;   // seconds between two signs of life
    static constexpr double closingPatience = 5;      // seconds for the server to agree that it is over
    static constexpr size_t longestMessage = 1 << 20; // a longer one ends the connection

    explicit WebSocket(const std::string& url); // throws for all but ws:// and wss://

    Event<> onOpen;
    Event<std::string> onMessage;
    Event<std::string> onError;
    Event<WebSocketCloseCode> onClose; // once for each connect()

    WebSocketState state() const { return state_; }
    void connect(const Headers& headers = {}); // again, too, once it is closed
    void sendText(const std::string& message, int id);
    bool tryCancel(int id); // the oldest waiting message of this id; false when there is none
    void dispatchMessageQueue();
    void close(WebSocketCloseCode code = WebSocketCloseCode::Normal); // nothing more is delivered

private:
    enum class Kind : uint8_t { Continuation, Text, Binary, Close = 8, Ping, Pong };
    struct Waiting {
        int id;
        std::string message;
    };

    void shakeHands();
    void readHandshake();
    bool readFrame(); // false: there is no whole one
    void onFrame(Kind kind, bool isLast, const std::string& data);
    void write(Kind kind, std::string_view data);
    void flush();
    void end(WebSocketCloseCode code, const std::string& error = {});

    std::string url_, path_, host_, key_;
    Headers headers_;
    WebSocketState state_ = WebSocketState::Closed;
    std::unique_ptr<engine::WebStream> stream_;
    std::string incoming_, outgoing_, message_;
    std::deque<Waiting> waiting_;
    double lastSign_ = 0, closedAt_ = 0;
    WebSocketCloseCode closedWith_ = WebSocketCloseCode::NotSet; // by this end
};

}
