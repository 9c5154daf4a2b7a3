// The voyage with its three presents for ever: a thing for the island, somebody who comes to live there, and a face for the
// player. Each is a resource of which the player has one at most; who has it from an earlier voyage gets gold in its place, the
// product "perch_again". What has been won and doesn't stand on the island yet comes with a conversation, "perch_unlock".
//
//   "isoAlive": "parrot", "isoAliveReward": "battle_pass_gold_reward_stage_20", "isoObject": "perch", …
//   "multiMin": 1.1, "multiMax": 1.3          with the ticket the amulet fills faster by this, by chance
#pragma once

#include "live/events/battlepass/BattlePassEvent.h"

namespace game {

class RuxaBattlePassEvent : public BattlePassEvent {
public:
    static constexpr const char* facePrefix = "face_"; // of the resource: face_parrot

    std::string isoAliveName() const { return setting("isoAlive"); }
    std::string isoObjectName() const { return setting("isoObject"); }
    int isoAliveLevel() const { return stopOf("isoAliveReward"); } // 0: there is none
    int isoObjectLevel() const { return stopOf("isoObjectReward"); }
    int avatarLevel() const { return stopOf("avatarReward"); }
    float multicolorMultiplierFrom() const { return multicolorMultiplierFrom_; }
    float multicolorMultiplierTo() const { return multicolorMultiplierTo_; }

    bool isNewFace() const; // this voyage has brought it

    Event<> popupShouldBeClosedEvent; // something has come to the island
    void showIsoAlivePreview();       // then the chart is open again

    void onSceneChanged() override;
    bool receiveReward(int index, bool isGold) override;
    static void describe(Describe<RuxaBattlePassEvent>&);

protected:
    bool startNewEvent() override;
    bool loadEventProgress() override;
    std::shared_ptr<ProductModel> findReward(const std::string& productName) const override;
    void payWhatIsDue(Action<> done) override;

private:
    std::string setting(const char* key) const;
    int stopOf(const char* key) const;
    std::vector<std::string> presents() const;
    void readMultiplier();
    bool bringToIsland();
    void unlockAvatar();

    float multicolorMultiplierFrom_ = 1, multicolorMultiplierTo_ = 1;
};

}
