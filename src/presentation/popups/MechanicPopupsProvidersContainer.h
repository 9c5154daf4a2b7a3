// Popups that other mechanics put between the end of a level and what follows, such as a running tournament that counts
// it. Each is a class that is found by its description; the first that has something to say is heard.
#pragma once

#include "engine/scene/Scriptlet.h"
#include "models/catalogue/LvlModel.h"
#include "ui/popups/Popup.h"

namespace game {

class IMechanicPopupProvider : public Described {
public:
    enum class GameState { Prelose, Win };

    virtual std::string getPopupName(GameState state, const LvlModel& level) = 0; // empty: none
    virtual PopupArguments popupArguments() const { return {}; }                  // for the one just named
    virtual int order() const { return 0; }                                       // the lowest is asked first
};

class MechanicPopupsProvidersContainer : public Scriptlet {
public:
    std::string getMechanicPopupName(IMechanicPopupProvider::GameState state, const LvlModel& level,
                                     PopupArguments* arguments = nullptr) const;

    void onCreate() override;
    static void describe(Describe<MechanicPopupsProvidersContainer>&);

private:
    std::vector<std::shared_ptr<IMechanicPopupProvider>> mechanicPopupProviders_;
};

}
