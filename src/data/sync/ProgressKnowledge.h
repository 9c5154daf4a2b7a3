// What only the folders above know of the player's progress, for who makes one out of two. Each is a described class:
//
//   DESCRIBE(BoughtResources) { d.base<ProgressKnowledge>().creates<ProgressKnowledge>(); }
#pragma once

#include "data/entities/UDModification.h"
#include "engine/base/Type.h"

namespace game {

struct ProgressFacts {
    // By resource: what each purchase for money has brought, by its name, and below 0 what of it each device has spent.
    std::map<std::string, std::map<std::string, int>> bought;
    std::set<std::string> levelsWithStar;  // won ones, each of which has brought a star
    std::map<std::string, int> paidQuests; // and what each has cost in stars
    std::string starResource;
};

class ProgressKnowledge : public Described {
public:
    // Whether another device has brought the player further by this change, which isn't part of the progress here yet.
    virtual bool isStep(const UDModification& /*change*/) const { return true; }
    // Of the progress that is here now.
    virtual void tell(ProgressFacts&) const {}
    // What a persistent pref becomes of which more counts than the later text. Nothing: it isn't one.
    virtual std::optional<std::string> join(const std::string& pref, const std::string& account,
                                            const std::string& device, bool /*isDeviceFurther*/) const {
        return joinTexts(pref, account, device);
    }
    // What a persistent pref that holds more than one thing becomes when two devices have changed it. It must be the same on both,
    // and of what came of it and one of the two it must be what came of it. Nothing: the later text counts.
    virtual std::optional<std::string> joinTexts(const std::string& /*pref*/, const std::string& /*later*/,
                                                 const std::string& /*earlier*/) const {
        return {};
    }
    // So much of a resource is at work, such as the ticket of something that goes on: it isn't there, nor is it spent.
    virtual int inUse(const std::string& /*resource*/) const { return 0; }
    // The progress here makes room for the player's new one. `unsent` are its persistent prefs of which only this device knows:
    // what tells, once the new one is here, what of them has to be added to it. Nothing: they may go.
    virtual std::function<UDModifications()> rescue(const std::set<std::string>& /*unsent*/) const {
        return {};
    }
    static void describe(Describe<ProgressKnowledge>&);
};

}
