// Stands beside the loader in the first scene and sees to it that the player is asked for consent: over the island, before
// the story begins. The asset server may give the card other words; without them, or without a server, it has its own.
#pragma once

#include "core/game.h"
#include "engine/scene/Scriptlet.h"

namespace game {

class TermsOfUse : public Scriptlet {
public:
    static constexpr const char* jsonName = "terms_of_use_popup.json"; // on the asset server

    std::string popup = "SettingsPopup/consent";
    double timeToDropRequest = 20; // seconds; then the words of the game count

    void onStart() override;
    static void describe(Describe<TermsOfUse>&);
};

}
