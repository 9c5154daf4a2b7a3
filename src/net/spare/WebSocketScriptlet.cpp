/*
 * Keeps one WebSocket alive as a steplet: it connects, drives the socket each frame until onClose
 * sets closed_, then waits and tries again until a Normal close ends it. The socket's events are
 * passed on to the scriptlet's own.
 */
#include "net/spare/WebSocketScriptlet.h"

#include "engine/base/Describe.h"
#include "engine/device/Device.h"
#include "engine/scene/Time.h"
#include "net/BaseServerApi.h"

namespace game {

DESCRIBE(WebSocketScriptlet) {
    d.base<Scriptlet>();
    d.field("reconnectTimeouts", &WebSocketScriptlet::reconnectTimeouts);
}

void WebSocketScriptlet::connect(const std::string& url) {
    if (!work_.isRunning()) work_ = startSteplet(keepConnected(url));
}

Steplet WebSocketScriptlet::keepConnected(std::string url) {
    socket_ = std::make_unique<WebSocket>(url);
    size_t attempt = 0;
    socket_->onOpen.add({this, [&, this] {
                             attempt = 0;
                             onOpen.raise();
                         }});
    socket_->onMessage.add({this, [this](const std::string& message) { onMessage.raise(message); }});
    socket_->onError.add({this, [this](const std::string& error) { onError.raise(error); }});
    socket_->onClose.add({this, [this](WebSocketCloseCode code) { closed_ = code; }});
    for (;;) {
        for (; !Device::online(); attempt = 0) co_yield nullptr;
        // Counted from the start of the attempt, so a connection that outlasted its pause is
        // renewed at once. With three pauses the fourth try takes the third again; the list
        // mustn't be empty.
        double next = Time::real() + reconnectTimeouts.at(std::min(attempt++, reconnectTimeouts.size() - 1));
        // Cleared first, as the loop below runs until it is set.
        closed_.reset();
        socket_->connect(BaseServerApi::headersFor(url));
        while (!closed_) {
            socket_->dispatchMessageQueue();
            co_yield nullptr;
        }
        onClose.raise(*closed_);
        if (closed_ == WebSocketCloseCode::Normal) co_return;
        while (Time::real() < next) co_yield nullptr;
    }
}

}
