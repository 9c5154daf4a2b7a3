// The player's face, and who may frame it.
#pragma once

#include "core/game.h"

namespace game {

// May give the player's face a golden frame.
class IUserAvatarDecorator {
public:
    virtual ~IUserAvatarDecorator() = default;
    virtual bool needGoldenFrame() const = 0;
};

class IAvatarContainer {
public:
    virtual ~IAvatarContainer() = default;
    virtual void registrateAvatarDecorator(Ref<IUserAvatarDecorator> decorator) = 0;
    virtual void unregistrateAvatarDecorator(const Ref<IUserAvatarDecorator>& decorator) = 0;
};

}
