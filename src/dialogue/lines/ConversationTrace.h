#pragma once

#include "engine/base/Event.h"

namespace game {

// What conversations do, step by step. Kept only while somebody watches a line that may hang.
class ConversationTrace {
public:
    static void log(const std::string& message) { logged.raise(message); }
    static inline Event<std::string> logged;
};

}
