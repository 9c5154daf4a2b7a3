// A named thing or person of the island. It registers with the IsoFieldController, which gives it its model: what the
// player has made of it.
#pragma once

#include "data/entities/UDModification.h"
#include "lobby/objects/IsoIdleObject.h"
#include "lobby/save/IsoModel.h"
#include "lobby/states/StateSave.h"

namespace game {

enum class FgBehaviour { Steady, DisableInChosen, EnableInChosen };

class IsoFieldObject : public IsoIdleObject {
public:
    std::string name; // unique; the node's and the model's, too
    // Who is not meant for the player's focus group isn't there at all.
    FgBehaviour fgBehaviour = FgBehaviour::Steady;
    std::vector<int> focusGroups;
    Ref<SceneNode> barkBlobPosRight, barkBlobPosLeft; // where its speech bubble hangs
    Ref<SceneNode> buildingObjectPos;                 // where its building site stands
    Ref<SceneNode> focusPoint;                        // what the camera looks at
    std::vector<Ref<IsoFieldObject>> dependsObjects;  // hidden and shown together with this one

    Event<Ref<IsoFieldObject>> actionComplete;

    const std::shared_ptr<IsoModel>& model() const { return model_; } // null before it is registered
    virtual void init(std::shared_ptr<IsoModel> model) { model_ = std::move(model); }
    virtual void onFieldReady() {} // all others stand in their places, too
    // The part of the player's data that tells how it is now; empty when nothing has changed.
    virtual UDModifications createSaveModifications() const;
    virtual JSONNode getSaveData() const;

    virtual StateSave getCurrentState() const = 0;
    virtual void setState(const StateSave& state, Action<> done) = 0;
    virtual bool occupyTiles() const { return true; }

    // Counted: hidden twice, it must be shown twice.
    virtual void hide() { hidden_++; }
    virtual void show(bool /*withAnim*/) { hidden_ = std::max(hidden_ - 1, 0); }
    bool isHidden() const { return hidden_ > 0; }
    void hideDependsObjects();
    void showDependsObjects();

    // What the story orders; each ends with actionComplete.
    virtual void doActionMove(int x, int y, const std::string& specialBool, float time, float finalDirection);
    virtual void doActionAnimate(const std::string&) { onCompleteAction(); }
    virtual void doActionTeleportOnTile(int x, int y, float directionAngle);

    Ref<SceneNode> defaultBarkBlobPos() const { return barkBlobPosRight ? barkBlobPosRight : node(); }
    Ref<SceneNode> focusTransform() const { return focusPoint ? focusPoint : node(); }
    Vec2 isoPosition() const;
    float isoDistanceTo(Vec2 iso) const; // steps along x and y

    void onCreate() override;
    static void describe(Describe<IsoFieldObject>&);

protected:
    void onCompleteAction();

private:
    bool isForThisPlayer() const;

    std::shared_ptr<IsoModel> model_;
    int hidden_ = 0;
};

}
