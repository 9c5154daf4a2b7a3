// All leagues side by side. The player's own lies on a golden card; those above it wait.
#pragma once

#include "core/game.h"
#include "engine/scene/SceneNode.h"

namespace game {

class LeaguePanel : public Scriptlet {
public:
    std::vector<Ref<SceneNode>> flags; // by rank
    Ref<SceneNode> card;

    void updateLeaguePanelView(const std::string& league,
                               const std::string& from = ""); // the card comes from there
    static void describe(Describe<LeaguePanel>&);
};

}
