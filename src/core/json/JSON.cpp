/*
 * Helpers for walking a JSON tree by path, checking a text before it is parsed and reading lists.
 * Look-ups here test for null before they go on, so they add no members to the tree.
 */
#include "core/json/JSON.h"

#include "engine/base/Log.h"

namespace game {

JSONNode JSON::parseJsonPath(const JSONNode& root, const std::string& path) {
    if (root == nullptr) {
        Log::warning("root is null!");
        return nullptr;
    }
    // An empty path is only warned about; it still answers the root.
    if (path.empty()) Log::warning("path is null or empty!");
    if (path.empty() || path == ".") return root;
    JSONNode node = root;
    for (auto& part : Text::split(path, ".")) {
        // The text "null" stops the walk just as a missing part does.
        if (isNull(node, part)) {
            Log::warning(Text::format("cRoot has not {0} field!", part));
            return nullptr;
        }
        node = node[part];
    }
    return node;
}

JSONClass JSON::objectOf(std::string_view text) {
    try {
        // Text that fails to parse, holds nothing or holds an array ends in the new empty object
        // below.
        if (JSONNode json = JSONNode::parse(text); json.isObject()) return json.asObject();
    } catch (const JSONError&) {
    }
    return {};
}

bool JSON::isWhole(std::string_view text) {
    // For {"a":[1 this ends as }] and the text isn't whole.
    std::string closing; // the brackets that are still to come, the next one at the end
    for (size_t i = 0; i < text.size(); ++i) {
        char c = text[i];
        if (c == '"') {
            // An escape skips the character after it, so \" doesn't end the quotation. A backslash
            // at the very end moves past the text, which the next check catches.
            while (++i < text.size() && text[i] != '"')
                if (text[i] == '\\') ++i;
            if (i >= text.size()) return false;
        } else if (c == '{' || c == '[') {
            closing += c == '{' ? '}' : ']';
        } else if (c == '}' || c == ']') {
            if (closing.empty() || closing.back() != c) return false;
            closing.pop_back();
        }
    }
    return closing.empty();
}

JSONNode JSON::required(const JSONNode& json, std::string_view field) {
    if (field.empty()) return json;
    if (!isNull(json, field)) return json[field];
    std::string message = Text::format("jsonNode has not {0} field!", field);
    Log::warning(message);
    throw JSONError(message);
}

void ListJsonExtensions::fromJson(std::vector<int>& list, const JSONNode& json) {
    list.clear();
    // An object gives its members' values, a scalar gives no elements.
    for (const JSONNode& element : json.childs()) list.push_back(element.asInt());
}

void ListJsonExtensions::fromJson(std::vector<std::string>& list, const JSONNode& json) {
    list.clear();
    // A nested object or array is kept as its JSON text.
    for (const JSONNode& element : json.childs())
        list.push_back(element.isData() ? element.value() : element.toString());
}

}
