// Plays a playlist while its node is seen, such as a window with a tune of its own; then the scene's own music comes back.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class MusicWhileShown : public Scriptlet {
public:
    std::string playlist;

    void onEnable() override { change(playlist); }
    void onDisable() override { change(""); }
    static void describe(Describe<MusicWhileShown>&);

private:
    static void change(const std::string& playlist);
};

}
