#include "engine/motion/Pose.h"

#include "engine/base/Colour.h"
#include "engine/base/Describe.h"
#include "engine/base/Guard.h"
#include "engine/base/Maths.h"
#include "engine/base/Rect.h"

namespace engine {

void Pose::include(SceneNode& node, const ClipFields& fields) {
    for (size_t i = slots_.size(); i < fields.entries().size(); ++i) {
        auto& [path, component, field] = fields.entries()[i];
        Ref<SceneNode> place = node.at(path);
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
        slots_.push_back({std::move(owner), field, formOf(field->type()), std::move(authored), false});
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

Pose::Sample Pose::sample(const Clip::Track& track, double time) {
    auto next = std::upper_bound(track.keys.begin(), track.keys.end(), time,
                                 [](double time, const Clip::Key& key) { return time < key.time; });
    const Clip::Key& key = next == track.keys.begin() ? *next : next[-1];
    if (next == track.keys.begin() || next == track.keys.end()) return {&key, key.numbers};
    float share = float((time - key.time) / (next->time - key.time));
    if (!track.ease.keys().empty()) share = track.ease(share);
    Sample value{&key, {}};
    for (size_t i = 0; i < 4; ++i) value.numbers[i] = lerp(key.numbers[i], next->numbers[i], share);
    return value;
}

void Pose::show(const ClipFields& fields, const Clip& clip, double time) {
    auto& slots = fields.tracks(clip);
    for (size_t i = 0; i < slots.size() && i < clip.tracks.size(); ++i)
        if (slots[i] >= 0 && !clip.tracks[i].keys.empty()) write(slots[i], sample(clip.tracks[i], time));
}

void Pose::mix(const ClipFields& fields, const Clip& clip, double time, const Clip& other, double otherTime,
               float share) {
    auto &slots = fields.tracks(clip), &otherSlots = fields.tracks(other);
    for (size_t i = 0; i < slots.size(); ++i) {
        if (slots[i] < 0 || clip.tracks[i].keys.empty()) continue;
        if (std::find(otherSlots.begin(), otherSlots.end(), slots[i]) == otherSlots.end())
            write(slots[i], sample(clip.tracks[i], time));
    }
    for (size_t i = 0; i < otherSlots.size(); ++i) {
        if (otherSlots[i] < 0 || other.tracks[i].keys.empty()) continue;
        Sample value = sample(other.tracks[i], otherTime);
        auto both = std::find(slots.begin(), slots.end(), otherSlots[i]);
        if (both != slots.end() && !clip.tracks[both - slots.begin()].keys.empty()) {
            Sample old = sample(clip.tracks[both - slots.begin()], time);
            for (size_t n = 0; n < 4; ++n) value.numbers[n] = lerp(old.numbers[n], value.numbers[n], share);
        }
        write(otherSlots[i], value);
    }
}

// A setter may do anything, so nothing here is touched after it.
void Pose::write(int place, const Sample& value) {
    Slot& slot = slots_[place];
    if (!slot.owner) return;
    slot.isChanged = true;
    Described& owner = *slot.owner;
    const Field& field = *slot.field;
    auto& n = value.numbers;
    auto put = [&](const auto& converted) { field.write(&owner, &converted); };
    guarded([&, form = slot.form] {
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
            return field.set(owner, int64_t(value.key->numbers[0]));
        case Form::Text:
            return put(value.key->text);
        case Form::Asset:
            return field.set(owner, Ref<Object>(value.key->asset));
        }
    });
}

void Pose::restore() {
    for (size_t i = 0; i < slots_.size(); ++i) {
        Slot& slot = slots_[i];
        if (!std::exchange(slot.isChanged, false) || !slot.owner) continue;
        Described& owner = *slot.owner;
        guarded([&, authored = slot.authored.get(), field = slot.field] { field->write(&owner, authored); });
    }
}

}
