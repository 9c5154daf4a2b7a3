/*
 * Reads one stored JSON text as typed values and merges two versions of it. The values come
 * through tree(), which parses the text again only when it has changed. For a change,
 * createModification() wraps the new text, and preprocessModification() joins it with what is
 * stored, so that states bought on either side survive.
 */
#include "lobby/save/IsoModelUserData.h"

#include "core/log/DebugConsole.h"
#include "engine/scene/Scenes.h"
#include "lobby/save/IsoModel.h"

namespace game {

DESCRIBE(IsoModelUserData) {
    d.base<GEUserData>().creates<GEUserData, GEModelRef>().tag(geUserDataSection, "isoObjects");
}

namespace {

using Keys = IsoModelUserData::Keys;

// Null when it can't be read.
JSONNode parse(const std::string& text) {
    try {
        JSONNode thing = JSONNode::parse(text);
        return thing.isObject() ? thing : nullptr;
    } catch (const JSONError&) {
        return nullptr;
    }
}

// The empty state counts as passed by everything, so a thing with a state can be further than one
// that has none yet.
bool hasBeenIn(const JSONNode& thing, const std::string& state) {
    auto states = thing[Keys::boughtStateNames].childs();
    return state.empty() || std::ranges::any_of(states, [&](auto& one) { return one.value() == state; });
}

bool isFurther(const JSONNode& thing, const JSONNode& other) {
    std::string state = thing[Keys::stateName].value(), otherState = other[Keys::stateName].value();
    // A thing at "b" that has bought "a" and "b" is further than one at "a" that has bought just
    // "a". If each has bought the other's state, neither is further, and the caller has to decide
    // by something else.
    if (state != otherState) return hasBeenIn(thing, otherState) && !hasBeenIn(other, state);
    return !thing[Keys::buildStateName].value().empty() && other[Keys::buildStateName].value().empty();
}

}

IsoModelUserData::IsoModelUserData(GEModel& model)
    : GEUserData(model), data_(*this, dataFieldName, JSONClass().toString()) {}

// A text that can't be read costs this thing its state, not the island.
const JSONNode& IsoModelUserData::tree() const {
    // The reference points to the cached tree, which is replaced once data() differs, so it
    // shouldn't be kept across a change.
    if (tree_.isObject() && parsed_ == data()) return tree_;
    // Remembered before the parsing, so a text that can't be read is logged once and not at each
    // access.
    parsed_ = data();
    tree_ = nullptr;
    try {
        tree_ = JSONNode::parse(parsed_);
    } catch (const JSONError&) {
    }
    if (!tree_.isObject()) {
        DebugConsole::log("The stored state of " + model()->name() + " is no JSON object: " + parsed_,
                          LogType::Error);
        tree_ = JSONClass();
    }
    return tree_;
}

// Writing the tree out and parsing it again lets the caller change the result without touching the
// cache.
JSONNode IsoModelUserData::json() const { return JSONNode::parse(tree().toString()); }

bool IsoModelUserData::isLobby() {
    return Scenes::activeName() == "Lobby" || bool(Scenes::findByTag(mainLobbySceneTag));
}

JSONNode IsoModelUserData::currentSceneUserDataJson() const {
    return isLobby() ? tree() : JSONNode(tree()[Scenes::activeName()]);
}

std::string IsoModelUserData::text(const char* key) const { return tree()[key].value(); }

int IsoModelUserData::number(const char* key, int otherwise) const {
    return tree().containsKey(key) ? tree()[key].asInt() : otherwise;
}

std::optional<std::vector<std::string>> IsoModelUserData::boughtStateNames() const {
    // No list and an empty list are different answers: the first gives no value, the second an
    // empty vector.
    if (!tree().containsKey(Keys::boughtStateNames)) return {};
    std::vector<std::string> names;
    for (JSONNode name : tree()[Keys::boughtStateNames].childs()) names.push_back(name.value());
    return names;
}

std::vector<int> IsoModelUserData::boughtStateInds() const {
    std::vector<int> numbers;
    if (tree().containsKey(Keys::boughtStates))
        for (JSONNode number : tree()[Keys::boughtStates].childs()) numbers.push_back(number.asInt());
    return numbers;
}

int64_t IsoModelUserData::buildStartedAt() const {
    return tree().containsKey(Keys::buildStartedAt) ? tree()[Keys::buildStartedAt].asLong() : -1;
}

std::optional<bool> IsoModelUserData::isCharacterActive() const {
    std::string active = currentSceneUserDataJson()[Keys::active].value();
    // "True" and "true" count the same, while any other text gives no value. The letter is taken
    // as unsigned because tolower() is undefined for negative values other than EOF.
    std::ranges::transform(active, active.begin(),
                           [](unsigned char letter) { return char(std::tolower(letter)); });
    return active == "true" ? std::optional(true) : active == "false" ? std::optional(false) : std::nullopt;
}

std::optional<Vec3> IsoModelUserData::coordinates() const {
    JSONNode scene = currentSceneUserDataJson();
    // The x coordinate alone decides whether a position is stored; a missing y or z then counts as
    // 0.
    if (!scene.containsKey(Keys::x)) return {};
    auto coordinate = [&](const char* key) { return scene.containsKey(key) ? float(scene[key].asInt()) : 0; };
    return Vec3(coordinate(Keys::x), coordinate(Keys::y), coordinate(Keys::z));
}

float IsoModelUserData::angle() const {
    return Text::parse<float>(currentSceneUserDataJson()[Keys::angle].value()).value_or(180);
}

// The new text has to be valid JSON, as a JSONError from parsing it goes on to the caller. Both
// sides are compared in their written form, so spacing makes no difference.
UDModification::Pointer IsoModelUserData::createModification(const std::string& newParams) const {
    // Once read, a number is a text, too.
    if (JSONNode::parse(newParams).toString() == json().toString()) return nullptr;
    return UDModification::createStringUDModification<IsoModel>(model()->name(), dataFieldName,
                                                                "'" + newParams + "'");
}

std::shared_ptr<UDModification> IsoModelUserData::preprocessModification(
    std::shared_ptr<UDModification> modification, bool serverSync) const {
    if (modification->field_name != dataFieldName || data_.isDefault()) return modification;
    JSONNode own = json(), other = parse(modification->string_value);
    // A text that can't be read passes through unmerged.
    if (other == nullptr) return modification;
    // Tuples compare from the left: being further outweighs the time, so a further state from time
    // 100 beats another from time 200. The time counts when neither is further.
    auto order = [](const JSONNode& thing, bool isFurther, int64_t time) {
        return std::tuple(isFurther, time, thing.toString()); // the text, so that all devices choose the same
    };
    int64_t ownTime = data_.lastModificationTime(), otherTime = modification->applyTime;
    // Only a sync chooses between the two sides; a local change stays the base even if it goes
    // back to an earlier state. From here on, other is the side that counts.
    if (serverSync &&
        order(own, isFurther(own, other), ownTime) > order(other, isFurther(other, own), otherTime))
        std::swap(own, other);
    JSONNode bought = other[Keys::boughtStateNames].asArray();
    // With "a" and "c" in the side that counts and "a" and "b" in the other, "b" is added. Empty
    // names are left out, since hasBeenIn() is true for them.
    for (auto& state : own[Keys::boughtStateNames].childs())
        if (!hasBeenIn(other, state.value())) bought.add(state.value());

    auto merged = UDModification::createStringUDModification<IsoModel>(model()->name(), dataFieldName,
                                                                       "'" + other.toString() + "'");
    // The merged text contains both sides, so after a sync it carries the later time: 100 and 200
    // give 200.
    merged->applyTime = serverSync ? std::max(ownTime, otherTime) : otherTime;
    merged->doNotSync = modification->doNotSync;
    return merged;
}

}
