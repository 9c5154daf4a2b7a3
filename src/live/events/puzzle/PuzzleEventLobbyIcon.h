// Opens the photograph's window by itself once, for players who have seen the icon some times and never tapped it.
#pragma once

#include "live/events/framework/BaseSinglePlayerEventIcon.h"

namespace game {

class PuzzleEventLobbyIcon : public BaseSinglePlayerEventIcon {
public:
    int targetShowTimes = 3;

    void onStart() override;
    void onButtonClick() override;
    static void describe(Describe<PuzzleEventLobbyIcon>&);

private:
    static constexpr const char *showTimeKey = "VALENTINES_2020_SHOW_TIMES",
                                *popupOpenedKey = "VALENTINES_2020_OPENED";
};

}
