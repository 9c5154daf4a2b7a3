// Short ways into a JSON tree.
#pragma once

#include "core/json/JSONNode.h"

namespace game {

class JSON {
public:
    static JSONNode parse(std::string_view text) { return JSONNode::parse(text); }
    // For what may be no document at all: the object that the text holds, else an empty one.
    static JSONClass objectOf(std::string_view text);

    // Whether all quotations and brackets are closed. The parser takes whatever there is of a text that was cut off.
    static bool isWhole(std::string_view text);

    // Whether the member is missing or holds the text "null".
    static bool isNull(const JSONNode& json, std::string_view field) { return isNull(json[field]); }
    static bool isNull(const JSONNode& value) { return value == nullptr || value.value() == "null"; }

    // The node under a path such as "player.gold"; "." is the root itself. Nothing, with a warning, when a part of
    // the path is missing.
    static JSONNode parseJsonPath(const JSONNode& root, const std::string& path);

    // A member as with As<T>(); the node itself for an empty field. Throws JSONError when the member is missing.
    template<class T> static std::optional<T> parse(const JSONNode& json, std::string_view field) {
        return required(json, field).as<T>();
    }

private:
    static JSONNode required(const JSONNode& json, std::string_view field);
};

// Lists as arrays of texts, the form of all lists of ids: [ "4", "5" ].
class ListJsonExtensions {
public:
    template<class T> static JSONArray toJson(const std::vector<T>& list) {
        JSONArray json;
        for (const T& element : list) json.add(Text::toText(element));
        return json;
    }
    static void fromJson(std::vector<int>& list, const JSONNode& json);
    static void fromJson(std::vector<std::string>& list, const JSONNode& json);
};

}
