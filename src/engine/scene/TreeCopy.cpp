/*
 * Duplicates a node tree and puts the duplicate under a parent or among the roots. Both
 * instantiate functions build it as a blueprint, place it, and only then let enter() hand it on,
 * so that hooks run on a complete tree in its final position. During the copying, copy_ in each
 * source node and component leads to its counterpart; that is how references are redirected.
 */
#include "engine/base/Guard.h"
#include "engine/scene/World.h"

namespace engine {

// Copies a tree in two rounds: first all nodes and components, then all fields, so that a reference finds the copy
// of what it points at wherever that stands in the tree. A setter may copy the same tree meanwhile.
class TreeCopy {
public:
    explicit TreeCopy(const SceneNode& source) : top_(copyNodes(source, nullptr)) {
        for (auto [part, outer] : parts_) guarded([part = part] { copyFields(*part, *part->copy_); });
        // Puts back what copy_ held before. When a setter copies the same tree during the loop
        // above, the outer copying thus finds its own counterparts again.
        for (auto& [node, outer] : nodes_) node->copy_ = outer;
        for (auto& [part, outer] : parts_) part->copy_ = outer;
    }
    SceneNode* top() const { return top_; }

private:
    SceneNode* copyNodes(const SceneNode& source, SceneNode* parent) {
        SceneNode* copy = World::makeBlueprint(source.name, parent);
        copy->tag = source.tag;
        copy->layer = source.layer;
        copy->active_ = source.active_;
        copy->position_ = source.position_;
        copy->rotation_ = source.rotation_;
        copy->scale_ = source.scale_;
        // The source is const to callers, but its copy_ is written here and restored by the
        // constructor.
        auto* node = const_cast<SceneNode*>(&source);
        nodes_.emplace_back(node, std::exchange(node->copy_, copy));
        for (Scriptlet* part : source.parts_) {
            parts_.emplace_back(part, std::exchange(part->copy_, copy->add(*part->type_)));
        }
        for (const SceneNode* child : source.children_) copyNodes(*child, copy);
        return copy;
    }

    // After the plain copy a reference still points into the source tree. A field with a place in
    // memory is redirected there; one without goes through a temporary value, written back only if
    // a reference in it changed.
    static void copyFields(const Scriptlet& source, Scriptlet& copy) {
        const Described* from = &source;
        Described* to = &copy;
        for (const Field* field : source.type_->fields()) {
            field->copy(to, from);
            if (!field->type().holdsReferences) continue;
            if (void* place = field->place(to)) {
                redirect(field->type(), place);
            } else {
                std::unique_ptr<void, void (*)(void*)> value(field->type().make(), field->type().free);
                field->read(to, value.get());
                if (redirect(field->type(), value.get())) field->write(to, value.get());
            }
        }
    }

    // Turns references into the source tree to the copy. True when there were some.
    static bool redirect(const FieldType& type, void* place) {
        bool changed = false;
        if (type.kind == FieldKind::Reference) {
            Object* target = type.target(place);
            Object* copy = nullptr;
            // A null target fails both casts, and a target with no copy_ gives null as well:
            // either way the reference stays as it is.
            if (auto* part = dynamic_cast<Scriptlet*>(target))
                copy = part->copy_;
            else if (auto* node = dynamic_cast<SceneNode*>(target))
                copy = node->copy_;
            if (copy) type.refer(place, copy);
            return copy;
        }
        if (type.kind == FieldKind::Record) {
            for (const Field* field : type.type().fields())
                if (void* inner = field->type().holdsReferences ? field->place(place) : nullptr)
                    changed |= redirect(field->type(), inner);
            return changed;
        }
        // The recursion stands to the right of |=, which doesn't short-circuit, so later elements
        // are redirected even after one has changed.
        for (size_t i = 0; i < type.count(place); ++i) changed |= redirect(*type.element, type.at(place, i));
        return changed;
    }

    // Of the source, with the copy that a copying around this one has made.
    std::vector<std::pair<SceneNode*, SceneNode*>> nodes_;
    std::vector<std::pair<Scriptlet*, Scriptlet*>> parts_;
    // Must stay below the two lists: members are initialised in order of declaration, and
    // copyNodes() fills the lists while it makes top_.
    SceneNode* top_;
};

static Ref<SceneNode> enter(SceneNode* copy, const Ref<SceneNode>& parent) {
    // A record without a living object means that a parent was given and has ended. A reference
    // that was null from the start has no record, and its copy becomes a root.
    if (parent.record() && !parent)
        destroyNow(copy); // a setter ended the parent meanwhile
    else if (parent && parent->isBlueprint())
        copy->setParent(parent, Keep::Local);
    else
        World::current().enter({copy}, parent.get());
    return copy;
}

Ref<SceneNode> instantiate(Ref<SceneNode> source, Ref<SceneNode> parent, Keep keep) {
    SceneNode* copy = TreeCopy(*source).top();
    if (keep == Keep::World && parent) {
        // The source's place as seen from the parent: with a plain parent at x = 5 and the source
        // at x = 8, the copy gets the local x = 3.
        Affine place = parent->world().inverse() * source->world();
        copy->setLocalPosition(place.origin);
        copy->setLocalRotation(parent->rotation().inverse() * source->rotation());
    }
    return enter(copy, parent);
}

Ref<SceneNode> instantiateAt(Ref<SceneNode> source, Vec3 position, Quat rotation, Ref<SceneNode> parent) {
    SceneNode* copy = TreeCopy(*source).top();
    copy->setLocalPosition(parent ? parent->toLocal(position) : position);
    copy->setLocalRotation(parent ? parent->rotation().inverse() * rotation : rotation);
    return enter(copy, parent);
}

}
