// What is in the game now: the trees of the active scene and those kept across scenes, with the hooks that are due.
// It is behind SceneNode, Scriptlet and Scenes; game code calls those.
#pragma once

#include "engine/scene/Routines.h"
#include "engine/scene/SceneNode.h"

namespace engine {

class World {
public:
    World();
    ~World();
    World(const World&) = delete;
    static World& current(); // throws when no engine runs

    // A tree under construction is a blueprint: in no scene, without hooks. Entering makes it live, all at once.
    static SceneNode* makeBlueprint(std::string name, SceneNode* parent = nullptr);
    void enter(std::vector<SceneNode*> trees, SceneNode* parent = nullptr);

    void runStarts();
    void run(Scriptlet::Hook hook);
    void tellAll(const std::function<void(Scriptlet&)>& hook); // every active component
    void removeDue();

    void destroy(Ref<Object> object, double afterSeconds);
    void destroyNow(Object& object);
    void destroyScene(); // all but what is kept; ended objects lose the memory that only bound actions kept
    void destroyAll();

    // Components by type index; empty lists for types of which there are none.
    const std::vector<std::vector<Scriptlet*>>& components() const { return components_; }
    // A bit for each list that isn't empty.
    const std::vector<uint64_t>& typesInUse() const { return typesInUse_; }
    static bool isBefore(const Scriptlet* a, const Scriptlet* b); // in tree order, kept trees last

    std::vector<SceneNode*> roots, kept;
    Routines routines;

private:
    friend class SceneNode;
    friend class Scriptlet;

    struct HookList {
        std::vector<Scriptlet*> parts; // by order, then by age
        std::vector<Scriptlet*> added; // during a pass: they join the next one
    };
    struct Doomed {
        Ref<Object> object;
        double at;
    };

    void add(Scriptlet& part);
    void forget(Scriptlet& part);
    void switchOn(SceneNode& top);
    void switchOff(SceneNode& top);
    static void collectActive(SceneNode& node, std::vector<Scriptlet*>& parts);
    void wake(const std::vector<Scriptlet*>& parts);
    bool mayWake(const Scriptlet& part) const;
    static bool isEarlier(const Scriptlet* a, const Scriptlet* b);
    void enable(Scriptlet& part);
    void disable(Scriptlet& part);
    void remove(SceneNode& node);
    void remove(Scriptlet& part);
    static void finish(Scriptlet& part);
    void destroyRoots(bool keptToo);
    bool dropEnded(); // false when there was nothing

    std::vector<std::vector<Scriptlet*>> components_;
    std::vector<uint64_t> typesInUse_;
    std::array<HookList, Scriptlet::HookCount> hooks_;
    std::vector<Scriptlet*> starts_;
    std::vector<Doomed> doomed_;
    long ages_ = 0;
    bool isClosing_ = false;
};

}
