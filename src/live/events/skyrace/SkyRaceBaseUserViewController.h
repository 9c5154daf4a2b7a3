// One racer: name, face, score and place.
#pragma once

#include "engine/ui/Label.h"
#include "live/events/skyrace/SkyRaceController.h"
#include "lobby/avatars/UserAvatarContainer.h"

namespace game {

class SkyRaceBaseUserViewController : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> userBgObjects, opponentBgObjects; // for the player, for animals
    std::vector<Ref<SceneNode>> placesIcons;                      // by place
    Ref<Label> nameContainer, lvlCounter;
    std::string counterFormat = "{0}/{1}";
    Ref<SceneNode> avatarContainerParent;

    Event<> requireRewardActionEvent; // the player wants his chest

    // `lastUserScore` was seen last.
    void init(const Ref<UserAvatarContainer>& avatars, const SkyRaceController::Player& player,
              const Ref<SkyRaceController>& race, int lastUserScore);
    virtual void updateView(const SkyRacePlayerData& player, int maxLevels);
    void setPlayerName(bool isCurUser, const std::string& name);
    void invokeStartRewardActionEvent() { requireRewardActionEvent.raise(); }
    int curPlace() const { return curPlace_; }
    const SkyRaceController::Player& player() const { return player_; }

    void onEnable() override;
    static void describe(Describe<SkyRaceBaseUserViewController>&);

protected:
    const Ref<SkyRaceController>& controller() const { return controller_; }
    int lastUserScore_ = 0;

private:
    void showAvatar(const SkyRacePlayerData& player);

    Ref<SkyRaceController> controller_;
    Ref<UserAvatarContainer> avatarContainer_;
    Ref<AvatarView> avatar_;
    SkyRaceController::Player player_;
    int curPlace_ = -1;
};

}
