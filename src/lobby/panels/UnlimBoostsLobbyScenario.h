// Puts an icon beside the island as long as a boost is unlimited. It counts down to the first end, and a tap plays.
#pragma once

#include "lobby/panels/BaseLobbyIcon.h"
#include "lobby/scenarios/AbstractScenarioItem.h"
#include "ui/bundles/AssetReference.h"

namespace game {

class ResourceModel;

class UnlimBoostsLobbyScenario : public AbstractScenarioItem {
public:
    std::vector<std::string> boostResourceNames{"amuletMoves", "amuletBomb", "horn"};
    AssetReference lobbyIcon; // none: nothing is shown

    bool isRemovable() const override { return true; }
    bool checkCondition() override { return lobbyIcon.isEmpty() || icon_; }
    void execute() override;

    void onStart() override { startSteplet(start()); }
    void onDestroy() override;
    static void describe(Describe<UnlimBoostsLobbyScenario>&);

private:
    Steplet start();
    void onResourceChanged();
    int nearestEventTime() const;

    std::vector<std::shared_ptr<ResourceModel>> resources_;
    Ref<BaseLobbyIcon> icon_;
    std::shared_ptr<ITimer> timer_;
};

}
