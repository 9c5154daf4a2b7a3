// What must hold for any bytes. fuzz.sh lets libFuzzer think of some, the test program tries its own texts.
#include "core/json/JSONNode.h"

namespace {

void readAll(const game::JSONNode& node) {
    node.AsInt(), node.AsUInt(), node.AsLong(), node.AsFloat(), node.AsDouble(), node.AsBool();
    for (auto& child : node.Childs()) readAll(child);
    for (auto& [key, value] : node.Members())
        if (node[key] != value) std::abort();
}

}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
    game::JSONNode json;
    try {
        json = game::JSONNode::Parse({reinterpret_cast<const char*>(data), size});
    } catch (const game::JSONError&) {
        return 0;
    }
    std::string text = json.ToString();
    readAll(json);
    if (json.ToString() != text) std::abort();
    if (game::JSONNode::Parse(text).ToString() != text) std::abort();
    if (game::JSONNode::Parse(json.ToString("  ")).ToString() != text) std::abort();
    return 0;
}
