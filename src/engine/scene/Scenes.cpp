/*
 * Queues the scenes asked for, swaps the world's tree for the next one whose reading is over, and
 * searches the live world for components and nodes. load() only adds to the queue; each change()
 * takes at most one entry from its front, so requests are met in the order they came. Component
 * searches go through the world's lists by type, while node searches walk the trees themselves.
 */
#include "engine/scene/Scenes.h"

#include "engine/base/Log.h"
#include "engine/base/Text.h"

namespace engine {

Event<std::string> Scenes::unloaded, Scenes::loaded;
Event<std::string, std::string> Scenes::activeChanged;

namespace {

std::string active;
Scenes::Source source;

struct Waiting {
    SceneLoad load;
    Scenes::Found scene;
};
std::deque<Waiting> waiting;

}

void Scenes::reset() {
    unloaded.clear();
    loaded.clear();
    activeChanged.clear();
    active.clear();
    source = {};
    waiting.clear();
    ambient = {};
}

void Scenes::setSource(Source newSource) { source = std::move(newSource); }
std::string Scenes::activeName() { return active; }
std::vector<Ref<SceneNode>> Scenes::roots() {
    auto& roots = World::current().roots;
    return {roots.begin(), roots.end()};
}

SceneLoad Scenes::load(std::string name) {
    SceneLoad load;
    load.state_->name = std::move(name);
    // The queued copy shares its state with the returned one, which is how change() reports to the
    // caller. Without a source, the load fails later, in change().
    waiting.push_back({load, source ? source(load.state_->name) : Found()});
    return load;
}

void Scenes::change() {
    if (waiting.empty() || waiting.front().scene.reading.keepWaiting()) return;
    // Taken off the queue before any hook or handler runs, so a load() from one of them only adds
    // a new entry.
    auto [load, scene] = std::move(waiting.front());
    waiting.pop_front();
    if (Builder build = scene.open ? scene.open() : Builder()) {
        World& world = World::current();
        // The name changes before the old tree goes: its last hooks already get the new one from
        // activeName().
        std::string old = std::exchange(active, load.state_->name);
        world.destroyScene();
        unloaded.raise(old);
        ambient = {};
        world.enter(build());
        activeChanged.raise(old, active);
        loaded.raise(active);
    } else {
        Log::error("there is no scene " + load.state_->name);
        load.state_->hasFailed = true;
    }
    // A failed load is done as well, or a routine waiting for it would never go on.
    load.state_->progress = 1;
    load.state_->isDone = true;
}

template<class Visit> void Scenes::eachList(Kin& kin, const Visit& visit) {
    auto& lists = World::current().components();
    auto& inUse = World::current().typesInUse();
    auto eachBit = [](uint64_t bits, auto call) {
        // Clears the lowest set bit each round: 10100 in binary calls with 2, then 4.
        for (; bits; bits &= bits - 1) call(size_t(std::countr_zero(bits)));
    };
    if (kin.tested.size() < inUse.size()) {
        kin.tested.resize(inUse.size());
        kin.fitting.resize(inUse.size());
    }
    for (size_t i = 0; i < inUse.size(); ++i) {
        eachBit(inUse[i] & ~kin.tested[i], [&](size_t bit) {
            // One component answers for its whole type. Bit 5 of word 1 is list 69, and a set bit
            // must mean that this list isn't empty, because of front().
            if (kin.fits(lists[i * 64 + bit].front())) kin.fitting[i] |= uint64_t(1) << bit;
        });
        kin.tested[i] |= inUse[i];
        eachBit(inUse[i] & kin.fitting[i], [&](size_t bit) { visit(lists[i * 64 + bit]); });
    }
}

Scriptlet* Scenes::first(Kin& kin, Inactive inactive) {
    Scriptlet* first = nullptr;
    eachList(kin, [&](const std::vector<Scriptlet*>& parts) {
        // Keeps the earliest in tree order without sorting, as the lists are grouped by type.
        for (Scriptlet* part : parts)
            if ((inactive == Inactive::Include || part->node()->isActiveInTree()) &&
                (!first || World::isBefore(part, first)))
                first = part;
    });
    return first;
}

std::vector<Scriptlet*> Scenes::all(Kin& kin, Inactive inactive) {
    std::vector<Scriptlet*> all;
    eachList(kin, [&](const std::vector<Scriptlet*>& parts) {
        std::copy_if(parts.begin(), parts.end(), std::back_inserter(all), [&](Scriptlet* part) {
            return inactive == Inactive::Include || part->node()->isActiveInTree();
        });
    });
    std::sort(all.begin(), all.end(), World::isBefore);
    return all;
}

namespace {

template<class Fits> Ref<SceneNode> findNode(const Fits& fits, Inactive inactive) {
    auto search = [&](auto& self, Ref<SceneNode> node) -> Ref<SceneNode> {
        // Cuts off the whole branch, since nothing below an inactive node is active in the tree.
        if (inactive == Inactive::Skip && !node->isActiveInTree()) return {};
        if (fits(*node)) return node;
        for (int i = 0; i < node->childCount(); ++i)
            if (auto found = self(self, node->child(i))) return found;
        return {};
    };
    for (auto* roots : {&World::current().roots, &World::current().kept})
        for (SceneNode* root : *roots)
            if (auto found = search(search, root)) return found;
    return {};
}

}

Ref<SceneNode> Scenes::findByTag(std::string_view tag) {
    return findNode([&](const SceneNode& node) { return node.tag == tag; }, Inactive::Skip);
}

Ref<SceneNode> Scenes::findByName(std::string_view name, Inactive inactive, Case letters) {
    std::string wanted = letters == Case::Ignore ? Text::lower(name) : std::string(name);
    return findNode(
        [&](const SceneNode& node) {
            return (letters == Case::Ignore ? Text::lower(node.name) : node.name) == wanted;
        },
        inactive);
}

}
