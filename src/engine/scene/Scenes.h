// The active scene: one at a time, found by its name among the packed ones.
//
// load() returns at once; the old scene keeps running meanwhile. The change happens at the start of a later frame:
// the old tree is destroyed with its hooks, `unloaded`, the new tree is built whole, its creation hooks, its enable
// hooks, `activeChanged`, `loaded`, the load is done, start hooks. An unknown scene leaves the old one as it is.
#pragma once

#include "engine/base/Colour.h"
#include "engine/base/Event.h"
#include "engine/base/Job.h"
#include "engine/scene/World.h"

namespace engine {

enum class Case { Exact, Ignore };

// A scene on its way; a routine may wait for it.
class SceneLoad {
public:
    bool done() const { return state_->isDone; }
    bool failed() const { return state_->hasFailed; }
    float progress() const { return state_->progress; }
    bool keepWaiting() const { return !done(); }

private:
    friend class Scenes;
    struct State {
        std::string name;
        float progress = 0;
        bool isDone = false, hasFailed = false;
    };
    std::shared_ptr<State> state_ = std::make_shared<State>();
};

class Scenes {
public:
    static SceneLoad load(std::string name);
    static std::string activeName();
    static std::vector<Ref<SceneNode>> roots(); // of the active scene

    // Through the active scene in tree order, then through kept nodes. Cheap enough to ask every frame.
    template<class T> static Ref<T> find(Inactive inactive = Inactive::Skip);
    template<class T> static std::vector<Ref<T>> findAll(Inactive inactive = Inactive::Skip);
    static Ref<SceneNode> findByTag(std::string_view tag); // active ones
    static Ref<SceneNode> findByName(std::string_view name, Inactive inactive = Inactive::Skip,
                                     Case letters = Case::Exact);

    static Event<std::string> unloaded, loaded;
    static Event<std::string, std::string> activeChanged; // old, new

    static inline Colour ambient; // the light that tints the sprites of the world; white in a new scene

    // Finds a scene by name. The engine sets one for the packed scenes, a test may set its own.
    using Builder = std::function<std::vector<SceneNode*>()>; // makes its trees, as blueprints
    struct Found {
        std::function<Builder()> open = {}; // empty or giving nothing: no such scene, or a damaged one
        Job reading = {};                   // over before open() is called
    };
    using Source = std::function<Found(const std::string& name)>;
    static void setSource(Source source);

private:
    friend class Engine;
    // The types of components that are a T, as bits. Each is tested once, when one of it is there.
    struct Kin {
        bool (*fits)(Scriptlet*);
        std::vector<uint64_t> tested{}, fitting{};
    };
    template<class T> static Kin& kin() {
        static Kin kin{[](Scriptlet* part) { return componentAs<T>(part) != nullptr; }};
        return kin;
    }

    static void reset();
    static void change(); // to what was asked for, if anything
    template<class Visit> static void eachList(Kin& kin, const Visit& visit);
    static Scriptlet* first(Kin& kin, Inactive inactive);
    static std::vector<Scriptlet*> all(Kin& kin, Inactive inactive);
};

template<class T> Ref<T> Scenes::find(Inactive inactive) {
    Scriptlet* found = first(kin<T>(), inactive);
    return found ? Ref<T>(componentAs<T>(found), *found) : Ref<T>();
}

template<class T> std::vector<Ref<T>> Scenes::findAll(Inactive inactive) {
    std::vector<Ref<T>> found;
    for (Scriptlet* part : all(kin<T>(), inactive)) found.push_back({componentAs<T>(part), *part});
    return found;
}

}
