// Shows what the link brings, and pays it when the player takes it. Who closes the window without that gets nothing.
#pragma once

#include "data/entities/UDModification.h"
#include "outreach/links/AbstractDeepLinkAction.h"
#include "outreach/links/GiftDeepLinkPopup.h"

namespace game {

class GiftDeepLinkAction : public AbstractDeepLinkAction {
public:
    static constexpr const char* defaultPopupName = "DeeplinkPopup";

    static void describe(Describe<GiftDeepLinkAction>&);

protected:
    bool parseJson(const JSONNode& data) override;
    void execute() override;

private:
    void onOpened(const Ref<Popup>& popup);
    void onTaken();
    void onClosed() { finishAction(false); }

    std::string popupName_;
    UDModifications modifications_;
    Ref<GiftDeepLinkPopup> popup_;
};

}
