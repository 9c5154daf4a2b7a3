// The island's field: knows every named thing and person, which tiles they take, and brings all of it to life before
// anybody else may act on it (isInitialized). Story, panels and people change things through it, so that they are saved.
#pragma once

#include "engine/assets/FileAsset.h"
#include "lobby/field/IGround.h"
#include "lobby/field/RouteBuilder.h"
#include "lobby/objects/AbstractIsoStaticObject.h"
#include "lobby/objects/IsoAlive.h"

namespace game {

class CameraController;

class IsoFieldController : public Scriptlet, public virtual IBuildableObjectProvider, public virtual IGround {
public:
    Ref<FileAsset> tileMap; // see FieldTiles
    std::string buildRushPopupName = "BuildRushPopup";
    Ref<SceneNode> wayPointerBlueprint,
        negativePointerBlueprint; // shown where a tap sends somebody, or nobody

    bool isInitialized() const { return isInitialized_; }

    const OrderedMap<std::string, Ref<IsoFieldObject>>& objects() const { return objects_; }
    Ref<IsoFieldObject> getIsoFieldObjectByName(const std::string& name) const; // an unknown one is logged
    const std::vector<Ref<IsoAlive>>& isoAlives() const { return people_; }
    void registerIsoObj(Ref<IsoFieldObject> object); // before the start it waits

    FieldTiles& tiles() { return tiles_; }
    char groundAt(TileLight tile) const override { return tiles_.groundAt(tile); }
    RouteBuilder& routeBuilder() { return routes_; }
    void placeIsoObject(IsoFieldObject& object); // by whether it takes tiles now

    // Each saves the thing. False when there is no such thing or state.
    bool changeIsoStaticObjectState(const std::string& objectName, const std::string& state);
    bool changeIsoStaticObjectState(Ref<AbstractIsoStaticObject> object, int stateInd);
    bool finalizeIsoObjectBuild(const std::string& objectName);
    bool buildIsoStaticState(Ref<AbstractIsoStaticObject> object, const std::string& state,
                             float overrideDuration, AbstractIsoStaticObject::OnBuildStarted onBuildStarted);
    void onIsoStaticBuildingCompleted(Ref<AbstractIsoStaticObject> object);
    void rushBuilding(const std::string& objectName);
    bool buyRushing(const std::string& objectName, int price); // false: nothing has changed
    void showRushPopup(const std::string& objectName);         // offers to finish its build for gold
    IBuildableObject* getBuildableObject(const std::string& name) const override;

    void saveIsoAlives();
    void enableIsoAlives();
    void disableIsoAlives();

    // Runs what a person is to do. Without that person it is logged and over at once.
    void commitActionSequence(const IsoActionSequence& sequence, IsoAlive::OnSequence onStart,
                              IsoAlive::OnSequence onComplete);
    void clickTileOrNothing(Vec2 point); // a tap on the ground: the main character goes there

    void onCreate() override;
    void onEnable() override;
    static void describe(Describe<IsoFieldController>&);

private:
    void freeMemory();
    void followOtherDevices();
    Steplet followStoredData();
    bool payForRushing(Ref<AbstractIsoStaticObject> object, int price) const;
    Steplet start();
    Steplet saveNowAndThen();
    template<class Condition> Steplet waitFor(std::string what, Condition isThere);
    void addObject(const Ref<IsoFieldObject>& object);
    void onStateChanged(StateOfISO* before, StateOfISO* now, Ref<AbstractIsoStaticObject> object);
    void onCameraPosChanged();
    void sendTo(TileLight tile);
    void showPointer(std::deque<Ref<SceneNode>>& pointers, const Ref<SceneNode>& blueprint, Vec2 point);

    OrderedMap<std::string, Ref<IsoFieldObject>> objects_;
    std::vector<Ref<IsoAlive>> people_;
    std::vector<Ref<IsoFieldObject>> waiting_;
    Ref<CameraController> camera_; // also in the last frames of a scene, which find nobody any more
    bool isOpen_ = false, isInitialized_ = false;
    FieldTiles tiles_;
    RouteBuilder routes_{tiles_};
    std::deque<Ref<SceneNode>> wayPointers_, negativePointers_;
    Lock screen_; // until a payment is on the disk
};

}
