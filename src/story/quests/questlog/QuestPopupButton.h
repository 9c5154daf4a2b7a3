#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/PopupButton.h"

namespace game {

// Opens the list of tasks, unless somebody speaks. Its badge says how many can be paid, or wait there for their end.
class QuestPopupButton : public PopupButton {
public:
    Ref<SceneNode> badge;
    Ref<Label> count;

    void click() override;

    void onFrame() override;
    static void describe(Describe<QuestPopupButton>&);

private:
    static int callingQuests();

    double nextLook_ = 0;
};

}
