// Its node is there only if letters about lives wait as it starts.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class MailSwitcher : public Scriptlet {
public:
    void onStart() override;
    static void describe(Describe<MailSwitcher>&);
};

}
