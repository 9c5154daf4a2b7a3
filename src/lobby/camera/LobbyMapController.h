// The island's ground: keeps the squares that the camera sees in memory, with a margin that grows with the device's
// memory, knows their outer borders, and gives all of them the colours of the day.
#pragma once

#include "lobby/camera/LobbyMapFragment.h"

namespace game {

class CameraController;

class LobbyMapController : public Scriptlet {
public:
    struct MemoryAndBoundsMultiplier {
        int ramAmount = 0; // MB
        float boundsMultiplier = 1;
        static void describe(Describe<MemoryAndBoundsMultiplier>&);
    };
    MemoryAndBoundsMultiplier minBounds{1024, 1}, maxBounds{2048, 5};

    bool isInitialized() const { return isInitialized_; }
    bool isVisibleLoaded() const;
    float currentBoundsMultiplier() const;

    void registerFragment(Ref<LobbyMapFragment> fragment) { fragments_.push_back(std::move(fragment)); }
    Rect calculateBorders() const; // it holds the world's origin

    void enableGround(bool isDetailed);
    void setWater(const Colour& tint, float gloss, float spec);
    void setGround(const Colour& tint, float desature);
    void setSimpleGround(const Colour& tint);

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<LobbyMapController>&);

private:
    Steplet start();
    void onCameraPosChanged(Bounds cameraBounds);

    std::vector<Ref<LobbyMapFragment>> fragments_;
    Ref<CameraController> camera_;
    bool isInitialized_ = false;
};

}
