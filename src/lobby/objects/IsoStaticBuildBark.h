// The sign over a building site: shows how long the build still takes, then that it is done. A tap on it offers to hurry
// the build, or finishes it.
#pragma once

#include "engine/base/Lock.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/WorldText.h"
#include "lobby/objects/BaseIsoFieldObject.h"

namespace game {

class IsoStaticBuildingObject;

class IsoStaticBuildBark : public BaseIsoFieldObject {
public:
    Ref<SceneNode> progress, completeIcon; // one of them is shown
    Ref<SpriteRenderer> bar;               // cut to what has passed
    Ref<WorldText> time;

    void init(Ref<IsoStaticBuildingObject> site);
    void setProgress(float amount, int secondsLeft);
    void showCompleteIcon();

    // As long as a token lives, taps on all signs do nothing.
    [[nodiscard]] static Lock hideAll() { return hidden_.lock(); }

    bool isInteractableByClick() const override { return !hidden_.isLocked(); }
    bool isInteractableByHold() const override { return false; }
    void onReleaseShort() override;
    void onLateFrame() override;
    static void describe(Describe<IsoStaticBuildBark>&);

private:
    static inline Lockable hidden_;
    Ref<IsoStaticBuildingObject> site_;
    Ref<Sprite> fullBar_;
    Vec3 home_; // above its thing
};

}
