// A thing of the island that has states: a ruin, steps of its repair, looks. All others deal with things through this;
// IsoStaticObject is a single one, CompositeIsoStaticObject a group that changes together.
//
// A look is tried between startCustomize and stopCustomize; it is bought with what getBuildModification gives. A change
// is either set at once (setStateByName) or built (startBuilding), through the IsoFieldController, which saves it.
#pragma once

#include "engine/base/Lock.h"
#include "lobby/objects/IBuildingObject.h"
#include "lobby/objects/IsoFieldObject.h"
#include "lobby/states/StateOfISO.h"

namespace game {

class AbstractIsoStaticObject : public IsoFieldObject, public virtual IBuildableObject {
public:
    using OnBuildStarted = Action<Ref<AbstractIsoStaticObject>>;

    // If set, it is asked in place of the panel for the looks.
    Action<Ref<AbstractIsoStaticObject>> selectUIShowRequestHandler;
    Event<StateOfISO*, StateOfISO*, Ref<AbstractIsoStaticObject>> onStateChanged; // before, now
    bool hideOthersOnCustomize = false;
    Ref<AbstractIsoStaticObject> compositeParent; // of whose group it is
    std::string spineObjName, spineAnimationName; // the blueprint on whose bones it grows, and its move

    virtual std::vector<StateOfISO>& stateList() = 0;
    const std::vector<StateOfISO>& stateList() const {
        return const_cast<AbstractIsoStaticObject*>(this)->stateList();
    }
    virtual int currentStateInd() const = 0;
    virtual int buildingStateInd() const = 0; // -1: nothing is built
    virtual bool isBuildingObjectLoading() const = 0;
    virtual StateOfISO* previewState() = 0; // null but while the player tries looks

    // As long as the token lives the views stay loaded.
    [[nodiscard]] Lock lockUnloading() { return unloading_.lock(); }
    bool isUnloadingLocked() const { return unloading_.isLocked(); }

    bool isBuilding() const { return buildingObject() && buildingObject()->isBuilding(); }
    bool canBeRushed() const { return buildingObject() && buildingObject()->canBeRushed(); }

    StateOfISO* currentState(); // loads its view; null when there are no states
    const StateOfISO* currentStateSilent() const;
    Ref<AbstractIsoStaticObject> topParent();             // the outermost group, or itself
    int indexOfState(const std::string& stateName) const; // -1: there is none

    // False when there is no such state. Disabled, the new state isn't shown.
    bool setStateByName(const std::string& stateName, bool enable) {
        return setStateByInd(indexOfState(stateName), enable);
    }
    bool setStateByInd(int ind, bool enable);

    // A time below 0: that of the state. False, with an error in the log, when there is no such state.
    bool startBuilding(const std::string& stateName, float overrideDuration, OnBuildStarted onBuildStarted);
    virtual void setBuildState(int buildStateInd) = 0;
    virtual void showBuildingView(bool fromInit, float overrideDuration, OnBuildStarted onBuildStarted) = 0;
    virtual void rushBuilding() = 0;
    virtual void showRushPopup() = 0;

    struct BuildModification {
        UDModifications modifications;
        int price = 0; // gold
    };
    std::optional<BuildModification> getBuildModification(const std::string& stateName,
                                                          bool isBuilding) const;
    virtual UDModifications getStateModifications(const std::string& stateName, bool isBuilding) const = 0;

    virtual void startCustomize() = 0;
    virtual void showPreview(const std::string& stateName) = 0;
    virtual void stopCustomize() = 0;
    virtual void showImageSelectUI(); // the panel for the looks

    void loadAllSelectableStates();
    void unloadUselessStates(bool withCurrent);
    void loadMainState();
    virtual void bounce() {} // a little, as what was touched or has just landed
    virtual bool isVisibleByMainCamera(Vec2 cameraPosition, float radius) const = 0;

    bool isInteractableByClick() const override;
    bool isInteractableByHold() const override;
    bool isInteractableByIdle() const override;
    bool occupyTiles() const override;
    StateSave getCurrentState() const override;

    static void describe(Describe<AbstractIsoStaticObject>&);

protected:
    virtual void setState(int newStateInd, bool enable) = 0;
    using IsoFieldObject::setState;
    // A skeleton that wears the look stands here until it has played its move. False when there is none.
    bool playSkeleton(const std::string& look, Action<> done);

private:
    Lockable unloading_;
};

}
