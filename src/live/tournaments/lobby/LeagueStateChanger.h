// The mast on the beach carries the flag of the player's league, and stands bare until one is known. A tap tells what
// leagues are.
#pragma once

#include "core/util/IInjectableOf.h"
#include "engine/draw/SpriteRenderer.h"
#include "live/tournaments/core/BaseTournamentController.h"
#include "lobby/objects/BaseIsoFieldObject.h"

namespace game {

class LeagueStateChanger : public BaseIsoFieldObject, public IInjectableOf<Ref<BaseTournamentController>> {
public:
    Ref<SpriteRenderer> flag;
    std::vector<Ref<Sprite>> pictures; // three of each league, from the lowest on

    void inject(Ref<BaseTournamentController> controller) override { controller_ = std::move(controller); }

    bool isInteractableByClick() const override { return true; }
    bool isInteractableByHold() const override { return false; }
    void onReleaseShort() override { controller_->node()->get<TournamentWindows>()->openLeagueInfoPopup(); }

    void onStart() override;
    void onFrame() override;
    static void describe(Describe<LeagueStateChanger>&);

private:
    Ref<BaseTournamentController> controller_;
};

}
