// What conversations do, step by step. Kept only while somebody watches a line that may hang.
#pragma once

#include "engine/base/Event.h"

namespace game {

class ConversationTrace {
public:
    static void log(const std::string& message) { logged.raise(message); }
    static inline Event<std::string> logged;
};

}
