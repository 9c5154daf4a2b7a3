/*
 * Runs the life of nodes and components, from entering the world to the release of their memory.
 * enter() and switchOn() collect the components that became active and wake() calls their first
 * hooks; runStarts() and run() then serve those that are on. Removal calls the closing hooks,
 * unlinks the objects and ends them, but their memory stays until dropEnded(). Hooks may change
 * nearly everything, so the loops work on copied lists and check each component again just before
 * its call.
 */
#include "engine/scene/World.h"

#include "engine/base/Guard.h"
#include "engine/scene/Time.h"

namespace engine {

namespace {

World* running = nullptr;

// Visits a copy of the list, since a visit may remove nodes from the original or add some.
template<class Visit> void walk(const std::vector<SceneNode*>& children, const Visit& visit) {
    for (SceneNode* child : std::vector(children)) visit(*child);
}

}

World::World() { running = this; }
World::~World() {
    // Comes before running is cleared, so that the destroy hooks can still call current().
    destroyAll();
    running = nullptr;
}

World& World::current() {
    if (!running) throw Error("no engine runs");
    return *running;
}

SceneNode* World::makeBlueprint(std::string name, SceneNode* parent) {
    auto* node = new SceneNode;
    node->name = std::move(name);
    node->isBlueprint_ = true;
    node->parent_ = parent;
    if (parent) parent->children_.push_back(node);
    return node;
}

void World::enter(std::vector<SceneNode*> trees, SceneNode* parent) {
    // A setter may have ended or moved one while it was filled.
    std::erase_if(trees, [](SceneNode* tree) { return !tree->record()->isPresent() || tree->parent_; });
    auto makeLive = [&](auto& self, SceneNode& node) -> void {
        node.isBlueprint_ = false;
        // What enters below an ending parent is marked as ending too, and so mayWake() refuses it.
        node.isEnding_ = parent && parent->isEnding_;
        for (Scriptlet* part : node.parts_) add(*part);
        for (SceneNode* child : node.children_) self(self, *child);
    };
    // All trees are linked and live before the first hook runs, so a hook in one tree can already
    // find the others.
    std::vector<Scriptlet*> parts;
    for (SceneNode* tree : trees) {
        tree->parent_ = parent;
        makeLive(makeLive, *tree);
        tree->siblings().push_back(tree);
        tree->touch();
    }
    // Below an inactive parent the trees stay asleep until switchOn() reaches them.
    if (parent && !parent->activeInTree_) return;
    for (SceneNode* tree : trees) collectActive(*tree, parts);
    wake(parts);
}

// Marks the nodes that are now active in the tree and lists their components.
void World::collectActive(SceneNode& node, std::vector<Scriptlet*>& parts) {
    // An inactive node cuts off everything below it, even children that are active themselves.
    if (!node.active_) return;
    node.activeInTree_ = true;
    parts.insert(parts.end(), node.parts_.begin(), node.parts_.end());
    for (SceneNode* child : node.children_) collectActive(*child, parts);
}

// All creation hooks, then all enable hooks. A hook may switch off or destroy anything: those that no longer apply
// are skipped.
void World::wake(const std::vector<Scriptlet*>& parts) {
    for (Scriptlet* part : parts)
        if (mayWake(*part)) guarded([&] { part->onNodeChange(Scriptlet::NodeChange::Activated); });
    for (Scriptlet* part : parts) {
        // An age other than 0 means that onCreate has been called; a component that is switched on
        // again gets no second one.
        if (part->age_ || !mayWake(*part)) continue;
        part->age_ = ++ages_;
        // Each bit of hooks() stands for one hook: with the bits 0 and 2 set, the component joins
        // the lists 0 and 2.
        for (int hook = 0; hook < Scriptlet::HookCount; ++hook)
            if (part->type_->hooks() >> hook & 1) hooks_[hook].added.push_back(part);
        Binding::SetUp setUp(part);
        guarded([&] { part->onCreate(); });
    }
    for (Scriptlet* part : parts) enable(*part);
}

bool World::mayWake(const Scriptlet& part) const {
    return part.node_ && part.node_->activeInTree_ && !part.node_->isEnding_ && !part.isEnding_ &&
           !isClosing_;
}

void World::enable(Scriptlet& part) {
    // Age 0 keeps out a component whose turn in the creation round of wake() hasn't come; that
    // wake() enables it later.
    if (part.isOn_ || !part.enabled_ || !part.age_ || !mayWake(part)) return;
    part.isOn_ = true;
    // One that goes off and on again before its start is listed twice; runStarts() skips the
    // second entry by isStarted_.
    if (!part.isStarted_) starts_.push_back(&part);
    part.isEnabling_ = true;
    guarded([&] { part.onEnable(); });
    part.isEnabling_ = false;
}

void World::disable(Scriptlet& part) {
    // The flag falls before the hook runs, so a nested call can't raise onDisable twice.
    if (std::exchange(part.isOn_, false)) {
        part.whileOn_.reset();
        guarded([&] { part.onDisable(); });
    }
    // Also for a component that was off already.
    routines.stopAll(part);
}

void World::switchOn(SceneNode& top) {
    std::vector<Scriptlet*> parts;
    collectActive(top, parts);
    wake(parts);
}

void World::switchOff(SceneNode& top) {
    std::vector<Scriptlet*> parts;
    auto collect = [&](auto& self, SceneNode& node) -> void {
        // A node that was inactive already ends the descent, as everything below it is off too.
        if (!std::exchange(node.activeInTree_, false)) return;
        parts.insert(parts.end(), node.parts_.begin(), node.parts_.end());
        for (SceneNode* child : node.children_) self(self, *child);
    };
    collect(collect, top);
    for (Scriptlet* part : parts) {
        if (!part->node_ || part->node_->activeInTree_) continue; // a hook woke or ended it meanwhile
        disable(*part);
        guarded([&] { part->onNodeChange(Scriptlet::NodeChange::Deactivated); });
    }
}

void World::add(Scriptlet& part) {
    size_t type = part.type_->index();
    if (type >= components_.size()) {
        components_.resize(type + 1);
        typesInUse_.resize(type / 64 + 1);
    }
    // One bit for each type, 64 to a word: type 70 is bit 6 of word 1.
    typesInUse_[type / 64] |= uint64_t(1) << type % 64;
    part.slot_ = int(components_[type].size());
    components_[type].push_back(&part);
}

void World::forget(Scriptlet& part) {
    if (part.slot_ < 0) return;
    size_t type = part.type_->index();
    auto& list = components_[type];
    // The last component moves into the gap, which avoids shifting the rest but changes the order
    // of the list. If the part is itself the last, it is put onto itself and then popped.
    list[part.slot_] = list.back();
    list[part.slot_]->slot_ = part.slot_;
    list.pop_back();
    if (list.empty()) typesInUse_[type / 64] &= ~(uint64_t(1) << type % 64);
    part.slot_ = -1;
}

void World::runStarts() {
    // An onStart may enable further components; they land in the emptied starts_ and get their
    // start in the next round of this loop.
    while (!starts_.empty()) {
        auto due = std::exchange(starts_, {});
        std::stable_sort(due.begin(), due.end(), isEarlier);
        for (Scriptlet* part : due) {
            // One that is off now loses its entry; enable() lists it again.
            if (part->isStarted_ || !part->isOn_) continue;
            part->isStarted_ = true;
            Binding::SetUp setUp(part);
            guarded([&] { part->onStart(); });
        }
    }
}

bool World::isEarlier(const Scriptlet* a, const Scriptlet* b) {
    // A lower order wins, and age decides among equals: order 0 with age 9 comes before order 1
    // with age 2.
    return std::pair(a->type_->order(), a->age_) < std::pair(b->type_->order(), b->age_);
}

void World::run(Scriptlet::Hook hook) {
    static constexpr void (Scriptlet::*calls[])() = {&Scriptlet::onFrame, &Scriptlet::onLateFrame,
                                                     &Scriptlet::onFixedStep, &Scriptlet::onGui,
                                                     &Scriptlet::onMotion};
    // The table is indexed by the hook, so its entries must stand in the sequence of
    // Scriptlet::Hook.
    auto call = calls[hook];
    HookList& list = hooks_[hook];
    // Newcomers join only here, and list.parts doesn't grow during the pass. dropEnded() must not
    // run inside a pass, as it erases from the list being walked.
    for (Scriptlet* part : std::exchange(list.added, {}))
        list.parts.insert(std::upper_bound(list.parts.begin(), list.parts.end(), part, isEarlier), part);
    for (Scriptlet* part : list.parts)
        if (part->isOn_ && (part->isStarted_ || hook == Scriptlet::Motion)) guarded([&] { (part->*call)(); });
}

void World::tellAll(const std::function<void(Scriptlet&)>& hook) {
    // Collected first, because a hook may add or forget components and so change the lists. Those
    // lists are in no useful order, hence the sorting.
    std::vector<Scriptlet*> all;
    for (auto& list : components_)
        std::copy_if(list.begin(), list.end(), std::back_inserter(all),
                     [](auto* part) { return part->isOn_; });
    std::sort(all.begin(), all.end(), isEarlier);
    for (Scriptlet* part : all)
        if (part->isOn_) guarded([&] { hook(*part); });
}

void World::destroy(Ref<Object> object, double afterSeconds) {
    // Even with a delay of 0 the object lives until the next removeDue().
    if (object) doomed_.push_back({std::move(object), Time::now() + afterSeconds});
}

void World::removeDue() {
    // The small margin absorbs rounding in the sum of time and delay.
    double now = Time::now() + 1e-9;
    auto due = std::stable_partition(doomed_.begin(), doomed_.end(),
                                     [&](const Doomed& one) { return one.at > now; });
    // Moved out before any hook runs, since a hook may call destroy() and make doomed_ grow.
    std::vector<Doomed> removed(std::make_move_iterator(due), std::make_move_iterator(doomed_.end()));
    doomed_.erase(due, doomed_.end());
    for (Doomed& one : removed)
        if (one.object) destroyNow(*one.object);
    dropEnded();
}

void World::destroyNow(Object& object) {
    if (auto* node = dynamic_cast<SceneNode*>(&object))
        remove(*node);
    else if (auto* part = dynamic_cast<Scriptlet*>(&object))
        remove(*part);
    else
        Object::end(&object);
}

// From here on nothing in the tree wakes any more, whatever the hooks do, and what they put there goes with it.
void World::remove(SceneNode& node) {
    if (node.isEnding_) return; // its hooks are running
    std::vector<Scriptlet*> parts;
    auto collect = [&](auto& self, SceneNode& at) -> void {
        at.isEnding_ = true;
        parts.insert(parts.end(), at.parts_.begin(), at.parts_.end());
        for (SceneNode* child : at.children_) self(self, *child);
    };
    collect(collect, node);
    // Every component is disabled before the first is finished, so an onDisable still finds its
    // neighbours undestroyed. The check of node_ skips those that a hook has removed.
    for (Scriptlet* part : parts)
        if (part->node_) disable(*part);
    for (Scriptlet* part : parts)
        if (part->node_) finish(*part);
    std::erase(node.siblings(), &node);
    // Walks the tree afresh instead of using `parts`, and so reaches what the hooks have added.
    auto end = [&](auto& self, SceneNode& at) -> void {
        for (Scriptlet* part : at.parts_) {
            forget(*part);
            part->node_ = nullptr;
            Object::end(part);
        }
        for (SceneNode* child : at.children_) self(self, *child);
        at.activeInTree_ = false;
        Object::end(&at);
    };
    end(end, node);
}

void World::remove(Scriptlet& part) {
    // isEnding_ stops a second removal that starts from within the hooks below.
    if (!part.node_ || std::exchange(part.isEnding_, true)) return;
    disable(part);
    if (part.node_) finish(part);
    if (!part.node_) return; // a hook ended the node
    std::erase(part.node_->parts_, &part);
    forget(part);
    part.node_ = nullptr;
    Object::end(&part);
}

void World::finish(Scriptlet& part) {
    part.whileThere_.reset();
    // Only a component that had its onCreate gets onDestroy; the Removed change goes to the others
    // as well.
    if (std::exchange(part.age_, 0)) guarded([&] { part.onDestroy(); });
    guarded([&] { part.onNodeChange(Scriptlet::NodeChange::Removed); });
}

bool World::dropEnded() {
    // A null node_ marks an ended component. The lists must lose these pointers before freeEnded()
    // may release what they point to.
    auto hasEnded = [](const Scriptlet* part) { return !part->node_; };
    for (HookList& list : hooks_) {
        std::erase_if(list.parts, hasEnded);
        std::erase_if(list.added, hasEnded);
    }
    std::erase_if(starts_, hasEnded);
    return Object::freeEnded();
}

void World::destroyScene() {
    destroyRoots(false);
    Object::forgetBindings();
}

void World::destroyAll() {
    // Repeats until a round has nothing left to free.
    do {
        destroyRoots(true);
        doomed_.clear();
        Object::forgetBindings();
    } while (dropEnded());
}

// Destroy hooks may make new nodes, and those again; at some point no more of them wake.
void World::destroyRoots(bool keptToo) {
    for (int round = 0; !roots.empty() || (keptToo && !kept.empty()); ++round) {
        // The rounds 0 to 9 let new nodes wake. From round 10 on mayWake() refuses, so no onCreate
        // or onEnable can make more.
        isClosing_ = round >= 10;
        walk(roots, [&](SceneNode& root) { remove(root); });
        if (keptToo) walk(kept, [&](SceneNode& root) { remove(root); });
    }
    isClosing_ = false;
}

// Climbs from both to the node that holds them: what is just below it there decides.
bool World::isBefore(const Scriptlet* a, const Scriptlet* b) {
    auto depthOf = [](const SceneNode* node) {
        int depth = 0;
        for (; node; node = node->parent_) ++depth;
        return depth;
    };
    const SceneNode *nodeA = a->node_, *nodeB = b->node_, *belowA = nullptr, *belowB = nullptr;
    auto climb = [](const SceneNode*& node, const SceneNode*& below) {
        below = node;
        node = node->parent_;
    };
    // Brings both to the same depth first: with depths 4 and 2, A climbs twice. From there they
    // climb together until they meet, at null if they are in different trees.
    int deeper = depthOf(nodeA) - depthOf(nodeB);
    for (; deeper > 0; --deeper) climb(nodeA, belowA);
    for (; deeper < 0; ++deeper) climb(nodeB, belowB);
    while (nodeA != nodeB) {
        climb(nodeA, belowA);
        climb(nodeB, belowB);
    }
    auto firstOf = [](auto& list, auto* one, auto* other) {
        // The result is used without a check for the end, so at least one of the two must be in
        // the list.
        return *std::ranges::find_if(list, [&](auto* next) { return next == one || next == other; }) == one;
    };
    if (!belowA && !belowB) return a != b && firstOf(a->node_->parts_, a, b);
    // One node lies above the other; the component on the upper one comes first.
    if (!belowA || !belowB) return !belowA;
    if (!nodeA && belowA->isKept_ != belowB->isKept_) return belowB->isKept_;
    return firstOf(belowA->siblings(), belowA, belowB);
}

}
