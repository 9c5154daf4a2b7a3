// A picture that a cut-scene shows, and waits for a tap on it.
#pragma once

#include "core/game.h"
#include "engine/base/Action.h"
#include "engine/ui/RawImage.h"

namespace game {

class LobbyScreenplayButton : public Scriptlet {
public:
    // The latest one; absent: there is none.
    static Ref<LobbyScreenplayButton> instance() { return instance_; }

    Ref<RawImage> button;
    Ref<SceneNode> arrow, blackout; // may be missing

    // The picture ScreenplayButtons/<iconName>.png; without it the old one stays. Calls back once.
    void showButton(const std::string& iconName, Action<> onButtonClicked);
    bool isShown() const { return isShown_; }
    void onButtonClick();
    void onDisappeared(); // from its animation

    void onCreate() override { instance_ = this; }
    static void describe(Describe<LobbyScreenplayButton>&);

private:
    static Ref<Texture> loadIcon(const std::string& name);
    void show(bool isShown);

    static inline Ref<LobbyScreenplayButton> instance_;
    bool isShown_ = false;
    Action<> onButtonClicked_;
};

}
