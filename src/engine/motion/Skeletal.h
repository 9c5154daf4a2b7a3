// What a Skeleton in the world and a UiSkeleton on a canvas have in common: their moves.
//
//   captain->set(0, "walk", true);   // from one move to the next it melts
//   captain->set(1, "talk", true);   // a higher track lies over the lower ones
//   captain->setEmpty(1, 0.15);      // and goes again
//
// A move is a Clip. Its events call operations of the skeleton's node, if there are any that take them. A move that
// has ended keeps its last pose until something else is set.
#pragma once

#include "engine/motion/SkeletonPlayer.h"

namespace engine {

class Skeletal {
public:
    virtual ~Skeletal() = default;

    // An unknown name changes nothing, with a warning.
    void set(int track, std::string_view name, bool loop) { player().set(track, name, loop); }
    // So many seconds after the end of what is there: of a loop, after its present round.
    void add(int track, std::string_view name, bool loop, double delay = 0) {
        player().add(track, name, loop, delay);
    }
    void setEmpty(int track, double seconds) { player().setEmpty(track, seconds); }
    void clear() { player().clear(); }                                 // all tracks; the pose stays
    TrackEntry* current(int track) { return player().current(track); } // null: none; for the time of a call
    bool isWaiting(int track) { return player().isWaiting(track); }    // is there anything added?

    bool has(std::string_view name) { return bool(player().clip(name)); }
    std::vector<std::string> names() { return player().names(); }
    // At the end of each play and of each round of a loop, in the animators' pass, never inside a call.
    Event<const TrackEntry&>& completed() { return player().completed; }

    // The node of a bone in the present view, to follow or to hang something on; a missing one is absent.
    Ref<SceneNode> bone(std::string_view name) { return player().bone(name); }
    // The child that is shown; its neighbours are switched off. One that isn't there changes nothing.
    void setSkin(std::string_view name) { player().setSkin(name); }
    const std::string& skin() { return player().skin; }

    virtual SkeletonPlayer& player() = 0;
};

}
