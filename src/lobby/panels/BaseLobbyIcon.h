// An icon beside the island: the button of an event, an offer, a bonus. Its feature hands it to the
// LobbyIconContainerManager, which finds it a place; show() and hide() are all that the feature does then.
#pragma once

#include "ui/view/AnimatableBehaviour.h"
#include "ui/widgets/TimerView.h"

namespace game {

enum class LobbyIconSide { Any, Left, Right, Top, Bottom };

class BaseLobbyIcon : public Scriptlet {
public:
    LobbyIconSide panel{};    // where it wants to be; Any: where there is most room when it comes
    int importance = 0;       // where there are too many, those that matter most are seen and the others wait
    int priorityInPanel = 1;  // its place there, from the top; the chests of the season have the first one
    Ref<TimerView> timerView; // may be missing

    // What a tap does. With closeOnTimeOut the icon goes when the timer has run out.
    void init(Action<> callback, Service<ITimer> timer = {}, bool closeOnTimeOut = false);
    virtual void show();
    virtual void hide();
    virtual void onButtonClick();
    // Plays that animation of the icon, then calls back; at once when it can't.
    virtual void animate(const std::string& animationName, Action<> onDone);

    Event<Ref<BaseLobbyIcon>> buttonClicked, hidden, shown;

    void onDestroy() override;
    static void describe(Describe<BaseLobbyIcon>&);

protected:
    virtual void onTimeOut(ITimer* timer);
    virtual void onAnimationComplete();

private:
    void forgetTimer();

    Service<ITimer> timer_;
    Action<> onClick_, onAnimated_;
};

}
