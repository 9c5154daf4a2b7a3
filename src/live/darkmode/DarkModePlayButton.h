// Plays the next level of the sky. A hand may point at it until it was used once.
#pragma once

#include "lobby/ports/IPlayButton.h"
#include "lobby/scenarios/AbstractLobbyTutorial.h"

namespace game {

class DarkModePlayButton : public Scriptlet, public virtual IPlayButton {
public:
    Ref<AbstractLobbyTutorial> cursor;

    void hardClick() override;
    void updateLevel() override {}
    void showCursor();
    void hideCursor(const Ref<AbstractLobbyTutorial>& tutorial);

    void onCreate() override;
    static void describe(Describe<DarkModePlayButton>&);
};

}
