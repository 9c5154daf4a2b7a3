// What the player has, by name, and what may be used now. Lets all resources grow back with time.
//
//   D::i<BaseResourcesController>()->increaseResourceValue("gold", 100);
#pragma once

#include "data/entities/AbstractGEManager.h"
#include "data/resources/ResourceTimer.h"

namespace game {

class BaseResourcesController : public std::enable_shared_from_this<BaseResourcesController> {
public:
    explicit BaseResourcesController(const Ref<AbstractGEManager>& geManager) : geManager_(geManager) {}
    virtual ~BaseResourcesController() = default;
    virtual void init(); // once the manager's own init() is through

    // Null for an unknown name.
    std::shared_ptr<ResourceModel> getResourceByName(const std::string& name) const;
    std::shared_ptr<ResourceUserData> getResourceUserData(const std::string& name) const;

    // False for an unknown name.
    bool increaseResourceValue(const std::string& name, int delta);
    bool setResourceValue(const std::string& name, int value);
    void applyModifications(const UDModifications& modifications);

    // Boosts may be forbidden, for example by a tutorial.
    virtual bool isSkillAvailable(const std::string& name) const;
    void setSkillAvailabilityOverride(const std::string& name, bool isAvailable) {
        availability_[name] = isAvailable;
    }
    void removeSkillAvailabilityOverride(const std::string& name) { availability_.erase(name); }

    virtual bool canResourceBeDoubled(const std::string&) const { return false; }

    // One for each resource, once the player's data is loaded.
    const std::vector<std::shared_ptr<ResourceTimer>>& resourceTimers() const { return resourceTimers_; }
    std::shared_ptr<ResourceTimer> getTimer(const std::string& resourceName) const; // or null
    Event<> onTimersChanged;                                                        // there are new ones

protected:
    const Ref<AbstractGEManager>& geManager() const { return geManager_; }
    bool hasAvailabilityOverride(const std::string& name) const { return availability_.contains(name); }

private:
    void subscribe(const std::shared_ptr<AbstractGEUserDataManager>& udManager);
    void updateResourceTimers();

    const Ref<AbstractGEManager> geManager_;
    std::vector<std::shared_ptr<ResourceTimer>> resourceTimers_;
    std::map<std::string, bool> availability_;
};

}
