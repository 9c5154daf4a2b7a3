/*
 * Matches an incoming event against the values that trackingEvent requires, compared as text, and
 * calls tryStart() once none differs; an empty list lets every event through.
 */
#include "dialogue/database/NotScriptletTrigger.h"

namespace game {

void NotScriptletTrigger::processEvent(const GameEventsArgs& gameEventArgs) {
    for (auto& required : trackingEvent.args) {
        const Value& value = gameEventArgs.getArg(required.argName());
        bool isWritten =
            value.is<std::string>() || value.is<bool>() || value.is<int64_t>() || value.is<double>();
        if (!isWritten || value.to<std::string>() != required.argValue) return;
    }
    tryStart();
}

}
