// The game event that a quest or a conversation waits for, with the values that it must carry.
#pragma once

#include "core/game.h"
#include "core/json/JSONNode.h"
#include "engine/base/Type.h"

namespace game {

struct RequiredEventArgs {
    static constexpr const char *argTypeName = "ArgType", *argValueName = "ArgValue";

    std::string argType, argValue;
    std::string argName() const; // as the event has it
    static void describe(Describe<RequiredEventArgs>&);
};

// Events and their arguments go by their own names, "Level.Won" and "lvlId". Some have another word in what is stored:
// "RESOURCE_EVENT" and "AMOUNT".
struct RequiredEventDataNode {
    static constexpr const char *eventTypeName = "EventType", *eventArgsName = "EventArgs";
    static constexpr const char* none = "NONE";

    std::string eventType = "QUEST_STATE_EVENT";
    std::vector<RequiredEventArgs> args;
    std::string eventName() const; // empty for none

    JSONNode toJson() const;
    void fromJson(const JSONNode& node); // leaves out arguments without a name or a value
    static JSONNode argsToJson(const std::vector<RequiredEventArgs>& args);
    static std::vector<RequiredEventArgs> argsFromJson(const JSONNode& list);
    static void describe(Describe<RequiredEventDataNode>&);
};

}
