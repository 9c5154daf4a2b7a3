// What must hold for any bytes. fuzz.sh lets libFuzzer think of some, the test program tries its own texts.
#include "core/json/JSONNode.h"

namespace {

void readAll(const game::JSONNode& node) {
    node.asInt(), node.asUInt(), node.asLong(), node.asFloat(), node.asDouble(), node.asBool();
    for (auto& child : node.childs()) readAll(child);
    for (auto& [key, value] : node.members())
        if (node[key] != value) std::abort();
}

}

extern "C" int llvmFuzzerTestOneInput(const uint8_t* data, size_t size) {
    game::JSONNode json;
    try {
        json = game::JSONNode::parse({reinterpret_cast<const char*>(data), size});
    } catch (const game::JSONError&) {
        return 0;
    }
    std::string text = json.toString();
    readAll(json);
    if (json.toString() != text) std::abort();
    if (game::JSONNode::parse(text).toString() != text) std::abort();
    if (game::JSONNode::parse(json.toString("  ")).toString() != text) std::abort();
    return 0;
}
