// What an icon beside the island is called. It stands in the place of the icon's time, or of what else is told there, until the
// player has touched it once.
#pragma once

#include "core/game.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"

namespace game {

class IconName : public Scriptlet {
public:
    Ref<Button> button;                   // of the icon
    std::vector<Ref<CanvasGroup>> places; // wait meanwhile

    void onEnable() override;
    void onStart() override;
    static void describe(Describe<IconName>&);

private:
    std::string key() const;
    void onTouched();
    void showOthers(bool areSeen);
};

}
