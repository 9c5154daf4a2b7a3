// Keeps a web socket open: after a break it connects again, with growing pauses, until it is closed by one of its ends.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "net/spare/WebSocket.h"

namespace game {

class WebSocketScriptlet : public Scriptlet {
public:
    std::vector<int> reconnectTimeouts{2,  4,  8,
                                       16, 32, 64}; // seconds between two attempts; the last one stays

    Event<> onOpen;
    Event<std::string> onMessage;
    Event<WebSocketCloseCode> onClose;
    Event<std::string> onError;

    void connect(const std::string& url); // nothing while it is connected, or on the way
    void send(const std::string& message, int id) {
        if (socket_) socket_->sendText(message, id);
    }
    bool tryCancel(int id) { return socket_ && socket_->tryCancel(id); }
    void disconnect() {
        if (socket_) socket_->close();
    }
    bool isConnected() const { return socket_ && socket_->state() == WebSocketState::Open; }
    bool isReconnecting() const { return work_.isRunning() && !isConnected(); }

    static void describe(Describe<WebSocketScriptlet>&);

private:
    Steplet keepConnected(std::string url);

    std::unique_ptr<WebSocket> socket_;
    std::optional<WebSocketCloseCode> closed_;
    Steplet work_;
};

}
