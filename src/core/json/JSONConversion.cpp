// Typed reads and writes of JSON nodes, also for types that are known at run time only.
#include "core/json/JSONBody.h"
#include "engine/base/Log.h"
#include "engine/base/TypeName.h"

namespace game {

namespace {

using engine::Value;

// Plain function pointers, so the functions stored here can't capture anything.
struct Conversion {
    Value (*read)(const JSONNode&); // nothing when the node is of another kind
    JSONNode (*write)(const Value&);
};
using Conversions = std::unordered_map<std::type_index, Conversion>;

void warn(const char* pattern, const std::type_info& type) {
    Log::warning(Text::format(pattern, typeName(type)));
}

// Registers T and the vector of T together. The reading method is a template argument because a
// captured one would keep the lambdas from becoming function pointers.
template<class T, auto read> void add(Conversions& all) {
    // Only the kind of node is checked: the text "abc" read as int is 0, not nothing.
    all[typeid(T)] = {
        [](const JSONNode& node) { return node.isData() ? Value(T((node.*read)())) : Value(); },
        [](const Value& value) { return JSONNode(value.as<T>()); },
    };
    all[typeid(std::vector<T>)] = {
        [](const JSONNode& node) -> Value {
            if (!node.isArray()) return {};
            std::vector<T> list;
            for (const JSONNode& child : node.childs()) {
                // One child of another kind spoils the whole list: [ "1", {} ] as ints gives
                // nothing, not a list with 1.
                Value value = child.as(typeid(T));
                if (!value) {
                    warn("JSONArray values are not {0}!", typeid(T));
                    return {};
                }
                list.push_back(value.as<T>());
            }
            return list;
        },
        [](const Value& value) -> JSONNode {
            JSONArray array;
            for (const T& element : value.as<std::vector<T>>()) array.add(element);
            return array;
        },
    };
}

// The table is built at the first call and not changed afterwards. A type that isn't added here,
// such as unsigned, gives nullptr.
const Conversion* conversion(const std::type_info& type) {
    static const Conversions all = [] {
        Conversions all;
        add<int, &JSONNode::asInt>(all);
        add<float, &JSONNode::asFloat>(all);
        add<double, &JSONNode::asDouble>(all);
        add<bool, &JSONNode::asBool>(all);
        add<std::string, &JSONNode::value>(all);
        add<DateTime, &JSONNode::asDateTime>(all);
        return all;
    }();
    auto found = all.find(type);
    return found == all.end() ? nullptr : &found->second;
}

}

Value JSONNode::as(const std::type_info& type) const {
    auto* known = conversion(type);
    engine::Value value = known ? known->read(*this) : engine::Value();
    // The same warning stands for an unknown type and for a node of the wrong kind.
    if (!value) warn("unknown casting type:{0}!", type);
    return value;
}

void JSONNode::setAs(const std::type_info& type, const engine::Value& value) const {
    auto* known = conversion(type);
    if (!known) return warn("unknown casting type:{0}!", type);
    JSONNode made = known->write(value);
    // The new node is held only here, so its content may be moved out. A moved-from variant keeps
    // its alternative, so quote() still answers rightly after the move.
    if (get<JSONLazyCreator>()) return become(std::move(made.body_->content), made.quote());
    if (!body_) return;
    // Replacing the content inside the body, not the body itself, lets all other handles of this
    // node see the change.
    body_->content = std::move(made.body_->content);
    body_->quote = made.quote();
}

}
