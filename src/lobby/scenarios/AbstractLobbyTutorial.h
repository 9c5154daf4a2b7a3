// Base of the lessons over the lobby. One is copied from its blueprint and shown:
//
//   instantiate(blueprint)->get<AbstractLobbyTutorial>()->showTutorial();
//
// While any of them runs the lobby opens nothing by itself. The back button ends a lesson, too.
#pragma once

#include "engine/base/Lock.h"
#include "ui/popups/BackButtonController.h"

namespace game {

class AbstractLobbyTutorial : public Scriptlet, public virtual IBackButtonReceiver {
public:
    std::string tutorialName;

    static bool isTutorialRunning() { return running().isLocked(); }

    // Without a callback the lesson's node is destroyed at its end.
    void showTutorial(Action<Ref<AbstractLobbyTutorial>> callback = {});
    virtual void completeTutorial(); // nothing when it doesn't run
    virtual bool canBeShowed() const { return true; }
    virtual bool isTutorialCompleted() const = 0; // in an earlier visit

    bool backButtonReceive() override;
    void onEnable() override;
    void onDestroy() override;
    static void describe(Describe<AbstractLobbyTutorial>&);

protected:
    virtual void startTutorial() = 0;
    virtual void markTutorialAsCompleted(bool isCompleted) = 0;

private:
    static Lockable& running();

    Lock mark_; // while it runs
    Action<Ref<AbstractLobbyTutorial>> callback_;
};

}
