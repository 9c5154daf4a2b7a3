#pragma once

namespace game {

// Tells the decorations of the island whether they may move.
class ILobbyEffects {
public:
    virtual ~ILobbyEffects() = default;
    virtual bool isShowAnim() const = 0;
};

}
