#pragma once

#include "core/ports/IStartService.h"
#include "data/Events.h"
#include "engine/scene/Scriptlet.h"

namespace game {

// When another progress has come to this device, what remembers something of the old one begins anew between two scenes.
class NewProgress : public Scriptlet, public IStartService {
public:
    void make() override;
    static void describe(Describe<NewProgress>&);

private:
    void onProgressReceived(const ProgressReceived& news);
    void onSceneGone();

    bool isDue_ = false;
};

}
