// The game event that a quest or a conversation waits for, with the values that it must carry.
#pragma once

#include "core/game.h"
#include "core/json/JSONNode.h"
#include "engine/base/Type.h"

namespace game {

// The names are stored.
enum class EventTypesEnum {
    BUSINESS_EVENT,
    DESIGN_EVENT,
    PROGRESSION_EVENT,
    RESOURCE_EVENT,
    DELAYED_EVENT,
    TOOLTIP_EVENT,
    QUEST_STATE_EVENT,
    ISO_ACTION_EVENT,
    SCENE_INITIALIZED_EVENT,
    NONE,
};
enum class EventArgsEnum {
    SUB_CATEGORY,
    RESULT,
    DELAYED_ID,
    FLOW_TYPE,
    RESOURCE_CURRENCY,
    AMOUNT,
    ITEM_TYPE,
    ITEM_ID,
    MOD_NAME,
    TRACK_PRICELESS,
    TRACK_EMPTY,
    QUEST_NAME,
    CATEGORY,
    ISO_ACTION_EVENT_TYPE,
    QUEST_ACTION_TYPE,
    ARG_1,
};

struct RequiredEventArgs {
    static constexpr const char *argTypeName = "ArgType", *argValueName = "ArgValue";

    EventArgsEnum argType = EventArgsEnum::SUB_CATEGORY;
    std::string argValue;
    static void describe(Describe<RequiredEventArgs>&);
};

struct RequiredEventDataNode {
    static constexpr const char *eventTypeName = "EventType", *eventArgsName = "EventArgs";

    EventTypesEnum eventType = EventTypesEnum::QUEST_STATE_EVENT;
    std::vector<RequiredEventArgs> args;

    JSONNode toJson() const;
    void fromJson(const JSONNode& node); // leaves out arguments that it can't read
    static JSONNode argsToJson(const std::vector<RequiredEventArgs>& args);
    static std::vector<RequiredEventArgs> argsFromJson(const JSONNode& list);
    static void describe(Describe<RequiredEventDataNode>&);
};

}
