// The fields of a node and those around it that clips change. It knows what they were before.
#pragma once

#include "engine/motion/ClipFields.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class Pose {
public:
    Pose(SceneNode& node, const ClipFields& fields) { include(node, fields); }
    // Fields that joined since. What is missing around this node is left out.
    void include(SceneNode& node, const ClipFields& fields);

    void show(const ClipFields& fields, const Clip& clip, double time);
    // Mixes the numbers that both change; of the rest each shows its own.
    void mix(const ClipFields& fields, const Clip& clip, double time, const Clip& other, double otherTime,
             float share);
    void restore(); // what was changed

    // To lay several clips over each other before anything is changed: a value for each field, in the order of the
    // fields' entries.
    struct Value {
        const Clip::Key* key = nullptr; // of what has no numbers to mix; null: as it was before
        std::array<float, 4> numbers = {};
    };
    void rest(std::vector<Value>& values) const; // as it was before
    // From key to key it runs smoothly, without swinging beyond them.
    void lay(const ClipFields& fields, const Clip& clip, double time, std::vector<Value>& values) const;
    void show(const std::vector<Value>& values);

private:
    enum class Form {
        Float,
        Double,
        Vec2,
        Vec3,
        Quat,
        Rect,
        Colour,
        Flag,
        Whole,
        Text,
        Asset
    }; // the last four jump
    struct Slot {
        Ref<Object> owner;
        const Field* field;
        Form form;
        std::unique_ptr<void, void (*)(void*)> authored;
        std::array<float, 4> numbers; // the same, if it has any
        bool isChanged;
    };
    static Value sample(const Clip& clip, size_t track, double time, bool smooth = false);
    static Form formOf(const FieldType& type);
    static std::array<float, 4> numbersOf(Form form, const void* value);
    void write(size_t slot, const Value& value);

    std::vector<Slot> slots_; // as the entries of the fields
};

}
