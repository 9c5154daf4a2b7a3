// Starts the kit of the social network, once for all who use it, and tells it when the player comes back to the game. Before the
// player's consent it does neither: see SocialSession.
#pragma once

#include "core/game.h"
#include "core/ports/IStartService.h"
#include "engine/base/Event.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class FacebookProxy : public Scriptlet, public virtual IStartService {
public:
    Event<> fbInitialized; // also at each init() after that

    bool isInitialized() const;
    void init();

    void make() override { init(); }
    void onPause(bool isPaused) override;
    static void describe(Describe<FacebookProxy>&);

private:
    void onInitialized();

    bool isIniting_ = false;
};

}
