/*
 * Converts a required event and its arguments to JSON and back, with enum values written by name.
 * nameOf and named translate through the names listed in DESCRIBE_ENUM, one by position and the
 * other by search. Names that aren't known are passed over on reading, so the rest of the node
 * still comes through.
 */
#include "story/dialogue/database/RequiredEventDataNode.h"

#include "engine/base/Describe.h"

namespace game {

// The place in this list is taken as the enum's value, so both must keep the same order:
// DELAYED_EVENT is 4 in each.
DESCRIBE_ENUM(EventTypesEnum, BUSINESS_EVENT, DESIGN_EVENT, PROGRESSION_EVENT, RESOURCE_EVENT, DELAYED_EVENT,
              TOOLTIP_EVENT, QUEST_STATE_EVENT, ISO_ACTION_EVENT, SCENE_INITIALIZED_EVENT, NONE);
DESCRIBE_ENUM(EventArgsEnum, SUB_CATEGORY, RESULT, DELAYED_ID, FLOW_TYPE, RESOURCE_CURRENCY, AMOUNT,
              ITEM_TYPE, ITEM_ID, MOD_NAME, TRACK_PRICELESS, TRACK_EMPTY, QUEST_NAME, CATEGORY,
              ISO_ACTION_EVENT_TYPE, QUEST_ACTION_TYPE, ARG_1);

DESCRIBE(RequiredEventArgs) {
    d.field("argType", &RequiredEventArgs::argType);
    d.field("argValue", &RequiredEventArgs::argValue);
}
DESCRIBE(RequiredEventDataNode) {
    d.field("eventType", &RequiredEventDataNode::eventType);
    d.field("args", &RequiredEventDataNode::args);
}

namespace {

// The value is used directly as an index, so it must be one of the described ones.
template<class Enum> const std::string& nameOf(Enum value) {
    return Type::of<Enum>().valueNames()[size_t(value)];
}

// The place of the name becomes the value: "RESULT" stands at 1 and gives EventArgsEnum::RESULT.
// An unknown name gives nullopt.
template<class Enum> std::optional<Enum> named(const std::string& name) {
    auto& names = Type::of<Enum>().valueNames();
    auto found = std::ranges::find(names, name);
    return found == names.end() ? std::nullopt : std::optional(Enum(found - names.begin()));
}

}

JSONNode RequiredEventDataNode::toJson() const {
    JSONClass json;
    json[eventTypeName] = nameOf(eventType);
    json[eventArgsName] = argsToJson(args);
    return json;
}

// An unknown type name leaves eventType as it was, which is QUEST_STATE_EVENT in a fresh node,
// while args are replaced in any case.
void RequiredEventDataNode::fromJson(const JSONNode& node) {
    if (auto type = named<EventTypesEnum>(JSONNode(node[eventTypeName]).value())) eventType = *type;
    args = argsFromJson(node[eventArgsName]);
}

JSONNode RequiredEventDataNode::argsToJson(const std::vector<RequiredEventArgs>& args) {
    JSONArray list;
    for (auto& arg : args) {
        JSONClass json;
        json[RequiredEventArgs::argTypeName] = nameOf(arg.argType);
        json[RequiredEventArgs::argValueName] = arg.argValue;
        list.add(json);
    }
    return list;
}

std::vector<RequiredEventArgs> RequiredEventDataNode::argsFromJson(const JSONNode& list) {
    std::vector<RequiredEventArgs> args;
    for (auto& json : list.childs()) {
        auto type = named<EventArgsEnum>(JSONNode(json[RequiredEventArgs::argTypeName]).value());
        // An argument needs a known type and the value key. Only the key's presence is checked, so
        // an empty value is kept.
        if (type && json.containsKey(RequiredEventArgs::argValueName))
            args.push_back({*type, JSONNode(json[RequiredEventArgs::argValueName]).value()});
    }
    return args;
}

}
