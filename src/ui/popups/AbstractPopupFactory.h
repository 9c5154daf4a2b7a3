// Makes the popup with a name. Live events bring factories of their own.
#pragma once

#include "engine/scene/SceneNode.h"
#include "ui/popups/Popup.h"

namespace game {

class AbstractPopupFactory : public Scriptlet {
public:
    // What came of it: the popup, or null when there is none.
    using Created = Action<Ref<Popup>>;

    // The routine calls `created` once, `delay` seconds of real time from now at the earliest.
    virtual Steplet createPopup(std::string name, Ref<SceneNode> parent, Created created, double delay) = 0;
    // Whether the player sees it wait.
    virtual bool showGuiLocker(const std::string& /*name*/) const { return false; }
    virtual bool isPopupExist(const std::string& /*name*/) const { return true; }

    static void describe(Describe<AbstractPopupFactory>&);
};

}
