// The settings, a page behind each tab. Opened with a number it begins with that page.
#pragma once

#include "ui/popups/PopupTab.h"
#include "ui/popups/VexelUIPopup.h"

namespace game {

class FMSettingsPopup : public VexelUIPopup {
public:
    std::vector<Ref<PopupTab>> tabs;

    void openTab(int index) { controller_.openTab(index); }
    void objectiveInit(const PopupArguments& arguments) override;

    void onCreate() override;
    static void describe(Describe<FMSettingsPopup>&);

private:
    TabsController controller_;
};

}
