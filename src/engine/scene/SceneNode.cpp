/*
 * Keeps the tree of scene nodes: their order, their places, their components and whether they are
 * active. Live nodes are entered in the current World, which switches them and their components on
 * and off; blueprints stay outside it and never mix with live nodes in one tree. Places are stored
 * relative to the parent, and the place in the world is worked out when asked for and kept until
 * touch() drops it. The lists of siblings hold each node once, so a move takes it out of the old
 * list before parent_ or isKept_ changes.
 */
#include "engine/scene/SceneNode.h"

#include "engine/base/Guard.h"
#include "engine/base/Log.h"
#include "engine/base/Text.h"
#include "engine/scene/Layers.h"
#include "engine/scene/World.h"

namespace engine {

Ref<SceneNode> SceneNode::create(std::string name, Ref<SceneNode> parent) {
    // Below a blueprint the new node becomes part of it. Otherwise it enters the world, as a root
    // if there is no parent.
    SceneNode* node =
        World::makeBlueprint(std::move(name), parent && parent->isBlueprint_ ? parent.get() : nullptr);
    if (!parent || !parent->isBlueprint_) World::current().enter({node}, parent.get());
    return node;
}

int SceneNode::layerNamed(std::string_view name) { return Layers::find(name); }

Ref<SceneNode> SceneNode::root() const {
    auto* node = const_cast<SceneNode*>(this);
    while (node->parent_) node = node->parent_;
    return node;
}

Ref<SceneNode> SceneNode::child(int index) const {
    return index >= 0 && index < childCount() ? children_[index] : nullptr;
}

Ref<SceneNode> SceneNode::child(std::string_view name) const {
    auto found = std::find_if(children_.begin(), children_.end(),
                              [&](SceneNode* child) { return child->name == name; });
    return found == children_.end() ? nullptr : *found;
}

// Steps start at this node, even with a leading slash, and empty ones are skipped: "../Lamp//Glow"
// goes to the parent, its child Lamp, then Glow. A missing step gives none.
Ref<SceneNode> SceneNode::at(std::string_view path) const {
    Ref<SceneNode> node = const_cast<SceneNode*>(this);
    for (const std::string& step : Text::split(path, "/")) {
        if (step.empty() || step == ".") continue;
        node = step == ".." ? node->parent() : node->child(step);
        if (!node) return {};
    }
    return node;
}

void SceneNode::setActive(bool active) {
    if (active_ == active) return;
    active_ = active;
    // Under an inactive parent only the node's own flag changes, as it is off in the tree either
    // way.
    if (isBlueprint_ || (parent_ && !parent_->activeInTree_)) return;
    if (active)
        World::current().switchOn(*this);
    else
        World::current().switchOff(*this);
}

std::vector<SceneNode*>& SceneNode::siblings() const {
    if (parent_) return parent_->children_;
    if (isBlueprint_) { // the top of one has no siblings
        // Filled anew in each call, so changes made to this list are lost.
        static std::vector<SceneNode*> alone;
        return alone = {const_cast<SceneNode*>(this)};
    }
    return isKept_ ? World::current().kept : World::current().roots;
}

void SceneNode::setParent(Ref<SceneNode> parent, Keep keep) {
    // Begins at the new parent itself, so a node can't be put under itself either.
    for (SceneNode* above = parent.get(); above; above = above->parent_)
        if (above == this) throw Error(name + " can't become a child of its own descendant");
    if (parent && parent->isBlueprint_ != isBlueprint_)
        throw Error("blueprints and live nodes don't mix: copy " + name + " instead");
    if (parent.get() == parent_) return;
    if (isEnding_) return Log::warning(name + " is being destroyed and stays where it is");
    // The new parent is on its way out, so the node goes at once instead of joining it.
    if (parent && parent->isEnding_) return World::current().destroyNow(*this);
    // Read before the move, since all three are worked out through the present parent.
    Vec3 position = this->position(), scale = this->scale();
    Quat rotation = this->rotation();
    // siblings() depends on parent_ and isKept_: here it is still the old list, below it is the
    // new one.
    std::erase(siblings(), this);
    parent_ = parent.get();
    if (parent_) isKept_ = false;
    siblings().push_back(this);
    touch();
    if (keep == Keep::World) {
        setPosition(position);
        setRotation(rotation);
        Vec3 outer = parent_ ? parent_->scale() : Vec3(1, 1, 1);
        // A world scale of 6 under a parent of 2 gives a local 3. Under a parent scaled to 0 no
        // value could restore it, so 0 is used instead of dividing.
        auto share = [](float all, float outer) { return outer == 0 ? 0 : all / outer; };
        setLocalScale({share(scale.x, outer.x), share(scale.y, outer.y), share(scale.z, outer.z)});
    }
    if (isBlueprint_) return;
    // Switching comes last, when the node already has its new parent and place.
    bool active = active_ && (!parent_ || parent_->activeInTree_);
    if (active && !activeInTree_) World::current().switchOn(*this);
    if (!active && activeInTree_) World::current().switchOff(*this);
}

int SceneNode::siblingIndex() const {
    auto& all = siblings();
    return int(std::find(all.begin(), all.end(), this) - all.begin());
}

void SceneNode::setSiblingIndex(int index) {
    auto& all = siblings();
    // Taken out first, so the index counts among the others: in A, B, C, moving A to 1 gives B, A,
    // C. Too large an index means the end.
    std::erase(all, this);
    all.insert(all.begin() + std::clamp(index, 0, int(all.size())), this);
}

void SceneNode::setLocalPosition(Vec3 position) {
    position_ = position;
    touch();
}
void SceneNode::setLocalRotation(Quat rotation) {
    rotation_ = rotation.normalised();
    touch();
}
void SceneNode::setLocalScale(Vec3 scale) {
    scale_ = scale;
    touch();
}

// What lies below an unknown place is unknown already, so the walk stops there.
void SceneNode::touch() {
    // Counted even if the place was unknown already; the children are then not visited and their
    // counts stay.
    ++moves_;
    if (!isWorldKnown_) return;
    isWorldKnown_ = false;
    for (SceneNode* child : children_) child->touch();
}

const Affine& SceneNode::world() const {
    if (!isWorldKnown_) {
        world_ = Affine::make(position_, rotation_, scale_);
        // The parent's place becomes known before this one's. This keeps the rule touch() relies
        // on, that nothing is known below an unknown place.
        if (parent_) world_ = parent_->world() * world_;
        isWorldKnown_ = true;
    }
    return world_;
}

Quat SceneNode::rotation() const { return parent_ ? parent_->rotation() * rotation_ : rotation_; }
Vec3 SceneNode::scale() const { return parent_ ? parent_->scale() * scale_ : scale_; }
void SceneNode::setPosition(Vec3 position) {
    setLocalPosition(parent_ ? parent_->toLocal(position) : position);
}
void SceneNode::setRotation(Quat rotation) {
    // Takes the parent's turn off: 120 degrees in the world under a parent at 90 about the same
    // axis leaves 30.
    setLocalRotation(parent_ ? parent_->rotation().inverse() * rotation : rotation);
}

// Throws when the type isn't a component, but returns null when this node can't take it. Until it
// is accepted the new object belongs to this method, which deletes it on both paths.
Scriptlet* SceneNode::add(const Type& type) {
    auto* made = type.make();
    auto* part = dynamic_cast<Scriptlet*>(made);
    if (!part) {
        delete made;
        throw Error(type.name() + " is no component that can be made");
    }
    if (!part->fits(*this)) {
        delete part;
        Log::error(name + " can't take a " + type.name() + " as well");
        return nullptr;
    }
    // Node and type are set before the world gets the part, and it is woken only if the node is
    // active in the tree.
    part->node_ = this;
    part->type_ = &type;
    parts_.push_back(part);
    if (!isBlueprint_) {
        World::current().add(*part);
        if (activeInTree_) World::current().wake({part});
    }
    return part;
}

int SceneNode::send(std::string_view operation, const Value& argument, Receiver receiver) {
    int count = 0;
    if (activeInTree_)
        for (Scriptlet* part : std::vector(parts_)) {
            // The loop goes over a copy, as an operation may add or remove parts; one that has
            // lost its node is passed over.
            auto* found = part->node_ ? part->type_->operation(operation) : nullptr;
            if (!found) continue;
            ++count;
            guarded([&] { found->run(static_cast<Described*>(part), argument); });
        }
    if (!count && receiver == Receiver::Required)
        Log::error("nobody on " + name + " takes " + std::string(operation));
    return count;
}

int SceneNode::broadcast(std::string_view operation, const Value& argument, Receiver receiver) {
    int count = send(operation, argument);
    // Goes over a copy too. The count covers the whole tree below, so a required receiver may be
    // on any active node of it.
    for (SceneNode* child : std::vector(children_)) count += child->broadcast(operation, argument);
    if (!count && receiver == Receiver::Required)
        Log::error("nobody below " + name + " takes " + std::string(operation));
    return count;
}

// A pooled child has a life of its own, so it is left out with all that lies below it.
void SceneNode::collectLife(std::vector<Object*>& objects) {
    objects.push_back(this);
    objects.insert(objects.end(), parts_.begin(), parts_.end());
    for (SceneNode* child : children_)
        if (!child->isPooled_) child->collectLife(objects);
}

void SceneNode::beginLife() {
    isPooled_ = true;
    // Gathered before the first call, because onNodeChange() may alter the tree.
    std::vector<Object*> objects;
    collectLife(objects);
    for (Object* object : objects)
        if (auto* part = dynamic_cast<Scriptlet*>(object); part && part->node_)
            guarded([&] { part->onNodeChange(Scriptlet::NodeChange::NewLife); });
}

void SceneNode::endLife() {
    std::vector<Object*> objects;
    collectLife(objects);
    // All lives end first, since endLives() finds the routines to stop by their ended lives.
    for (Object* object : objects) object->record()->endLife();
    World::current().routines.endLives();
}

void SceneNode::keepAcrossScenes() {
    if (parent_) return Log::warning(name + " is no root and goes with its scene");
    if (isKept_ || isBlueprint_) return;
    std::erase(siblings(), this);
    // Changed between the two calls of siblings(), which moves the node from the world's roots to
    // its kept ones. Getting a parent later clears the flag.
    isKept_ = true;
    siblings().push_back(this);
}

void destroy(Ref<Object> object, double afterSeconds) {
    World::current().destroy(std::move(object), afterSeconds);
}
void destroyNow(Ref<Object> object) {
    if (object) World::current().destroyNow(*object);
}

DESCRIBE(SceneNode) {
    d.field("name", &SceneNode::name);
    d.field("tag", &SceneNode::tag);
    d.field("layer", &SceneNode::layer);
    // Active and the three placement fields go through their setters, so setting them also
    // switches the node or drops the known place.
    d.field("active", &SceneNode::isActive, &SceneNode::setActive);
    d.field("localPosition", &SceneNode::localPosition, &SceneNode::setLocalPosition);
    d.field("localEuler", &SceneNode::localEuler, &SceneNode::setLocalEuler);
    d.field("localScale", &SceneNode::localScale, &SceneNode::setLocalScale);
}

}
