// People have a word to say about the last level, or about how long the player was away: an item of the lobby's queue that
// starts a bark when its case has come. Each result and each absence is answered once, by the first item that fits. Who is
// comforted hears them out before anything else happens.
#pragma once

#include "engine/base/Random.h"
#include "lobby/characters/IdleItem.h"
#include "lobby/scenarios/AbstractScenarioItem.h"

namespace game {

class GameEventsArgs;

class IdleScenarioItem : public AbstractScenarioItem {
public:
    enum class Sign { more, lessOrEqual, equal };

    IdleItem idleItem;     // what they do; without a name, one of the barks for `barkEvent`
    std::string barkEvent; // as scripts call it: "loss"
    // The stored number `varName` + "_set" switches the item: required, it must be above 0, else nobody may have set it.
    bool varRequired = true;
    std::string varName;

    bool checkCondition() final;
    void execute() override;
    void onStart() override; // joins the queue, before the others
    static void describe(Describe<IdleScenarioItem>&);

protected:
    virtual bool hasCome() const = 0;
    virtual bool isAnswered() const;
    virtual void answer() const;

    static std::shared_ptr<GameEventsArgs> lastResult(); // of a level; null when none was played
    static bool isLastResult(const std::string& eventName);
    template<class T> static bool compare(T value, Sign sign, T other) {
        return sign == Sign::more          ? value > other
               : sign == Sign::lessOrEqual ? value <= other
                                           : value == other;
    }

private:
    Steplet hearOut();
    bool isSwitchedOn() const;
    std::optional<IdleItem> chosenIdle();

    std::optional<IdleItem> chosen_;
    Random chance_ = Random::shared(); // a copy: boards and rewards don't depend on it
    static inline std::string last_;   // the latest reaction of all
};

// A won level; with `turnsRemain` at or above 0 only one with so many moves left.
class IdleScenarionItemWin : public IdleScenarioItem {
public:
    Sign checkSign = Sign::more;
    int turnsRemain = -1;
    static void describe(Describe<IdleScenarionItemWin>&);

protected:
    bool hasCome() const override;
};

// So many losses in a row.
class IdleScenarionItemLose : public IdleScenarioItem {
public:
    int losses = 1;
    static void describe(Describe<IdleScenarionItemLose>&);

protected:
    bool hasCome() const override;
};

// A level that was left.
class IdleScenarioItemExit : public IdleScenarioItem {
public:
    static void describe(Describe<IdleScenarioItemExit>&);

protected:
    bool hasCome() const override;
};

// The player was away, and hasn't played a level since.
class IdleScenarionItemRetention : public IdleScenarioItem {
public:
    int hoursPassed = 0;
    Sign checkSign = Sign::more;

    static std::optional<double> hoursAway(); // before this session; none: it is the first
    static void describe(Describe<IdleScenarionItemRetention>&);

protected:
    bool hasCome() const override;
    bool isAnswered() const override;
    void answer() const override;
};

}
