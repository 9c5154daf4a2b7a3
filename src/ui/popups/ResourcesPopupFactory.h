// Makes popups from the built-in templates of resources/Popups.
#pragma once

#include "ui/popups/AbstractPopupFactory.h"

namespace game {

class ResourcesPopupFactory : public AbstractPopupFactory {
public:
    Steplet createPopup(std::string name, Ref<SceneNode> parent, Created created, double delay) override;
    bool isPopupExist(const std::string& name) const override;

    static void describe(Describe<ResourcesPopupFactory>&);

protected:
    // The routine's last value is the template, a Ref<SceneNode>.
    virtual Steplet loadAsset(std::string name);

private:
    // Throws with the reason when there is no such popup.
    static Ref<Popup> build(const std::string& name, const Value& blueprint, const Ref<SceneNode>& parent);
};

}
