// Takes a group of buttons out of the way while something else needs the screen.
#pragma once

#include "ui/tweens/UITweener.h"

namespace game {

class LobbyButtonsToggler : public Scriptlet {
public:
    Ref<UITweener> appearTween; // forwards it hides them

    void hide() { appearTween->playForward(); }
    void show();
    void onHidden(); // from the end of the tween
    static void hideAll();
    static void showAll();

    void onCreate() override { toggles_.push_back(this); }
    void onDestroy() override { std::erase(toggles_, Ref<LobbyButtonsToggler>(this)); }
    static void describe(Describe<LobbyButtonsToggler>&);

private:
    static inline std::vector<Ref<LobbyButtonsToggler>> toggles_;
};

}
