// A person of the island: walks over the field, does what the story orders, and lives on between that.
//
// The person is a node with a body (IsoAliveRig) that may change: the main rig stays for life, another one takes its place
// for a while. Without a body all of it works, too, only that nothing is seen. Every doAction…() ends with one
// actionComplete, whatever comes between; a new action, cancelAction() and hardCancel() silence the one before.
#pragma once

#include "lobby/objects/IsoAliveActionRunner.h"
#include "lobby/objects/IsoAliveDriver.h"
#include "lobby/objects/IsoAliveRigs.h"
#include "lobby/objects/IsoAliveSeat.h"
#include "lobby/objects/IsoFieldObject.h"

namespace game {

class ShadowFollowComponent;
struct Subtitle;

class IsoAlive : public IsoFieldObject {
public:
    using OnSequence = IsoAliveActionRunner::OnSequence;

    // The first one is the main rig, each is known by its name.
    std::vector<Ref<IsoAliveRigSettings>> rigsSettings;
    std::vector<PathAndBundleNamePair> pathsToRigs; // others, made whole; "defaultRig" is a main one
    Ref<SceneNode> rigContainer;
    // An empty node that turns with the heading: 0 away from the viewer, 90 to the right.
    Ref<SceneNode> rotatableBody;
    Ref<SceneNode> posComp; // what a move that carries the person along holds in its place
    Ref<ShadowFollowComponent> shadow;
    Ref<BranchAnimatorsContainer> branchAnimators;

    // Tiles a second are speed / turnDuration.
    float baseSpeed = 4, runSpeed = 10, turnDuration = 3;
    float rotationDelta = 45;         // from a direction on the tiles to a heading, in degrees
    float halfStepAnimDuration = 0.5; // seconds of a turn on the spot
    float idleDelayMin = 4, idleDelayMax = 10;
    int idleSearchRadius = 15; // tiles

    Event<> rigChanged;

    bool isCharacterEnabled() const { return node()->isActive(); }
    bool isLoaded() const { return !isCharacterEnabled() || !rigs_->isSpawning(); }
    Ref<IsoAliveRig> currentAnimRig() const { return rigs_->current(); }
    TileLight getTile() const;
    bool isTakenByAnother(TileLight tile) const; // who stands there, or is on the way
    bool isInLineAt(TileLight tile) const; // with somebody right before or behind it: one hides the other
    float heading() const { return rotatableBody ? rotatableBody->localEuler().y : 180; }

    void enableCharacter(Action<> done);
    void enableCharacter(int x, int y, float angle, Action<> done);
    void disableCharacter(Action<> done); // after what they do now is cancelled

    StateSave getCurrentState() const override;
    void setState(const StateSave& state, Action<> done) override; // calls back only if they come or go
    // How they look; a time below 0 is the usual one. False when they can't.
    bool setState(const std::string& viewState, float duration);

    // Another body for a while; each ends as an action does.
    Ref<IsoAliveRigSettings> getRigSettings(const std::string& rigName) const {
        return rigs_->settingsOf(rigName);
    }
    void preLoadRig(const std::string& rigName, Action<Ref<IsoAliveRig>> onRigLoaded) {
        rigs_->preLoadRig(rigName, std::move(onRigLoaded));
    }
    void playOneShotRig(const std::string& rigName);
    void stopOneShotRig(Action<> onComplete);
    void unloadAllOneShotRigs() { rigs_->unloadAllOneShotRigs(); }

    // If they have nothing else to do.
    void lookAt(Vec2 iso);
    void lookAtViewer();
    float headingToViewer() const; // the nearest in which their face is seen
    void reserveSeat(const IsoSpots::Spot& seat) { seat_.reserve(seat); } // for when they sit down next
    const std::optional<IsoSpots::Spot>& seat() const { return seat_.spot(); }

    void doActionSequence(const IsoActionSequence& sequence, OnSequence onStart, OnSequence onComplete);
    void pauseActionRunner() { actionRunner_.pauseActionRunner(); }
    void resumeActionRunner() { actionRunner_.resumeActionRunner(); }
    void clearCurrentActionSequence() { actionRunner_.hardCancel(); } // nobody is told

    void doActionMove(int x, int y, const std::string& specialBool, float time,
                      float finalDirection) override;
    void doActionAnimate(const std::string& trigger) override;
    void doActionTeleportOnTile(int x, int y, float direction) override;
    void doActionCancel();
    void rotateWithAnim(float heading);
    void setAnimBool(const std::string& name, bool value);
    void doCrossFade(const std::string& stateName, float duration, bool isWaitAnim);
    void doWait(float seconds);

    // Told when they stand idle, in the next frame at the latest.
    virtual void cancelAction(Action<> onCancel);
    virtual void hardCancel(); // they stand idle now, and forget what they were to do

    // While the player hurries: they run, or are done at once.
    void makeFastForward() { driver_->isFastForward = true; }
    void stopFastForward();
    void forceCompleteActions();
    void stopForceCompletion();

    bool isInConversation() const { return inConversation_; }
    // They walk where a conversation has sent them, which may be over by now.
    bool isSent() const { return isSent_ && driver_->isWalking(); }
    void onConversationStarted();
    virtual void onConversationEnded();
    void onEntrySpoken(const std::shared_ptr<Subtitle>& subtitle);

    // Whether one was remembered; nothing for those who never do.
    virtual std::optional<bool> hasSavedAnimation() const { return {}; }

    bool isInteractableByClick() const override { return false; }
    bool isInteractableByIdle() const override { return isCharacterEnabled(); }
    bool occupyTiles() const override { return false; }
    void stepAside(); // to the nearest free tile, at once
    void init(std::shared_ptr<IsoModel> model) override;
    JSONNode getSaveData() const override;
    void onFieldReady() override;
    void onIsoSceneEntered(); // the lobby is there, and what the player has made of it
    void onIsoSceneExited();
    void show(bool withAnim) override;
    void hide() override;

    void onCreate() override;
    void onEnable() override;
    void onStart() override;
    static void describe(Describe<IsoAlive>&);

protected:
    virtual void initOnRigSpawned();
    virtual void fillSceneSpecificUserData(JSONNode& scene) const;
    void save();
    void sitDown(bool atOnce) { seat_.take(atOnce); }
    static bool sits(const std::string& trigger);

private:
    friend class IsoAliveRigs;
    friend class IsoAliveSeat;
    void initNewRig(); // it takes over what the last one was in

    void turnTo(float heading);
    Steplet speakLater(float delay);
    void updateTalkingFlags();
    void clearRunner();
    void showBody(bool isShown);

    Action<> beginAction(); // gives what ends it, once

    std::shared_ptr<IsoAliveDriver> driver_;
    std::shared_ptr<IsoAliveRigs> rigs_;
    IsoAliveSeat seat_{*this};
    IsoAliveActionRunner actionRunner_{*this};
    bool inConversation_ = false, isSent_ = false, isForceCompleting_ = false;
    std::shared_ptr<Subtitle> currentSubtitle_; // spoken last, by whomever
    int actions_ = 0;                           // begun so far
    bool isActing_ = false;
    float alpha_ = 1;
    Tween fade_;
};

}
