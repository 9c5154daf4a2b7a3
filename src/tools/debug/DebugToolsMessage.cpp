/*
 * Shows a text, and calls back when it is closed.
 */
#include "tools/debug/DebugToolsMessage.h"

namespace game {

DESCRIBE(DebugToolsMessage) {
    d.base<BaseDebugComponent>();
    d.field("messageText", &DebugToolsMessage::messageText);
    d.call("Close", &DebugToolsMessage::close);
}

void DebugToolsMessage::show(const std::string& text, Action<> closed) {
    closeCallback_ = std::move(closed);
    if (messageText) messageText->text = text;
    node()->setActive(true);
}

void DebugToolsMessage::close() {
    if (messageText) messageText->text = "";
    node()->setActive(false);
    // The callback is taken out before it is called, so it may show() the next message without
    // losing that one's callback.
    std::exchange(closeCallback_, {})();
}

}
