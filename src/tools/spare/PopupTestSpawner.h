// A press opens one window.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class PopupTestSpawner : public Scriptlet {
public:
    std::string popupName;

    void onBtn();
    static void describe(Describe<PopupTestSpawner>&);
};

// It opens with its scene.
class TestPopupCall : public Scriptlet {
public:
    std::string popupResourcePath;

    void onStart() override;
    static void describe(Describe<TestPopupCall>&);
};

}
