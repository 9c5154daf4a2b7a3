// A window above the game. Code opens it by the name of its template through IPopupManager, which keeps the stack of
// open ones and tells each when it is covered, free again, or over.
//
//   class ExitPopup : public VexelUIPopup { void objectiveInit(const PopupArguments& arguments) override; … };
//
// The order of its birth: onCreate; IPopupManager::openingPopup; its node becomes active; it is on the stack and the
// game's time stands; the caller's opened callback, which hands over the arguments; in the next frame onStart and
// onShow; the show event once it has appeared. The node ends after it has disappeared.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class BackButtonReceiver;
class TurnMeOffWhenPopupHiding;

enum class PopupState { Created, Resumed, Paused, Closed };

using PopupArguments = std::vector<Value>;

class Popup : public Scriptlet {
public:
    Event<Ref<Popup>> showPopupEventHandler, pausePopupEventHandler, resumePopupEventHandler,
        hidePopupEventHandler, destroyedEvent;

    bool isBlackout = true; // darkens what is behind it
    bool isCollider = true; // a tap beside it closes it
    // Whether the player sees that it is on its way. It is known before the template is: see PopupsList.
    bool showLockGui = false;

    PopupState currentPopupState() const { return state_; }

    // What the opener has to say.
    virtual void objectiveInit(const PopupArguments&) {}
    virtual double preHideDelay() const { return 0; } // seconds for which the darkness stays longer
    virtual bool closeOnSceneChanged() const { return true; }
    virtual void onCloseButton() { closePopup(false, true); } // also the back button
    virtual void onCloseButtonWithOpenNewPopup() { closePopup(true, true); }

    // With isOpenNewPopup the one below stays away, because another comes at once.
    void closePopup(bool isOpenNewPopup = false, bool isCloseButton = false);

    // Nodes that rest while the popup is covered.
    void registerTurnMeOffObject(Ref<TurnMeOffWhenPopupHiding> object) {
        resting_.push_back(std::move(object));
    }

    // For the manager.
    void pause() { change(PopupState::Paused, &Popup::onPause); }
    void resume() { change(PopupState::Resumed, &Popup::onResume); }
    void hide(bool isSilent);

    void onCreate() override;
    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<Popup>&);

protected:
    virtual bool isReadyToClose(bool /*isOpenNewPopup*/, bool /*isCloseButton*/) { return true; }

    // The base raises the event, and lets the registered objects rest or go on.
    virtual void onShow(PopupState previous);
    virtual void onPause(PopupState previous);
    virtual void onResume(PopupState previous);
    virtual void onHide(PopupState previous, bool isSilent);

private:
    void change(PopupState state, void (Popup::*tell)(PopupState)) {
        (this->*tell)(std::exchange(state_, state));
    }
    void takeBackButton();
    void setResting(bool resting);

    PopupState state_ = PopupState::Created;
    Ref<BackButtonReceiver> backButton_;
    std::vector<Ref<TurnMeOffWhenPopupHiding>> resting_;
};

}
