// Gold for the player's first log-in to a social network, on whatever device, and the label that promises it until then.
// One stands in the lobby, so that no log-in is missed, others beside the buttons that lead there.
#pragma once

#include "core/game.h"
#include "engine/ui/Label.h"

namespace game {

class SocialLoginCheck : public Scriptlet {
public:
    static constexpr const char* claim = "SocialFirstLogin";

    int prize = 50;
    Ref<SceneNode> showLabel; // may be absent, as the next one
    Ref<Label> amount;
    std::string words; // of the amount, with the prize at {0}; "+50" without any

    void onEnable() override { updateLabel(); }
    void onStart() override { startSteplet(await()); }
    static void describe(Describe<SocialLoginCheck>&);

private:
    Steplet await();
    void login(bool isLogin);
    void updateLabel();
};

}
