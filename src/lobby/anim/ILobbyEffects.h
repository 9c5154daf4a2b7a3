// Tells the decorations of the island whether they may move.
#pragma once

namespace game {

class ILobbyEffects {
public:
    virtual ~ILobbyEffects() = default;
    virtual bool isShowAnim() const = 0;
};

}
