// What others ask of the night sky, a second road of levels beside the first one. As long as nobody registers one, there is
// none.
#pragma once

#include "core/registry/ComponentProvider.h"

namespace game {

class BaseLobbyIcon;
class LvlModel;

class IDarkMode {
public:
    virtual ~IDarkMode() = default;

    virtual bool isReadyToActivate() const { return false; }
    virtual void setupIcon(const Ref<BaseLobbyIcon>&) {}
    virtual void openDarkMode() {}
    virtual bool hasStarted(const LvlModel&) const { return false; } // a level that is played for it

    static Service<IDarkMode> instance() {
        auto mode = D::i<IDarkMode>();
        return mode ? mode : std::make_shared<IDarkMode>();
    }
};

}
