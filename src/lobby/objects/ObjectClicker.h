// Turns touches of the island into what they mean: a tap on a thing or on the ground, or a long press, which fills a ring
// and then opens the choice of looks.
#pragma once

#include "engine/ui/Image.h"
#include "lobby/camera/CameraController.h"
#include "lobby/objects/IsoStaticObject.h"

namespace game {

class ObjectClicker : public Scriptlet {
public:
    Ref<Image> progressBar; // the ring; its parent is shown where the finger is
    float progressBarShowDelay = 0.2f, progressBarFillTime = 0.7f;
    float baseClickMaxDuration = 0.2f; // seconds; a longer press is no tap

    [[nodiscard]] Lock lock() { return locks_.lock(); } // nothing can be tapped
    bool isLocked() const { return locks_.isLocked(); }
    // Shows the ring even when nobody presses, for lessons.
    void forceProgressBarActive(bool isForced);

    // What a finger does on the ground; in each frame between the first and the last.
    void press(Vec3 point);
    void hold(Vec3 point);
    void release(Vec3 point);

    void onHoldIsoStatic(Ref<IsoStaticObject> object); // in each frame in which it is pressed
    double pressedFor() const;                         // seconds

    void onCreate() override;
    void onStart() override;
    static void describe(Describe<ObjectClicker>&);

private:
    static constexpr float maxStationaryDeltaWorld = 0.15f, maxStationaryDeltaScreen = 30;

    void cancel();
    bool isStill(Vec3 point) const;
    void showRing(bool isShown);

    Lockable locks_;
    Ref<BaseIsoFieldObject> clicked_, held_; // what a tap and a long press reach
    Vec2 point_, screenPoint_;               // of the press
    double pressedAt_ = 0;
    bool isForced_ = false, isPressed_ = false;
};

}
