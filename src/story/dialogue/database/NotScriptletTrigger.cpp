/*
 * Starts its trigger when a game event carries the argument values that trackingEvent requires.
 * The required argument types are turned into argument names through a table, and the first
 * mismatch ends the check.
 */
#include "story/dialogue/database/NotScriptletTrigger.h"

namespace game {

namespace {

// In the order of the enums.
constexpr const char* eventNames[] = {"BusinessEvent",   "DesignEvent",    "ProgressionEvent",
                                      "ResourceEvent",   "DelayedEvent",   "TooltipEvent",
                                      "QuestStateEvent", "IsoActionEvent", "SceneInitializedEvent"};
// The enum's value is the place in this table, so a new EventArgsEnum value needs its name at the
// same place: AMOUNT is 5 and gives "amount".
constexpr const char* argNames[] = {"SubCategory",      "Result",
                                    "delayedId",        "flowType",
                                    "resourceCurrency", "amount",
                                    "itemType",         "itemId",
                                    "modName",          "trackPriceLess",
                                    "trackEmpty",       "questName",
                                    "Category",         "IsoActionEventType",
                                    "QuestActionType",  "arg1"};

// A place outside the table gives an empty string: EventTypesEnum::NONE is 9, while eventNames
// ends at 8.
template<size_t count> std::string nameAt(const char* const (&names)[count], int place) {
    return place >= 0 && place < int(count) ? names[place] : "";
}

}

std::string NotScriptletTrigger::eventTypesEnumToString(EventTypesEnum type) {
    return nameAt(eventNames, int(type));
}
std::string NotScriptletTrigger::argTypesEnumToString(EventArgsEnum type) {
    return nameAt(argNames, int(type));
}

// With no required arguments the loop is skipped and the event goes straight to tryStart.
void NotScriptletTrigger::processEvent(const GameEventsArgs& gameEventArgs) {
    for (auto& required : trackingEvent.args) {
        auto* value = gameEventArgs.getArg(argTypesEnumToString(required.argType)).peek<std::string>();
        if (!value || *value != required.argValue) return;
    }
    tryStart();
}

}
