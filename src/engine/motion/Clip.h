// A stretch of time in which values change and operations are called. Animators and ClipPlayers play it.
//
// It comes from content or is built in code: make one, fill its members, use it.
#pragma once

#include "engine/assets/Asset.h"
#include "engine/base/Curve.h"

namespace engine {

class SceneNode;

// Calls an operation by name on the node that plays: with the text if there is one, else with the number. An
// operation that takes a ClipEvent gets both.
struct ClipEvent {
    double time = 0; // in seconds
    std::string operation = {};
    std::string text = {};
    double number = 0;

    void raise(SceneNode& node) const; // nobody there who takes it: an error is logged
    static bool isEarlier(const ClipEvent& a, const ClipEvent& b) { return a.time < b.time; }
    static void describe(Describe<ClipEvent>&);
};

class Clip : public Asset {
public:
    struct Key {
        double time = 0;
        // Of a vector, angles or a colour; a number, flag or enum is the first.
        std::array<float, 4> numbers = {};
        std::string text = {}; // for a text field
        Ref<Asset> asset = {}; // for a field that refers to an asset
        static void describe(Describe<Key>&);
    };
    // The values of one described field. Flags, enums, texts and assets jump at their key.
    struct Track {
        std::string node = {};      // from the playing one: "Icon/Glow", "../Next"; empty: that one itself
        std::string component = {}; // its class; empty: a field of the node
        std::string field = {};
        std::vector<Key> keys = {}; // by time
        Curve ease = {};            // from each key to the next; an empty one goes straight
        static void describe(Describe<Track>&);
    };

    double length = 0; // in seconds
    bool loop = false;
    std::vector<Track> tracks;
    std::vector<ClipEvent> events; // by time

    void onLoaded() override;
    static void describe(Describe<Clip>&);
};

}
