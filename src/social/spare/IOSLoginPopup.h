// The player's choice between the social network and the sign-in of the device's maker.
#pragma once

#include "ui/popups/VexelUIPopup.h"

namespace game {

class ModulesController;

class IOSLoginPopup : public VexelUIPopup {
public:
    void objectiveInit(const PopupArguments& arguments) override; // the ModulesController
    void onFacebookButtonClicked();
    void onAppleIdButtonClicked();

    static void describe(Describe<IOSLoginPopup>&);

private:
    Ref<ModulesController> modulesController_;
};

}
