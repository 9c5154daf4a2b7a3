// The settings at hand in every scene: a button opens and closes them, a tap beside them or the back button closes them,
// too. The game stands meanwhile.
#pragma once

#include "engine/base/Lock.h"
#include "engine/ui/Toggle.h"
#include "ui/popups/BackButtonReceiver.h"
#include "ui/tweens/UITweener.h"

namespace game {

class ScrollSettingsPanel : public Scriptlet {
public:
    Ref<SceneNode> panel;   // is there while the settings are open
    Ref<UITweener> tweener; // lets them come and go
    Ref<Toggle> sound, music;

    void onButtonClick(); // without effect while a popup is open, or somebody locks it
    void hidePanel();
    [[nodiscard]] Lock lockButtons() { return locks_.lock(); }

    void onStart() override;
    static void describe(Describe<ScrollSettingsPanel>&);

private:
    void followSettings();
    void followSwitches();

    Ref<BackButtonReceiver> backButton_;
    Lock time_, lobby_;
    Lockable locks_;
    bool isPanelShow_ = false;
};

}
