// The building site of a thing: stands in place of its old look while the new one is built, by the game's clock, so that
// a build goes on while the game is closed. When the time is over it waits for the player's tap.
#pragma once

#include "engine/motion/Animator.h"
#include "lobby/objects/IsoStaticObject.h"

namespace game {

class CompositeIsoStaticObject;
class IsoStaticBuildBark;

class IsoStaticBuildingObject : public Scriptlet, public virtual IBuildingObject {
public:
    Ref<SceneNode> celebration; // a blueprint, for when the player has finished the build; optional
    // Optional. Gets the triggers appear, toFinal and toComplete and the number progress, as far as it has them.
    Ref<Animator> animator;
    bool isProlonged = false; // the animator's "mainState" takes as long as the build, by its "speedMod"
    bool unpassable = false;  // nobody walks where its own parts stand
    float oldStateAlpha = 1;  // of the thing's old look meanwhile
    bool playBuildSound = true, playDoCompleteSound = true; // as it begins, and when the player ends it

    struct BuildingMimicParams {
        Ref<SpriteRenderer> spriteRenderer;
        std::string isoObjectName;     // whose look it wears
        bool useBuildingState = false; // that is being built there, else the present one
        static void describe(Describe<BuildingMimicParams>&);
    };
    std::vector<BuildingMimicParams> mimics;

    void startBuilding(Ref<IsoStaticObject> object, int64_t startTimeStamp, int buildDuration,
                       Ref<IsoStaticBuildBark> bark);
    // For a group: it plays until doComplete.
    void startCompositeBuilding(Ref<CompositeIsoStaticObject> composite);
    void doComplete(); // by its art, when it has played to the end
    void onBarkClicked();
    void completeBuilding(); // the thing has its new state: the site goes

    bool isBuilding() const override { return isBuilding_; }
    bool isFinal() const { return isFinal_; }
    bool canBeRushed() const override { return isBuilding_ && !isFinal_; }
    int buildDuration() const override { return duration_; }
    double secondsLeft() const override;
    void rush() override;
    void showRushPopup() override;

    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<IsoStaticBuildingObject>&);

private:
    void appear();
    void remind();
    void showFinalState();
    void showProgress(float progress);
    void tell(const char* trigger);

    Ref<IsoStaticObject> object_;
    Ref<CompositeIsoStaticObject> composite_;
    Ref<IsoStaticBuildBark> bark_;
    int64_t startedAt_ = 0;
    int duration_ = 0;
    int notificationId_ = 0; // of the reminder that is planned; 0: none
    bool isBuilding_ = false, isFinal_ = false;
};

}
