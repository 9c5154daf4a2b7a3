// When another progress has come to this device, all services hear of it between two scenes, so that none goes on with the old one.
#pragma once

#include "core/ports/IStartService.h"
#include "data/Events.h"
#include "engine/scene/Scriptlet.h"

namespace game {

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
