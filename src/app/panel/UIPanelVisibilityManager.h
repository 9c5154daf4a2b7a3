// When the signs of the lobby are seen: they slide in once the scene can be seen, and make room for popups, conversations and
// the next change of scene. Those that a popup uses stay, see TopPanelItemViewShowerComponent.
#pragma once

#include "app/panel/UIPanelItemsController.h"
#include "ui/popups/IPopupManager.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class UIPanelVisibilityManager : public Scriptlet {
public:
    OnOffObjects dependentObjects; // on while nobody talks

    void switchActive(bool isOn) const { dependentObjects.setStatus(isOn); }
    bool isReallyShowed() const { return isReallyShowed_; } // after a conversation

    Event<> shownToPopup, hiddenToPopup, shownToConversation, hiddenToConversation;

    void onCreate() override;
    void onStart() override { startSteplet(start()); }
    void onDestroy() override { unsubscribe(); }
    static void describe(Describe<UIPanelVisibilityManager>&);

protected:
    virtual void onOpeningPopup(Ref<Popup> popup);
    virtual void onPopupClosed();

private:
    Steplet start();
    void onConversationStarted();
    void onConversationEnded() { startSteplet(showAfterConversation()); }
    Steplet showAfterConversation();
    void onSceneLoadStart();
    void unsubscribe();
    static bool isConversationActive();

    Ref<UIPanelItemsController> uiPanel_;
    bool isReallyShowed_ = false;
};

}
