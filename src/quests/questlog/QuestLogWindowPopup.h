// The popup around the list of tasks. It can't be closed while the list does something, and no conversation begins before
// it is gone.
#pragma once

#include "quests/questlog/UIQuestLogWindowExtended.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class QuestLogWindowPopup : public VexelUIPopup {
public:
    Ref<UIQuestLogWindowExtended> window;

    void onStart() override;
    void onDestroy() override;
    static void describe(Describe<QuestLogWindowPopup>&);

protected:
    bool isReadyToClose(bool isOpenNewPopup, bool isCloseButton) override;
    void onPopupAppeared() override;

private:
    Lock conversations_;
};

}
