// A service that the start of the game brings into being. content/resources/Services.asset.yaml names the classes, in
// their order; a class joins by its description:
//
//   DESCRIBE(GameParameters) { d.implements<IStartService>().creates<IStartService>(); }
//
// A component needs no more than the interface: it is made on the registry's own node.
#pragma once

namespace game {

class IStartService {
public:
    virtual ~IStartService() = default;

    virtual void make() = 0;       // registers itself, and begins what takes time
    virtual void onDataLoaded() {} // the game's data and the player's progress are there
    // Another progress has taken the place of the old one, and this must remember nothing of that. Between two scenes.
    virtual void onNewProgress() {}
    // Asked each frame after that. The lobby comes without it once the longest wait is over, and the log says so.
    virtual bool isReadyForLobby() const { return true; }
    virtual double longestWait() const { return 0.5; } // seconds
};

}
