/*
 * Turns packed data into blueprint trees in two steps. make() creates nodes and components and
 * notes where each one's fields are; fill() then reads those fields. Several make() calls may come
 * before one fill(): the numbering runs on, so find() can resolve references between the trees.
 */
#include "engine/scene/TreeReader.h"

#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/scene/World.h"

namespace engine {

namespace {

Vec3 vector(const Data& data) {
    return {float(data[0].number()), float(data[1].number()), float(data[2].number())};
}

}

SceneNode* TreeReader::make(const Data& data, SceneNode* parent) {
    SceneNode* node = World::makeBlueprint("", parent);
    // Noted before the children, which gives the depth-first numbers. The components count from
    // firstPart, so `parts` has to come before `children` in the data. A root with two components
    // and a child with one get firstPart 0 and 2.
    nodes_.push_back({node, parts_.size()});
    for (auto& [key, value] : data.map()) {
        if (key == "node") {
            node->name = value.text();
        } else if (key == "tag") {
            node->tag = value.text();
        } else if (key == "layer") {
            node->layer = int(value.whole());
        } else if (key == "active") {
            node->setActive(value.flag());
        } else if (key == "position") {
            node->setLocalPosition(vector(value));
        } else if (key == "rotation") {
            node->setLocalEuler(vector(value));
        } else if (key == "scale") {
            node->setLocalScale(vector(value));
        } else if (key == "parts") {
            for (auto& [name, fields] : value.map()) {
                const Type* type = Type::find(name);
                bool isKnown = type && type->isA(Type::of<Scriptlet>()) && type->canMake();
                if (!isKnown) Log::warning("there is no component class " + name, node->name);
                // An unknown class still takes an entry, or the numbers of all later components
                // would shift.
                parts_.push_back({isKnown ? node->add(*type) : nullptr, &fields});
            }
        } else if (key == "children") {
            for (const Data& child : value.list()) make(child, node);
        }
    }
    return node;
}

void TreeReader::fill() {
    for (const Part& part : parts_)
        if (part.made) FieldReader::fill(*part.made, Type::of(*part.made), *part.fields);
    for (const Part& part : parts_)
        if (part.made) guarded([&] { part.made->onLoaded(); });
}

Object* TreeReader::find(const Data& reference, const Type& wanted) const {
    if (!reference.is<Data::List>()) return FieldReader::find(reference, wanted);
    // A negative number becomes a huge one here and fails the range check.
    auto number = size_t(reference[0].whole());
    if (number >= nodes_.size()) return nullptr;
    if (!reference[1]) return nodes_[number].made;
    // In the example at make(), the reference [1, 0] leads to 2 + 0, the third entry of parts_.
    size_t part = nodes_[number].firstPart + size_t(reference[1].whole());
    return part < parts_.size() ? parts_[part].made : nullptr;
}

}
