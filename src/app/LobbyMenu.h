// Between the levels: the next one, the lives, and the purse.
#pragma once

#include "engine/ui/Label.h"
#include "models/catalogue/LvlModel.h"

namespace game {

class LobbyMenu : public Scriptlet {
public:
    Ref<Label> levelTitle; // on the button that plays it

    void play();

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<LobbyMenu>&);

private:
    void showNextLevel();
    std::shared_ptr<LvlModel> next_;
};

}
