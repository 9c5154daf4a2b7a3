// One of the states that a thing of the island can be in: how it is bought and appears, how it behaves, and where its
// view comes from. Which state is current, and which ones were bought, the player's data knows.
//
// The view is a copy of a blueprint under the thing's node, made when it is first needed. A state without a blueprint
// shows nothing: what isn't there yet.
#pragma once

#include "engine/assets/Sprite.h"
#include "engine/base/Vec3.h"
#include "lobby/states/BuildType.h"
#include "lobby/states/IsoStaticStateView.h"

namespace game {

class StateOfISO {
public:
    std::string name; // unique within the thing
    std::string stateBlueprintPath;
    std::string assetBundleName; // empty: built in

    bool isInteractableByClick = false, isInteractableByHold = false, isInteractableByIdle = true;
    bool isSelectableByPlayer = false; // offered as a look
    bool occupyTiles = true;
    bool isDrawing = true; // is brought into the order of things
    // If the size isn't zero, the thing stands like this in this state.
    Vec3 customIsoObjectSize, customIsoObjectPosition;
    float stateRadius = std::numeric_limits<float>::max(); // within which its view stays loaded
    // Both or none: this animator plays that state whenever the thing takes on this one.
    Ref<Animator> setStateAnimator;
    std::string setStateStateName;

    BuildType buildingType = BuildType::CrossAlpha;
    float buildSeconds = 0;
    std::string stateName; // of the view's animator, for CrossFade
    bool isBuildParallelAnimatorRunner = false, usePrevStateAnimator = false;
    // While the player tries looks; below 0: the panel's own time.
    BuildType customizeType = BuildType::CrossAlpha, firstCustomizeType = BuildType::CrossAlpha,
              finishCustomizeType = BuildType::None;
    float customizeDuration = -1, firstCustomizeDuration = -1, finishCustomizeDuration = -1;

    int cost = 0;               // gold
    std::string descriptionTag; // a key of the texts
    std::string previewPicture; // the path of the picture on its button
    int notificationId = -1;    // 0 or less: none

    bool alreadyBought = false; // not from the scene

    bool isInitialized() const { return !stateBlueprintPath.empty(); }
    bool isLoaded() const { return bool(view); }
    Ref<IsoStaticStateView> view; // none while it isn't loaded

    // Once it is loaded, only puts the view back in its place.
    void load(Ref<SceneNode> parent, bool setActiveTrue);
    void unload();
    void disable();
    void setColor(const Colour& colour);
    Ref<Sprite> mainSprite() const; // also while it isn't loaded

    static void describe(Describe<StateOfISO>&);

private:
    Ref<SceneNode> blueprint() const;

    Vec3 defaultLocalPos_;
};

}
