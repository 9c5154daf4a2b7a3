// A group of things that are always in the same state, such as all lanterns: the player pays, builds and chooses once. Its
// things change one after the other.
#pragma once

#include "lobby/objects/AbstractIsoStaticObject.h"

namespace game {

class CompositeIsoStaticObject : public AbstractIsoStaticObject {
public:
    std::vector<Ref<AbstractIsoStaticObject>> groupObjects; // the first one speaks for all
    float overrideAppearDelay = -1; // seconds between two of them; below 0: the usual pause
    // A skeleton plays in place of the whole group, instead of one thing after the other.
    bool useOneShotAnimOnCustomize = false, useOneShotAnimOnBuild = false;

    void startGroupObjectsBuilding() { isSiteDone_ = true; } // the site of the whole group has played

    std::vector<StateOfISO>& stateList() override { return first()->stateList(); }
    int currentStateInd() const override { return first()->currentStateInd(); }
    int buildingStateInd() const override { return first()->buildingStateInd(); }
    bool isBuildingObjectLoading() const override;
    StateOfISO* previewState() override { return first()->previewState(); }
    IBuildingObject* buildingObject() const override { return first()->buildingObject(); }

    JSONNode getSaveData() const override { return first()->getSaveData(); }
    UDModifications createSaveModifications() const override;
    UDModifications getStateModifications(const std::string& stateName, bool isBuilding) const override;
    void setState(const StateSave& state, Action<> done) override;

    void setBuildState(int buildStateInd) override;
    void showBuildingView(bool fromInit, float overrideDuration, OnBuildStarted onBuildStarted) override;
    void rushBuilding() override;
    void showRushPopup() override { first()->showRushPopup(); }

    void startCustomize() override;
    void showPreview(const std::string& stateName) override;
    void stopCustomize() override;

    void hide() override;
    void show(bool withAnim) override;
    bool isVisibleByMainCamera(Vec2, float) const override { return true; }
    bool occupyTiles() const override { return false; }

    void onCreate() override;
    static void describe(Describe<CompositeIsoStaticObject>&);

protected:
    void setState(int newStateInd, bool enable) override;

private:
    const Ref<AbstractIsoStaticObject>& first() const { return groupObjects.at(0); }
    float delay() const;
    bool showSpineAnim(Action<> callback); // false: there is none
    Steplet build(float overrideDuration, OnBuildStarted onBuildStarted);
    Steplet preview(std::string stateName);
    Steplet revert();

    Steplet previewing_;
    bool isSiteDone_ = false;
};

}
