// What the lobby asks of the dark mode. As long as nobody registers one, there is none.
#pragma once

#include "core/registry/ComponentProvider.h"

namespace game {

class BaseLobbyIcon;

class IDarkMode {
public:
    virtual ~IDarkMode() = default;

    virtual bool isReadyToActivate() const { return false; }
    virtual void setupIcon(const Ref<BaseLobbyIcon>&) {}
    virtual void openDarkMode() {}

    static Service<IDarkMode> instance() {
        auto mode = D::i<IDarkMode>();
        return mode ? mode : std::make_shared<IDarkMode>();
    }
};

}
