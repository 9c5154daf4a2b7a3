/*
 * Reads, samples and writes the fields that clips change. Each entry of the ClipFields gets a slot
 * of the same index, with the object that owns the field and a copy of its value at that time.
 * Samples carry four floats that can be mixed and the key they come from, which serves the forms
 * that jump. They are either written to the fields at once, or gathered in a list by rest() and
 * lay() and then shown together. Both ways end in write(), and restore() puts the copies back.
 */
#include "engine/motion/Pose.h"

#include "engine/base/Colour.h"
#include "engine/base/Describe.h"
#include "engine/base/Guard.h"
#include "engine/base/Maths.h"
#include "engine/base/Rect.h"

namespace engine {

// Begins after the slots that are there, so it can be called again whenever fields have joined.
// The copy is what the field holds now: for a new Pose over fields that another has changed,
// restore() has to run first, or the changed values count as the original ones.
void Pose::include(SceneNode& node, const ClipFields& fields) {
    for (size_t i = slots_.size(); i < fields.entries().size(); ++i) {
        auto& [path, component, field] = fields.entries()[i];
        Ref<SceneNode> place = node.at(path);
        // Stays null if the node or the component is missing. The slot is added all the same, to
        // keep the indexes in step with the entries, and write() and restore() pass over it.
        Ref<Object> owner;
        if (place && !component) owner = place;
        if (place && component)
            for (auto& part : place->getAll<Scriptlet>())
                if (!owner && Type::of(*part).isA(*component)) owner = part;
        std::unique_ptr<void, void (*)(void*)> authored(nullptr, field->type().free);
        if (owner) {
            authored.reset(field->type().make());
            field->read(static_cast<Described*>(owner.get()), authored.get());
        }
        Form form = formOf(field->type());
        auto numbers = authored ? numbersOf(form, authored.get()) : std::array<float, 4>();
        slots_.push_back({std::move(owner), field, form, std::move(authored), numbers, false});
    }
}

// Rotations become Euler angles, which write() turns back. Forms without numbers to mix give
// zeros.
std::array<float, 4> Pose::numbersOf(Form form, const void* value) {
    auto floats = [&](int count) { // these types hold nothing else
        std::array<float, 4> numbers{};
        std::copy_n(static_cast<const float*>(value), count, numbers.begin());
        return numbers;
    };
    switch (form) {
    case Form::Float:
        return floats(1);
    case Form::Double:
        return {float(*static_cast<const double*>(value))};
    case Form::Vec2:
        return floats(2);
    case Form::Vec3:
        return floats(3);
    case Form::Rect:
    case Form::Colour:
        return floats(4);
    case Form::Quat: {
        Vec3 angles = static_cast<const Quat*>(value)->euler();
        return {angles.x, angles.y, angles.z};
    }
    default:
        return {};
    }
}

Pose::Form Pose::formOf(const FieldType& type) {
    switch (type.kind) {
    case FieldKind::Number:
        return &type == &fieldType<float>() ? Form::Float : Form::Double;
    case FieldKind::Vec2:
        return Form::Vec2;
    case FieldKind::Vec3:
        return Form::Vec3;
    case FieldKind::Quat:
        return Form::Quat;
    case FieldKind::Rect:
        return Form::Rect;
    case FieldKind::Colour:
        return Form::Colour;
    case FieldKind::Text:
        return Form::Text;
    case FieldKind::Reference:
        return Form::Asset;
    case FieldKind::Bool:
        return Form::Flag;
    default:
        return Form::Whole;
    }
}

namespace {

// How steep a smooth way through the keys is at one of them: flat where the value turns back. The ends of a loop meet.
float slope(const std::vector<Clip::Key>& keys, size_t key, size_t number, bool loop) {
    // The lower bound keeps two keys at the same time from dividing by zero.
    auto steepness = [&](size_t i) {
        return (keys[i + 1].numbers[number] - keys[i].numbers[number]) /
               float(std::max(keys[i + 1].time - keys[i].time, 1e-6));
    };
    size_t last = keys.size() - 1;
    // A loop whose first and last values agree has a neighbour on both sides even at its ends:
    // before the first key comes the last stretch, after the last key the first one.
    bool isRound = loop && keys[0].numbers[number] == keys[last].numbers[number];
    if (!isRound && (key == 0 || key == last)) return 0;
    float before = steepness(key == 0 ? last - 1 : key - 1), after = steepness(key == last ? 0 : key);
    // The harmonic mean, which stays below twice the flatter side and so keeps the curve from
    // overshooting: 1 and 3 give 6 / 4 = 1.5.
    return before * after <= 0 ? 0 : 2 * before * after / (before + after);
}

}

// Needs at least one key, sorted by time. Before the first key and from the last one on, that
// key's numbers hold. In between, the result points to the earlier key, so a value that jumps
// changes exactly at its key.
Pose::Value Pose::sample(const Clip& clip, size_t place, double time, bool smooth) {
    const Clip::Track& track = clip.tracks[place];
    auto& keys = track.keys;
    auto next = std::upper_bound(keys.begin(), keys.end(), time,
                                 [](double time, const Clip::Key& key) { return time < key.time; });
    const Clip::Key& key = next == keys.begin() ? *next : next[-1];
    if (next == keys.begin() || next == keys.end()) return {&key, key.numbers};
    float length = float(next->time - key.time), t = float(time - key.time) / length;
    bool isEased = !track.ease.keys().empty();
    if (isEased) t = track.ease(t);
    Value value{&key, {}};
    for (size_t i = 0; i < 4; ++i) {
        float from = key.numbers[i], to = next->numbers[i];
        value.numbers[i] = lerp(from, to, t);
        // An ease of the track's own takes precedence over the smooth curve, and equal numbers
        // stay level.
        if (!smooth || isEased || from == to) continue;
        size_t at = size_t(next - keys.begin());
        // From change per second to change over this stretch, because t runs from 0 to 1.
        float leave = slope(keys, at - 1, i, clip.loop) * length;
        float arrive = slope(keys, at, i, clip.loop) * length;
        float bend = 2 * (from - to) + leave + arrive;
        // A cubic that meets both keys with the given slopes. From 0 to 1 with flat ends, bend is
        // -2 and this is t * t * (3 - 2 * t): 0.5 in the middle, about 0.16 at a quarter.
        value.numbers[i] = from + t * (leave + t * (to - from - leave - bend + t * bend));
    }
    return value;
}

void Pose::show(const ClipFields& fields, const Clip& clip, double time) {
    auto& slots = fields.tracks(clip);
    for (size_t i = 0; i < slots.size() && i < clip.tracks.size(); ++i)
        if (slots[i] >= 0 && !clip.tracks[i].keys.empty()) write(size_t(slots[i]), sample(clip, i, time));
}

// First writes the fields that only clip has, then those of other, mixed where clip has keys too:
// 2 and 6 at a share of 0.25 give 3. A form that jumps takes the key of other whatever the share
// is.
void Pose::mix(const ClipFields& fields, const Clip& clip, double time, const Clip& other, double otherTime,
               float share) {
    auto &slots = fields.tracks(clip), &otherSlots = fields.tracks(other);
    for (size_t i = 0; i < slots.size(); ++i) {
        if (slots[i] < 0 || clip.tracks[i].keys.empty()) continue;
        if (std::find(otherSlots.begin(), otherSlots.end(), slots[i]) == otherSlots.end())
            write(size_t(slots[i]), sample(clip, i, time));
    }
    for (size_t i = 0; i < otherSlots.size(); ++i) {
        if (otherSlots[i] < 0 || other.tracks[i].keys.empty()) continue;
        Value value = sample(other, i, otherTime);
        auto both = std::find(slots.begin(), slots.end(), otherSlots[i]);
        if (both != slots.end() && !clip.tracks[size_t(both - slots.begin())].keys.empty()) {
            Value old = sample(clip, size_t(both - slots.begin()), time);
            for (size_t n = 0; n < 4; ++n) value.numbers[n] = lerp(old.numbers[n], value.numbers[n], share);
        }
        write(size_t(otherSlots[i]), value);
    }
}

void Pose::rest(std::vector<Value>& values) const {
    values.clear();
    for (const Slot& slot : slots_) values.push_back({nullptr, slot.numbers});
}

// Replaces the values of the fields that the clip changes and leaves the others. The list needs a
// place for each slot, so rest() comes first.
void Pose::lay(const ClipFields& fields, const Clip& clip, double time, std::vector<Value>& values) const {
    auto& slots = fields.tracks(clip);
    for (size_t i = 0; i < slots.size() && i < clip.tracks.size(); ++i)
        if (slots[i] >= 0 && !clip.tracks[i].keys.empty())
            values[size_t(slots[i])] = sample(clip, i, time, true);
}

void Pose::show(const std::vector<Value>& values) {
    for (size_t i = 0; i < slots_.size(); ++i) write(i, values[i]);
}

// A setter may do anything, so nothing here is touched after it.
void Pose::write(size_t place, const Value& value) {
    Slot& slot = slots_[place];
    if (!slot.owner) return;
    // Set before the setter runs, as the slot may not be touched afterwards. For the same reason
    // the lambda below holds copies of the form and of the pointer to the original value.
    slot.isChanged = true;
    Described& owner = *slot.owner;
    const Field& field = *slot.field;
    auto& n = value.numbers;
    auto put = [&](const auto& converted) { field.write(&owner, &converted); };
    guarded([&, form = slot.form, authored = slot.authored.get()] {
        // Without a key these forms have nothing to convert, so the original value is written
        // whole. The comparison relies on Flag being the first of the jumping forms in the enum.
        if (!value.key && form >= Form::Flag) return field.write(&owner, authored);
        switch (form) {
        case Form::Float:
            return put(n[0]);
        case Form::Double:
            return put(double(n[0]));
        case Form::Vec2:
            return put(Vec2(n[0], n[1]));
        case Form::Vec3:
            return put(Vec3(n[0], n[1], n[2]));
        case Form::Quat:
            return put(Quat::fromEuler({n[0], n[1], n[2]}));
        case Form::Rect:
            return put(Rect(n[0], n[1], n[2], n[3]));
        case Form::Colour:
            return put(Colour(n[0], n[1], n[2], n[3]));
        case Form::Flag:
            return put(value.key->numbers[0] != 0);
        case Form::Whole:
            // The cast cuts off the fraction: 2.7 becomes 2.
            return field.set(owner, int64_t(value.key->numbers[0]));
        case Form::Text:
            return put(value.key->text);
        case Form::Asset:
            return field.set(owner, Ref<Object>(value.key->asset));
        }
    });
}

// Writes the full copy and not its four numbers, so a double keeps the digits that a float would
// lose and a rotation takes no detour through angles. The flag is cleared before the setter runs.
void Pose::restore() {
    for (size_t i = 0; i < slots_.size(); ++i) {
        Slot& slot = slots_[i];
        if (!std::exchange(slot.isChanged, false) || !slot.owner) continue;
        Described& owner = *slot.owner;
        guarded([&, authored = slot.authored.get(), field = slot.field] { field->write(&owner, authored); });
    }
}

}
