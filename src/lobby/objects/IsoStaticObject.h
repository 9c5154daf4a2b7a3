// A single thing of the island with its states. It restores itself from the player's data, switches and builds states,
// and tells what is to be stored.
#pragma once

#include "lobby/objects/AbstractIsoStaticObject.h"

namespace engine {
class IsoWorld;
}

namespace game {

class IsoStaticBuildingObject;

class IsoStaticObject : public AbstractIsoStaticObject {
public:
    bool showBuildingBark = true; // a sign with the time stands over its building site
    std::vector<StateOfISO> states;

    std::vector<StateOfISO>& stateList() override { return states; }
    int currentStateInd() const override { return currentStateInd_; }
    int buildingStateInd() const override { return buildState_; }
    bool isBuildingObjectLoading() const override { return false; }
    StateOfISO* previewState() override { return previewState_; }
    IBuildingObject* buildingObject() const override;
    int64_t buildStartTimeStamp() const { return buildStartTimeStamp_; } // Unix time; -1: nothing is built

    void init(std::shared_ptr<IsoModel> model) override;
    virtual void followStoredData(); // which another device has changed
    JSONNode getSaveData() const override;
    UDModifications getStateModifications(const std::string& stateName, bool isBuilding) const override;
    void setState(const StateSave& state, Action<> done) override;

    void setBuildState(int buildStateInd) override;
    void showBuildingView(bool fromInit, float overrideDuration, OnBuildStarted onBuildStarted) override;
    void onBuildCompleted(); // the building site is done
    void rushBuilding() override;
    void showRushPopup() override;

    void startCustomize() override;
    void showPreview(const std::string& stateName) override;
    void stopCustomize() override;

    void hide() override;
    void show(bool withAnim) override;
    bool isVisibleByMainCamera(Vec2 cameraPosition, float radius) const override;

    void bounce() override;
    void onHold() override;
    void onReleaseShort() override;
    void onCreate() override;
    static void describe(Describe<IsoStaticObject>&);

protected:
    void setState(int newStateInd, bool enable) override;

private:
    void restore();
    void makeCollider(const IsoWorld& world);
    void enableState(StateOfISO& state);
    float lookAlpha() const; // unless it is hidden
    void setDrawing(bool isDrawing);
    bool startSite(bool fromInit);
    void showStateSwitch(float overrideDuration);
    void showCustomizeAnim(StateOfISO& state, StateOfISO* prev, bool firstCustomize, bool finishCustomize);
    bool grow(StateOfISO& state, StateOfISO* prev);
    bool crossFade(StateOfISO& state, StateOfISO* prev);
    void onTriggeredAnimCompleted();
    void appear(BuildType type, StateOfISO& state, StateOfISO* prev, float duration);
    void onAppearAnimCompleted();
    void onCustomizeCompleted();

    int currentStateInd_ = 0;
    int buildState_ = -1;
    int64_t buildStartTimeStamp_ = -1;
    StateOfISO* previewState_ = nullptr;
    bool isCustomizing_ = false, isAppearAnimPlaying_ = false;
    Lock customizing_; // keeps the views
    Ref<IsoStaticBuildingObject> site_;
};

}
