#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

// Gold for the player's first log-in to a social network, on whatever device, and the label that promises it until then.
// One stands in the lobby, so that no log-in is missed.
class SocialLoginCheck : public Scriptlet {
public:
    static constexpr const char* claim = "SocialFirstLogin";

    int prize = 50;
    Ref<SceneNode> showLabel; // may be absent

    void onEnable() override { updateLabel(); }
    void onStart() override { startSteplet(listen()); }
    void onDestroy() override;
    static void describe(Describe<SocialLoginCheck>&);

private:
    Steplet listen();
    void login(bool isLogin);
    void updateLabel();
};

}
