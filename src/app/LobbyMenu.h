// Between the levels: the next one, the lives, the purse, and the switches of the sound.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "presentation/popups/WinConditionView.h"

namespace game {

class LobbyMenu : public Scriptlet {
public:
    Ref<Label> levelTitle, levelName;
    Ref<WinConditionViews> goals;
    Ref<Button> play;
    Ref<Toggle> sound, music;

    void Play();

    void onStart() override;
    static void describe(Describe<LobbyMenu>&);

private:
    void followSettings();
    std::shared_ptr<LvlModel> next_;
};

}
