/*
 * Implements the node handles: counted references to a shared body that holds a scalar, an array,
 * an object or a placeholder. Indexing a missing member gives a placeholder that remembers its
 * parent and key. The first write, or a read that adds, turns it into real content and hands it to
 * the parent, which may be a placeholder itself and becomes real the same way. Methods are const
 * because they change the body, not the handle.
 */
#include "core/json/JSONBody.h"
#include "core/json/JSONNumbers.h"
#include "core/util/Guid.h"

namespace game {

// A new body already counts one user, which is this handle.
JSONNode::JSONNode(std::string text, bool quote) : JSONNode(new Body(std::move(text), quote)) {}
JSONNode::JSONNode(std::string text) : JSONNode(std::move(text), true) {}
JSONNode::JSONNode(const JSONNode& other) : body_(other.body_) {
    if (body_) body_->users++;
}
// Deleting a body releases its handles to the children, so a subtree goes with its last user.
JSONNode::~JSONNode() {
    // The only user needs no atomic step.
    if (body_ && (body_->users.load(std::memory_order_acquire) == 1 || --body_->users == 0)) delete body_;
}
JSONClass::JSONClass() : JSONNode(new Body(JSONMembers())) {}
JSONArray::JSONArray() : JSONNode(new Body(JSONElements())) {}

bool JSONNode::isMissing() const { return !body_ || get<JSONLazyCreator>(); }
bool JSONNode::isObject() const { return get<JSONMembers>(); }
bool JSONNode::isArray() const { return get<JSONElements>(); }
bool JSONNode::isData() const { return get<std::string>(); }

JSONMember JSONNode::operator[](std::string_view key) const {
    JSONNode found;
    if (auto* members = get<JSONMembers>())
        if (int place = members->find(key); place >= 0) found = members->value(place);
    // An array's placeholder gets no key and will be appended. Scalars and nothing have no
    // members, so they give no placeholder.
    if (!found.body_ && body_ && !get<std::string>())
        found =
            JSONNode(new Body(JSONLazyCreator{*this, isArray() ? nullptr : std::make_shared<JSONKey>(key)}));
    // The result refers to this handle and to the caller's key text, so both must outlive it.
    // Within one expression they do.
    return {std::move(found), *this, key};
}

JSONMember JSONNode::operator[](int index) const {
    JSONNode found;
    // Scalars and placeholders count 0, so an index inside means an object or an array.
    bool isInside = index >= 0 && index < count();
    if (auto* members = get<JSONMembers>()) {
        if (isInside) found = members->value(index);
    } else if (isInside) {
        found = (*get<JSONElements>())[index];
    } else if (body_ && !get<std::string>()) {
        found = JSONNode(new Body(JSONLazyCreator{*this, {}}));
    }
    return {std::move(found), *this, index};
}

void JSONMember::operator=(JSONNode value) && {
    // The type of the place, name or index, picks the overload of put.
    std::visit([&](auto place) { parent_.put(place, std::move(value)); }, place_);
}

// What is missing itself can't stand in a tree: nothing takes its place.
void JSONNode::put(std::string_view key, JSONNode value) const {
    if (value.isMissing()) value = nullptr;
    if (auto* members = get<JSONMembers>()) {
        if (int place = members->find(key); place >= 0)
            members->value(place) = std::move(value);
        else
            members->add(std::make_shared<JSONKey>(key), std::move(value));
    } else if (get<JSONLazyCreator>()) {
        // For json["player"]["name"] = "Ann" without a player, the placeholder of player becomes
        // an object with this one member and then adds itself to the root.
        JSONMembers only;
        only.add(std::make_shared<JSONKey>(key), std::move(value));
        become(std::move(only));
    } else {
        // An array appends and ignores the key; a scalar or nothing ignores the value as well.
        add(std::move(value));
    }
}

void JSONNode::put(int index, JSONNode value) const {
    bool isInside = index >= 0 && index < count();
    // A placeholder takes this way too and becomes an array. An object has no name for a new
    // place, so the value is dropped.
    if (!isInside && !isObject()) return add(std::move(value));
    if (!isInside) return;
    if (value.isMissing()) value = nullptr;
    if (auto* members = get<JSONMembers>())
        members->value(index) = std::move(value);
    else
        (*get<JSONElements>())[index] = std::move(value);
}

void JSONNode::add(std::string_view key, JSONNode item) const {
    // An empty key makes an object of a placeholder, while add without a key makes an array of it.
    if (key.empty() && !isArray())
        put(newGuid(), std::move(item));
    else
        put(key, std::move(item));
}

void JSONNode::add(JSONNode item) const {
    if (item.isMissing()) item = nullptr;
    if (auto* elements = get<JSONElements>())
        elements->push_back(std::move(item));
    else if (get<JSONLazyCreator>())
        become(JSONElements{std::move(item)});
    else if (isObject())
        put(newGuid(), std::move(item));
}

void JSONNode::include(const JSONNode& other) const {
    if (isArray()) return add(other);
    if (!isObject()) return;
    // Walks a copy, so the other node may be this one. Members of the same name are replaced.
    for (auto& [key, value] : other.members()) add(key, value);
}

JSONNode JSONNode::remove(std::string_view key) const {
    auto* members = get<JSONMembers>();
    // A key that isn't found gives -1, which the other overload answers with nothing.
    return members ? remove(members->find(key)) : nullptr;
}

JSONNode JSONNode::remove(int index) const {
    if (index < 0 || index >= count()) return nullptr;
    JSONNode removed;
    if (auto* members = get<JSONMembers>()) {
        // Moved out before the erase, so the caller's handle keeps the node alive.
        removed = std::move(members->value(index));
        members->removeAt(index);
    } else {
        auto& elements = *get<JSONElements>();
        removed = std::move(elements[index]);
        elements.erase(elements.begin() + index);
    }
    return removed;
}

JSONNode JSONNode::removeNode(const JSONNode& node) const {
    auto children = childs();
    // Compares nodes by identity, not by text, and takes the first place where the node stands.
    // Children come in the order of their places, so the position found is the index to remove.
    auto found = std::find(children.begin(), children.end(), node);
    if (found != children.end()) return remove(int(found - children.begin()));
    // When the node isn't found, an object answers nothing, everything else the node that was
    // passed in.
    return isObject() ? JSONNode() : node;
}

int JSONNode::count() const {
    if (auto* members = get<JSONMembers>()) return int(members->list().size());
    if (auto* elements = get<JSONElements>()) return int(elements->size());
    return 0;
}

bool JSONNode::containsKey(std::string_view key) const {
    auto* members = get<JSONMembers>();
    return members && members->find(key) >= 0;
}

std::vector<JSONNode> JSONNode::childs() const {
    // The vector is a copy, but its handles still refer to the nodes in the tree.
    if (auto* elements = get<JSONElements>()) return *elements;
    std::vector<JSONNode> values;
    if (auto* members = get<JSONMembers>())
        for (auto& member : members->list()) values.push_back(member.value);
    return values;
}

std::vector<std::pair<std::string, JSONNode>> JSONNode::members() const {
    std::vector<std::pair<std::string, JSONNode>> copy;
    if (auto* members = get<JSONMembers>())
        for (auto& member : members->list()) copy.emplace_back(member.key->text, member.value);
    return copy;
}

std::vector<std::string> JSONNode::getKeys() const {
    std::vector<std::string> keys;
    if (auto* members = get<JSONMembers>())
        for (auto& member : members->list()) keys.push_back(member.key->text);
    return keys;
}

// The reference points into the body, so it holds only while the node lives and its text isn't
// replaced.
const std::string& JSONNode::value() const {
    static const std::string empty;
    auto* text = get<std::string>();
    return text ? *text : empty;
}

// Asking for a number makes a missing member.
template<class T> T JSONNode::readNumber() const {
    // The new member is a bare 0 and is parsed like any other scalar on the next line.
    if (get<JSONLazyCreator>()) become(std::string("0"));
    return JSONNumbers::parse<T>(*this).value_or(T());
}

int JSONNode::asInt() const { return readNumber<int>(); }
// This and asLong leave a missing member missing, unlike asInt.
unsigned JSONNode::asUInt() const { return JSONNumbers::parse<unsigned>(*this).value_or(0); }
int64_t JSONNode::asLong() const { return JSONNumbers::parse<int64_t>(*this).value_or(0); }
float JSONNode::asFloat() const { return readNumber<float>(); }
double JSONNode::asDouble() const { return readNumber<double>(); }

bool JSONNode::asBool() const {
    // Has to come first: asInt below runs even when the text is a bool, and would make the missing
    // member 0 instead of false.
    if (get<JSONLazyCreator>()) become(toText(false));
    return Text::parse<bool>(value()).value_or(asInt() != 0);
}

DateTime JSONNode::asDateTime() const { return parseDateTime(value()).value_or(DateTime()); }

JSONArray JSONNode::asArray() const {
    if (get<JSONLazyCreator>()) become(JSONElements());
    // Another kind gives a handle to nothing, which ignores writes.
    return isArray() ? JSONArray(*this) : JSONArray(nullptr);
}

JSONClass JSONNode::asObject() const {
    if (get<JSONLazyCreator>()) become(JSONMembers());
    return isObject() ? JSONClass(*this) : JSONClass(nullptr);
}

void JSONNode::setValue(std::string text) const {
    if (auto* value = get<std::string>()) *value = std::move(text);
}

void JSONNode::setLong(int64_t value) const {
    // setNumber clears the mark, so it is remembered here. It is true only for a scalar, so there
    // is a body to set it on again.
    bool staysQuoted = quote();
    setNumber(toText(value));
    if (staysQuoted) body_->quote = true;
}

void JSONNode::setDateTime(DateTime value) const {
    // The qualified name is needed because the class's own toText hides the one for dates.
    if (get<JSONLazyCreator>()) return become(game::toText(value), true);
    if (!isData()) return;
    body_->quote = true;
    setValue(game::toText(value));
}

void JSONNode::setNumber(std::string text) const {
    if (get<JSONLazyCreator>()) return become(std::move(text));
    if (!get<std::string>()) return;
    body_->quote = false;
    setValue(std::move(text));
}

// The mark in the body means something for scalars only, so other kinds answer false.
bool JSONNode::quote() const { return get<std::string>() && body_->quote; }

}
