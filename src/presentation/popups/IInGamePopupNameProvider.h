// Which popup opens when the player wants to play.
#pragma once

#include "models/catalogue/LvlModel.h"

namespace game {

enum class PopupProviderType { LevelTargets };

class IInGamePopupNameProvider {
public:
    virtual ~IInGamePopupNameProvider() = default;
    virtual std::string getName(PopupProviderType type) const = 0; // for the player's next level
    virtual std::string getName(PopupProviderType type, const std::shared_ptr<LvlModel>& level) const = 0;
};

}
