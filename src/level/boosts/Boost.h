// Helps the player in a level, beside his moves. BoostSwitcher arms it. From then on it either calls onUsing() once, which
// costs its resource, and onActionComplete() when all that it does on the board is over; or it gives up before, by
// deactivate() or breakSelf(), and costs nothing.
#pragma once

#include "data/resources/ResourceModel.h"
#include "level/session/BaseInGameCycleController.h"

namespace game {

class Boost : public Scriptlet {
public:
    std::string skillModelName;        // the resource that pays for it; none: it is free
    bool isPreInGameBoost = false;     // was taken along into the level
    bool isAutoActivatedBoost = false; // the game arms it: it ends no step, and the player goes on meanwhile

    Event<Ref<Boost>> activateEventHandler, deactivateEventHandler;
    Event<Ref<Boost>> usingEventHandler, actionCompleteEvent;
    Event<Ref<Boost>> breakEventHandler; // it was let go beside the board

    std::shared_ptr<ResourceModel> skill() const;             // or none
    virtual bool isDebugBoost() const { return false; }       // works without its resource, and costs none
    virtual double boostUsingDuration() const { return 0.5; } // seconds for which the board is busy with it
    virtual bool usesAll() const { return false; }            // that the player has of its resource

    bool isActive() const { return isActive_; } // armed
    void activate();
    void deactivate();
    void breakSelf();

    static void describe(Describe<Boost>&);

protected:
    static Ref<BaseInGameCycleController> session();
    virtual void onActivate() {}
    virtual void onDeactivate() {}
    virtual void act() {} // for one that nobody aims: at once
    void onUsing();
    void onActionComplete() { actionCompleteEvent.raise(this); }

private:
    bool isActive_ = false;
};

}
