/*
 * Translates between the words in stored data and the names that events use, and reads and writes
 * the requirement as JSON. eventType and argType keep the stored word, and only eventName() and
 * argName() translate it, so writing gives back the words that were read. Names without a
 * translation pass through unchanged.
 */
#include "dialogue/database/RequiredEventDataNode.h"

#include "engine/base/Describe.h"

namespace game {

DESCRIBE(RequiredEventArgs) {
    d.field("argType", &RequiredEventArgs::argType);
    d.field("argValue", &RequiredEventArgs::argValue);
}
DESCRIBE(RequiredEventDataNode) {
    d.field("eventType", &RequiredEventDataNode::eventType);
    d.field("args", &RequiredEventDataNode::args);
}

namespace {

using Words = std::map<std::string, std::string>;

// Only events whose stored word differs need a row. "NONE" maps to an empty name, which stands for
// no event.
const Words storedEvents{
    {"BUSINESS_EVENT", "BusinessEvent"},
    {"DESIGN_EVENT", "DesignEvent"},
    {"PROGRESSION_EVENT", "ProgressionEvent"},
    {"RESOURCE_EVENT", "ResourceEvent"},
    {"DELAYED_EVENT", "DelayedEvent"},
    {"TOOLTIP_EVENT", "TooltipEvent"},
    {"QUEST_STATE_EVENT", "QuestStateEvent"},
    {"ISO_ACTION_EVENT", "IsoActionEvent"},
    {"SCENE_INITIALIZED_EVENT", "SceneInitializedEvent"},
    {RequiredEventDataNode::none, ""},
};
// The right-hand names are used to look up values in an event, so their mixed capitals matter:
// "CATEGORY" is "Category", but "AMOUNT" is "amount".
const Words storedArgs{
    {"SUB_CATEGORY", "SubCategory"},
    {"RESULT", "Result"},
    {"DELAYED_ID", "delayedId"},
    {"FLOW_TYPE", "flowType"},
    {"RESOURCE_CURRENCY", "resourceCurrency"},
    {"AMOUNT", "amount"},
    {"ITEM_TYPE", "itemType"},
    {"ITEM_ID", "itemId"},
    {"MOD_NAME", "modName"},
    {"TRACK_PRICELESS", "trackPriceLess"},
    {"TRACK_EMPTY", "trackEmpty"},
    {"QUEST_NAME", "questName"},
    {"CATEGORY", "Category"},
    {"ISO_ACTION_EVENT_TYPE", "IsoActionEventType"},
    {"QUEST_ACTION_TYPE", "QuestActionType"},
    {"ARG_1", "arg1"},
};

// Returns a reference into the table or to the argument itself, so the argument must outlive the
// use; both callers copy the result at once.
const std::string& ownName(const Words& words, const std::string& stored) {
    auto found = words.find(stored);
    return found == words.end() ? stored : found->second;
}

}

std::string RequiredEventArgs::argName() const { return ownName(storedArgs, argType); }
std::string RequiredEventDataNode::eventName() const { return ownName(storedEvents, eventType); }

JSONNode RequiredEventDataNode::toJson() const {
    JSONClass json;
    json[eventTypeName] = eventType;
    json[eventArgsName] = argsToJson(args);
    return json;
}

void RequiredEventDataNode::fromJson(const JSONNode& node) {
    // A missing or empty type leaves the present one, QUEST_STATE_EVENT in a new node. The
    // arguments are replaced in any case, so old ones don't survive a second read.
    if (std::string type = JSONNode(node[eventTypeName]).value(); !type.empty()) eventType = type;
    args = argsFromJson(node[eventArgsName]);
}

JSONNode RequiredEventDataNode::argsToJson(const std::vector<RequiredEventArgs>& args) {
    JSONArray list;
    for (auto& arg : args) {
        JSONClass json;
        json[RequiredEventArgs::argTypeName] = arg.argType;
        json[RequiredEventArgs::argValueName] = arg.argValue;
        list.add(json);
    }
    return list;
}

std::vector<RequiredEventArgs> RequiredEventDataNode::argsFromJson(const JSONNode& list) {
    std::vector<RequiredEventArgs> args;
    for (auto& json : list.childs()) {
        std::string type = JSONNode(json[RequiredEventArgs::argTypeName]).value();
        // The value's key must be there, but its text may be empty: an ArgType of "RESULT" with an
        // empty ArgValue is kept, while the same without ArgValue is dropped.
        if (!type.empty() && json.containsKey(RequiredEventArgs::argValueName))
            args.push_back({type, JSONNode(json[RequiredEventArgs::argValueName]).value()});
    }
    return args;
}

}
