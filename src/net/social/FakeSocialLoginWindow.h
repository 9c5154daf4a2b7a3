// Asks a developer who to be.
#pragma once

#include "core/game.h"
#include "engine/base/Event.h"
#include "engine/base/Rect.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FakeSocialLoginWindow : public Scriptlet {
public:
    Event<bool, std::string> closed; // always comes: whether to log in, and as whom

    static Ref<FakeSocialLoginWindow> open(const std::string& uid);

    void onGui() override;
    void onDestroy() override { closed.raise(isSuccessful_, uid_); }
    static void describe(Describe<FakeSocialLoginWindow>&);

private:
    void draw();
    void close(bool isSuccessful);

    std::string uid_;
    Rect area_;
    bool isSuccessful_ = false;
};

}
