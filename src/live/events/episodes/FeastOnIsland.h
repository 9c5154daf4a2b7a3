// Dresses the island on the days of a feast, whatever the player's level: with the blueprint "Island" in the feast's bundle,
// and the playlist of its name. It is there before anybody sees the island.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"
#include "ui/sound/LobbyPlaylistController.h"

namespace game {

class FeastOnIsland : public Scriptlet {
public:
    Ref<SceneNode> scenery, things; // in which palms and buildings stand
    Ref<LobbyPlaylistController> music;

    void onCreate() override;
    static void describe(Describe<FeastOnIsland>&);
};

// In that blueprint: what hangs on things of the island. Each gets a copy of its own.
class FeastDecorations : public Scriptlet {
public:
    struct Decoration {
        std::string thing;              // palm_1
        std::vector<std::string> on;    // the nodes of it on which the copy hangs; none: the thing itself
        Ref<SceneNode> picture;         // the template
        std::vector<std::string> looks; // of a building: only while it has one of these
        static void describe(Describe<Decoration>&);
    };
    std::vector<Decoration> decorations;

    void hang(const Ref<SceneNode>& among);
    void onFrame() override;
    static void describe(Describe<FeastDecorations>&);

private:
    struct Hanging {
        Ref<SceneNode> picture, thing;
        std::vector<std::string> looks;
    };
    std::vector<Hanging> hangings_; // those that depend on a look
};

}
