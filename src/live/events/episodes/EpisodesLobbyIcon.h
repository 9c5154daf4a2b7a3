// The icon of a feast. While there is something to wait for it shows that time, else the feast's.
#pragma once

#include "live/events/framework/BaseSinglePlayerEventIcon.h"

namespace game {

class EpisodesLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    Ref<Label> progressText; // optional

    static void describe(Describe<EpisodesLobbyIcon>&);

protected:
    std::shared_ptr<ITimer> eventTimer() const override;
    void updateView() override;
};

}
