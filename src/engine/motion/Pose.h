#pragma once

#include "engine/motion/ClipFields.h"
#include "engine/scene/SceneNode.h"

namespace engine {

// The fields of a node and those around it that clips change. It knows what they were before.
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

private:
    using Numbers = std::array<float, 4>;
    enum class Form { Float, Double, Vec2, Vec3, Quat, Rect, Colour, Flag, Whole, Text, Asset };
    struct Slot {
        Ref<Object> owner;
        const Field* field;
        Form form;
        std::unique_ptr<void, void (*)(void*)> authored;
        bool isChanged;
    };
    struct Sample {
        const Clip::Key* key;
        Numbers numbers;
    };
    static Sample sample(const Clip::Track& track, double time);
    static Form formOf(const FieldType& type);
    void write(int slot, const Sample& value);

    std::vector<Slot> slots_; // as the entries of the fields
};

}
