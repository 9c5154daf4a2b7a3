// The goals of the level; without one, or when only chests are left, a word that more is to come.
#pragma once

#include "core/ports/IStartService.h"
#include "presentation/popups/IInGamePopupNameProvider.h"

namespace game {

class InGamePopupNameProvider : public std::enable_shared_from_this<InGamePopupNameProvider>,
                                public IInGamePopupNameProvider,
                                public IStartService {
public:
    static constexpr int chestSeasonId = 35; // its levels are chests

    std::string getName(PopupProviderType type) const override;
    std::string getName(PopupProviderType type, const std::shared_ptr<LvlModel>& level) const override;

    void make() override;
    static void describe(Describe<InGamePopupNameProvider>&);
};

}
