// The boosts of a level: those on its node and below. It arms one at a time, for a button or for the game itself, and has
// each paid for. Found through the scene's registry.
//
// What a boost costs is taken when its action is over, or when the player leaves meanwhile; until then counters show one
// less. So an accident in between costs nothing. While changes are delayed, it is free for who leaves, too.
#pragma once

#include "data/entities/UDModification.h"
#include "level/Events.h"
#include "level/boosts/Boost.h"

namespace game {

class BoostSwitcher : public Scriptlet {
public:
    Event<Ref<Boost>> activateBoostEventHandler, deactivateBoostEventHandler;
    Event<Ref<Boost>> boostBreakEvent, boostUsingEventHandler, boostActionCompleteEvent;
    Event<Ref<Boost>> failureBoostUsingEventHandler; // the player has none left

    const std::vector<Ref<Boost>>& boosts() const { return boosts_; }
    Ref<Boost> boostFor(const std::string& resource) const; // or none
    Ref<Boost> currentActivatedBoost() const;               // or none

    // The buttons beside the board, in the order in which hints count them.
    struct Button {
        Ref<SceneNode> button;
        Ref<Boost> boost;
    };
    std::vector<Button> buttonMap;

    // For a button. The boost that is armed already is put away. False: it can't be had now.
    bool activateBoost(const Ref<Boost>& boost);
    // For the game, whatever is locked. False when the player has none, unless it is lent to him: then it costs nothing.
    bool tryActivateBoost(const Ref<Boost>& boost, bool isLent = false);

    [[nodiscard]] Lock lockBoosts(); // no button arms any; the one in hand is put away
    [[nodiscard]] Lock lockSkill(const std::string& resource) { return skills_[resource].lock(); }
    bool isLocked(const Boost& boost) const; // by one of these
    bool isOpen(const Boost& boost) const;   // the player has come far enough for it
    void open(const std::string& resource) { opened_.insert(resource); } // all the same, for this level

    // Nothing is paid, and nobody is told, until they are applied: with the next step, or second, at the latest.
    void enableDelayedModifications();
    void applyDelayedModifications();

    void onCreate() override;
    void onFrame() override;
    void onDestroy() override;
    static void describe(Describe<BoostSwitcher>&);

private:
    struct Use {
        Ref<Boost> boost;
        std::shared_ptr<ResourceModel> skill = {};
        UDModifications price = {};
        BoostUsed news = {};
        bool isTold = false;
        std::vector<Lock> locks = {};
    };
    void follow(const Ref<Boost>& boost);
    void onUsing(const Ref<Boost>& boost);
    void onActionComplete(const Ref<Boost>& boost);
    void setPrice(Use& use) const;
    static void release(const Use& use); // counters show what is there
    static void pay(const Use& use);

    std::vector<Ref<Boost>> boosts_;
    std::vector<Use> uses_;    // whose action goes on
    std::vector<Use> delayed_; // whose action is over
    std::map<std::string, Lockable> skills_;
    Ref<Boost> lent_; // the last one, if it is
    std::set<std::string> opened_;
    Lockable lock_;
    bool isDelayed_ = false;
    int secondsBefore_ = 0; // spent in the level when the delay began
};

}
