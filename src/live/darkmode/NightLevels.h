// What the sky still has to play counts among the levels that the player may win.
#pragma once

#include "data/entities/ILevelManager.h"
#include "live/darkmode/DarkModeModel.h"

namespace game {

class NightLevels : public IAdditionalLevelsProvider {
public:
    explicit NightLevels(const DarkModeModel& model) : model_(model) {}
    int getTotalAmountLevels() const override {
        return model_.isReadyToActivate() ? model_.settingsRemainingLvlQuantity() : 0;
    }

private:
    const DarkModeModel& model_;
};

}
