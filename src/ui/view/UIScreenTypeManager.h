// Chooses the layout of its scene by the shape of the window: that of phones when it is clearly wider than 3 : 2, else
// that of tablets. One stands in each scene with such a choice; ScreenByTypeAdjuster and VisibilityByScreenTypeObjects
// follow it.
#pragma once

#include "core/settings/DeviceStatus.h"

namespace game {

enum class ScreenType { Phone = 2, Tablet = 4 };

class UIScreenTypeManager : public Scriptlet {
public:
    Event<ScreenType> screenTypeChangeEvent;

    void init(); // chooses by the window
    void selectScreenType(ScreenType screenType);
    ScreenType currentScreenType() const; // that fits the window

    void onCreate() override;
    void onEnable() override { init(); }
    static void describe(Describe<UIScreenTypeManager>&);

private:
    Ref<DeviceStatus> deviceStatus_;
};

}
