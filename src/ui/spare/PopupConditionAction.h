// Shows a popup as one step of a queue, which goes on when the popup goes.
#pragma once

#include "core/spare/MBConditionAction.h"
#include "ui/popups/Popup.h"

namespace game {

class PopupConditionAction : public MBConditionAction {
public:
    std::string popupResource;

    bool startAction() override;
    static void describe(Describe<PopupConditionAction>&);

protected:
    virtual void openPopup();
    virtual void onPopupOpen(const Ref<Popup>&) {}
    virtual void onPopupClosed(const Ref<Popup>&) { onActionComplete(ActionStatus::Success); }
};

}
