// A group of the lobby's widgets that makes room while the player chooses a look. Its tween leads out of the screen.
#pragma once

#include "ui/tweens/UITweener.h"

namespace game {

class LobbyButtonsToggler : public Scriptlet {
public:
    Ref<UITweener> appearTween; // forwards: out

    void hide();
    void show();
    static void hideAll();
    static void showAll();

    void onCreate() override;
    void onDestroy() override;
    static void describe(Describe<LobbyButtonsToggler>&);

private:
    void onMoved();

    static inline std::vector<LobbyButtonsToggler*> toggles_; // all that live
};

}
