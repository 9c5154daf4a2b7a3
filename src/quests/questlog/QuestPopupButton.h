// Opens the list of tasks, unless somebody speaks. Its badge says how many can be paid, or wait there for their end.
#pragma once

#include "engine/ui/Label.h"
#include "ui/popups/PopupButton.h"

namespace game {

class QuestPopupButton : public PopupButton {
public:
    Ref<SceneNode> badge;
    Ref<Label> count;

    static int countCallingQuests(); // that can be paid for, opened or looked at

    void click() override;
    bool isCalling() const { return calling_ > 0; }

    void onFrame() override;
    static void describe(Describe<QuestPopupButton>&);

private:
    int calling_ = 0;
    double nextLook_ = 0;
};

}
