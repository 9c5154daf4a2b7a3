// Between the levels: the next one, the lives, the purse, and the switches of the sound.
#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Toggle.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class LobbyMenu : public Scriptlet {
public:
    Ref<Label> levelTitle, levelName, lives, lifeTime, gold;
    Ref<SceneNode> goal; // the sign of one; the others are copies
    Ref<Button> play;
    Ref<Toggle> sound, music;

    void Play();

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<LobbyMenu>&);

private:
    void showGoals();
    void followSettings();
    std::shared_ptr<LvlModel> next_;
};

}
