// The JSON tree: every JSON file, stored preference and server message of the game in memory.
//
//   JSONNode json = JSONNode::parse(text);
//   int gold = json["player"]["gold"].asInt();       // what is missing reads as 0, false or empty text
//   json["player"]["name"] = "Ann";                  // makes the missing objects on the way
//   if (json["offer"] == nullptr) …                  // missing, or an index out of place
//   for (JSONNode level : json["levels"].childs()) …
//   for (auto& [name, prize] : json["prizes"].members()) …
//   JSONClass empty;  JSONArray list;  list.add(5);
//
// A JSONNode is a handle: copies are the same node, and a node may stand in several places. The default one is
// nothing: it reads as empty and ignores what is written to it.
//
// Scalars are kept as texts and converted at each read; a text that isn't a number reads as 0. Parsed scalars
// are written back as texts ("5"), numbers and bools that the code sets are written bare (5).
//
// **A read may add.** Asking a missing member for a number, a bool, an array or an object puts 0, false or an
// empty one in its place. value() and comparing with null add nothing. So one thread at a time may use a tree;
// different trees may be used on different threads.
#pragma once

#include "core/util/DateTime.h"
#include "engine/base/Text.h"
#include "engine/base/Value.h"

namespace game {

class JSONArray;
class JSONClass;
class JSONMember;

class JSONError : public Error {
public:
    using Error::Error;
};

template<class T>
concept JSONNumber = std::is_arithmetic_v<T> && !std::same_as<T, char>;

class JSONNode {
public:
    JSONNode() = default;
    JSONNode(std::nullptr_t) {}
    JSONNode(std::string text);
    JSONNode(std::string_view text) : JSONNode(std::string(text)) {}
    JSONNode(const char* text) : JSONNode(std::string(text)) {}
    JSONNode(DateTime date) : JSONNode(game::toText(date)) {}
    template<JSONNumber T> JSONNode(T value) : JSONNode(toText(value), false) {}

    JSONNode(const JSONNode& other);
    JSONNode(JSONNode&& other) noexcept : body_(std::exchange(other.body_, nullptr)) {}
    JSONNode& operator=(JSONNode other) noexcept {
        std::swap(body_, other.body_);
        return *this;
    }
    ~JSONNode();

    // Nothing when the text holds no object or array. Throws JSONError for a closing bracket too many, an open
    // quotation or escape at the end, and more than maxDepth open brackets. Everything else is accepted: comments,
    // missing commas, wrong closing brackets. Members with the value null are left out.
    static JSONNode parse(std::string_view text);
    static constexpr int maxDepth = 500;

    // On one line, the form for storing and sending. Of a scalar: its text with escapes, without quotation marks.
    std::string toString() const;
    // On many lines for people, each after the first starting with the prefix. Here all scalars are quoted.
    std::string toString(std::string_view prefix) const;

    bool isObject() const;
    bool isArray() const;
    bool isData() const; // a scalar

    // Members of an object, by name or place; elements of an array. Assigning replaces or adds. An index beyond an
    // array's end appends, so [-1] = x does, too.
    JSONMember operator[](std::string_view key) const;
    JSONMember operator[](int index) const;

    int count() const;
    bool containsKey(std::string_view key) const;
    // Copies, so that the tree may change during the walk.
    std::vector<JSONNode> childs() const;
    std::vector<std::pair<std::string, JSONNode>> members() const;
    std::vector<std::string> getKeys() const;

    // Replaces a member of this name in its place. An empty key stands for a new, unique one.
    void add(std::string_view key, JSONNode item) const;
    // Appends to an array; an object gets a new, unique key.
    void add(JSONNode item) const;
    // Adds all members of another object (the same nodes, not copies). An array gets the other node as one element.
    void include(const JSONNode& other) const;
    // Answers what was removed.
    JSONNode remove(std::string_view key) const;
    JSONNode remove(int index) const;
    template<std::derived_from<JSONNode> Node> JSONNode remove(const Node& node) const {
        return removeNode(node);
    }

    // Of a scalar; empty for everything else.
    const std::string& value() const;
    int asInt() const;
    unsigned asUInt() const;
    int64_t asLong() const;
    float asFloat() const;
    double asDouble() const;
    bool asBool() const;
    DateTime asDateTime() const; // the start of 1970 when it is none
    // The node itself, or nothing when it is of another kind.
    JSONArray asArray() const;
    JSONClass asObject() const;

    // These change a scalar where it stands, for all who hold it, or make the missing member. Objects and arrays
    // stay as they are. setValue only replaces a text: a missing member stays missing, a number stays bare.
    void setValue(std::string text) const;
    void setInt(int value) const { setNumber(toText(value)); }
    void setLong(int64_t value) const; // a parsed scalar stays quoted
    void setFloat(float value) const { setNumber(toText(value)); }
    void setDouble(double value) const { setNumber(toText(value)); }
    void setBool(bool value) const { setNumber(toText(value)); }
    void setDateTime(DateTime value) const;
    // Whether a scalar is written in quotation marks.
    bool quote() const;

    // A scalar as an int, float, double, bool, std::string or DateTime, an array as a std::vector of one of these.
    // Nothing, with a warning, when the node is of another kind. setAs replaces whatever the node was.
    template<class T> std::optional<T> as() const {
        engine::Value value = as(typeid(T));
        return value ? std::optional<T>(value.as<T>()) : std::nullopt;
    }
    engine::Value as(const std::type_info& type) const;
    template<class T> void setAs(const T& value) const { setAs(typeid(T), value); }
    void setAs(const std::type_info& type, const engine::Value& value) const;

    // The same node; or both nothing or missing. Compare texts by Value().
    friend bool operator==(const JSONNode& a, const JSONNode& b) {
        return a.body_ == b.body_ || (a.isMissing() && b.isMissing());
    }
    template<class T>
    requires(!std::derived_from<T, JSONNode> && !std::same_as<T, std::nullptr_t>) bool operator==(
        const T&) const = delete;

protected:
    struct Body;
    explicit JSONNode(Body* body) : body_(body) {}

private:
    friend class JSONMember;
    friend class JSONReader;
    friend class JSONWriter;

    JSONNode(std::string text, bool quote);
    template<class T> T* get() const;
    bool isMissing() const;
    void put(std::string_view key, JSONNode value) const;
    void put(int index, JSONNode value) const;
    JSONNode removeNode(const JSONNode& node) const;
    template<class Content> void become(Content content, bool quote = false) const;
    template<class T> T readNumber() const;
    void setNumber(std::string text) const;

    static std::string toText(bool value) { return value ? "true" : "false"; }
    template<class T> static std::string toText(T value) { return Text::toText(value); }

    Body* body_ = nullptr;
};

// What an index gives: the node itself, and the place that an assignment fills. Keep it as a JSONNode.
class JSONMember : public JSONNode {
public:
    void operator=(JSONNode value) &&;
    void operator=(const JSONMember& value) && { std::move(*this) = JSONNode(value); }
    JSONMember(const JSONMember&) = default;

private:
    friend class JSONNode;
    JSONMember(JSONNode node, const JSONNode& parent, std::variant<std::string_view, int> place)
        : JSONNode(std::move(node)), parent_(parent), place_(place) {}

    const JSONNode& parent_;
    std::variant<std::string_view, int> place_;
};

// A JSON object. The default one is new and empty.
class JSONClass : public JSONNode {
public:
    JSONClass();
    JSONClass(std::nullptr_t) : JSONNode(nullptr) {}

private:
    friend class JSONNode;
    explicit JSONClass(const JSONNode& node) : JSONNode(node) {}
};

// A JSON array. The default one is new and empty.
class JSONArray : public JSONNode {
public:
    JSONArray();
    JSONArray(std::nullptr_t) : JSONNode(nullptr) {}

private:
    friend class JSONNode;
    explicit JSONArray(const JSONNode& node) : JSONNode(node) {}
};

// A scalar, for where the type has to be said: JSONData(5) is written 5, JSONData("5") is written "5".
class JSONData : public JSONNode {
public:
    explicit JSONData(std::string text) : JSONNode(std::move(text)) {}
    explicit JSONData(const char* text) : JSONNode(text) {}
    template<JSONNumber T> explicit JSONData(T value) : JSONNode(value) {}
};

}
