// Shows what the player has of any resource, and gives more of it, or takes some away.
#pragma once

#include "data/resources/ResourceUserData.h"
#include "engine/ui/DropDown.h"
#include "engine/ui/InputField.h"
#include "tools/debug/BaseDebugComponent.h"

namespace game {

class ResourcesGiver : public BaseDebugComponent {
public:
    Ref<DropDown> resourcesDropdown;
    Ref<Label> currentValue;
    Ref<InputField> resourcesQuantityInputField;

    static std::vector<std::string> resourceNames(); // what one asks for most comes first
    // False for an unknown name.
    static bool resourceModification(const std::string& name, int amount);

    void onResourceSelected(int index);
    void addResource();

    void onFrame() override;
    static void describe(Describe<ResourcesGiver>&);

protected:
    void init() override;

private:
    std::shared_ptr<ResourceUserData> trackedResource_;
};

}
