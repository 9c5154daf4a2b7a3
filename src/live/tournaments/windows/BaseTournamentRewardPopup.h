// The player is in, or the prize of a place. It is the player's when this closes, however that comes about.
#pragma once

#include "engine/draw/Particles.h"
#include "goods/views/ResourceViewFactoryMap.h"
#include "live/tournaments/windows/TournamentPopup.h"
#include "ui/view/OnOffObjects.h"

namespace game {

class BaseTournamentRewardPopup : public TournamentPopup {
public:
    std::vector<Ref<SceneNode>> places; // for 1, 2, 3, up to 10, and the others
    Ref<SceneNode> qualified;           // instead of those
    Ref<Label> placeText;
    OnOffObjects cheers; // on for the best ten and for who has just got in
    Ref<ResourceViewFactoryMap> rewards;
    Ref<SceneNode> miles;    // among them, while the voyage runs; its label is Amount
    Ref<Particles> confetti; // for the best

    void onCloseButton() override;
    static void describe(Describe<BaseTournamentRewardPopup>&);

protected:
    void show() override;
    void onHide(PopupState previous, bool isSilent) override;

private:
    bool showMiles(); // false: there are none
};

}
