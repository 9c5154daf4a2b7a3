// Until a level is there.
#pragma once

#include "app/panel/ITopPanelHolder.h"

namespace game {

class WaitInGameSceneTopPanelHolder : public ITopPanelHolder {
public:
    Steplet hold() override;
};

}
