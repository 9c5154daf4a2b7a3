// Between the levels: the next one, the lives, the purse, and the switches of the sound.
#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class LobbyMenu : public Scriptlet {
public:
    Ref<Label> levelTitle, levelName;
    Ref<Toggle> sound, music;

    void Play();

    void onStart() override;
    static void describe(Describe<LobbyMenu>&);

private:
    void showNextLevel();
    void followSettings();
    std::shared_ptr<LvlModel> next_;
};

}
