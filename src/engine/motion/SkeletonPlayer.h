// Moves the bones below a node: what Skeleton and UiSkeleton share. Skeletal tells of it.
#pragma once

#include "engine/base/Event.h"
#include "engine/motion/Bone.h"
#include "engine/motion/Move.h"
#include "engine/motion/Playhead.h"
#include "engine/motion/Pose.h"

namespace engine {

// What a track of a skeleton plays.
struct TrackEntry {
    int track = 0;
    std::string name;
    bool loop = false;
    double speed = 1;
    Ref<Clip> clip = {};
    float share = 1; // how far it moves the bones from where they stand without it

    // Lets a walk keep step with the way that is covered.
    void follow(double tilesPerSecond) {
        if (auto walk = clip.as<Move>(); walk && walk->way > 0)
            speed = tilesPerSecond * walk->length / walk->way;
    }
};

class SkeletonPlayer {
public:
    explicit SkeletonPlayer(Scriptlet& owner) : owner_(owner) {}

    // The fields of the components. A clip named walk.side takes the place of walk while the skin is side.
    std::vector<Ref<Clip>> clips;
    std::string animation; // plays from the beginning on
    bool loop = false;
    std::string skin;
    bool realTime = false; // goes on while a popup holds the game

    void set(int track, std::string_view name, bool loop);
    void add(int track, std::string_view name, bool loop, double delay);
    void setEmpty(int track, double seconds);
    void clear();
    TrackEntry* current(int track);
    bool isWaiting(int track) const;
    Ref<Clip> clip(std::string_view name) const;
    std::vector<std::string> names() const;
    Event<const TrackEntry&> completed;

    void setSkin(std::string_view name);
    Ref<SceneNode> bone(std::string_view name) const;
    const std::vector<Ref<Bone>>& bones() const { return bones_; } // that are shown, the lowest first
    Affine placeOf(const Bone& bone) const;                        // where its picture is drawn in the world

    // The hooks of the components.
    void onLoaded() { showSkin(); }
    void onEnable();
    void onMotion();

    template<class T> static void describe(Describe<T>& d);

private:
    struct Waiting {
        TrackEntry entry;
        double delay;
    };
    struct Track {
        std::optional<TrackEntry> now;
        Playhead head;
        int rounds = 0; // that have ended
        std::deque<Waiting> next;
        std::optional<double> when; // the first of these begins

        std::vector<Pose::Value> shown;               // with all that is below
        std::map<size_t, std::array<float, 4>> melts; // fields with what they showed when that began
        double began = 0, seconds = 0;
    };

    void begin(int track, std::optional<TrackEntry> entry, double seconds);
    void advance(int track, std::vector<ClipEvent>& events, std::vector<TrackEntry>& ends);
    void show();
    void showSkin();
    void findBones();
    Ref<SceneNode> top() const; // of the bones that are shown
    Track& track(int number);
    bool isAtEnd(const Track& track) const;
    double clock() const;

    Scriptlet& owner_;
    std::vector<Track> tracks_;
    ClipFields fields_;
    std::shared_ptr<Pose> pose_;
    std::vector<Pose::Value> values_;
    std::vector<Ref<Bone>> bones_;
    bool isStarted_ = false;
};

template<class T> void SkeletonPlayer::describe(Describe<T>& d) {
    auto field = [&](const char* name, auto member) {
        using V = std::decay_t<decltype(std::declval<SkeletonPlayer>().*member)>;
        d.field(
            name, [member](const T* skeleton) -> V { return const_cast<T*>(skeleton)->player().*member; },
            [member](T* skeleton, const V& value) { skeleton->player().*member = value; });
    };
    field("clips", &SkeletonPlayer::clips);
    field("animation", &SkeletonPlayer::animation);
    field("loop", &SkeletonPlayer::loop);
    field("skin", &SkeletonPlayer::skin);
    field("realTime", &SkeletonPlayer::realTime);
}

}
